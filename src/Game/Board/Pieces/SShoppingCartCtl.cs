using System.Numerics;

namespace tern.Game;

/// <summary>The cart at the lower edge: goods jump in and come out as others.</summary>
public sealed class SShoppingCartCtl : PartSprite
{
    private static readonly Vector2 Ground = new(540, 2080);
    private readonly ScenePart cabin;

    private SShoppingCartCtl(ClipFile file) : base(file)
    {
        Role = BoardRole.PieceBack;
        CartAnimator = new ClipPlayer(file, this);
        cabin = this["Cabin"];
        this["cart"].At = Vector2.Zero;
    }

    public ClipPlayer CartAnimator { get; }

    /// <summary>Goods fly here.</summary>
    public Vector3 Cabin => PlaceOf(cabin);

    internal static SShoppingCartCtl Create(SBoardView board)
    {
        var cart = board.Build("shoppingCart", BoardSpace.ToWholeBoard(Ground), board.Field, new SShoppingCartCtl(board.Clips("shopping_cart")));
        cart.Split("wheel1", BoardRole.PieceFront);
        return cart;
    }

    /// <summary>Drives in.</summary>
    public Task Begin() => CartAnimator.Play("cart_move");

    /// <summary>Takes a good; the next one begins it anew.</summary>
    public Task PlayLoading() => CartAnimator.Play("cart_absorb");

    /// <summary>Drives away and is gone.</summary>
    public async Task Complete()
    {
        try
        {
            await CartAnimator.Play("cart_movego");
        }
        finally
        {
            Object.Destroy();
        }
    }
}
