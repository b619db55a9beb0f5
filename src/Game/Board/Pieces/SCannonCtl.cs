using System.Numerics;

namespace tern.Game;

/// <summary>The cannon in the lower right corner: it swallows goods and shoots them back as others.</summary>
public sealed class SCannonCtl : PartSprite
{
    private const float HomeSeconds = 0.1f;
    private static readonly Vector2 Ground = new(864, 2032);
    private readonly ScenePart cabin;
    private readonly ScenePart barrel;

    private SCannonCtl(ClipFile file) : base(file)
    {
        Role = BoardRole.PieceBack;
        CartAnimator = new ClipPlayer(file, this);
        (cabin, barrel) = (this["Cabin"], this["BodyRotate"]);
        this["cannon"].At = Vector2.Zero;
    }

    public ClipPlayer CartAnimator { get; }

    /// <summary>The mouth: goods fly here.</summary>
    public Vector3 Cabin => PlaceOf(cabin);

    /// <summary>Where the barrel points: 0 is up, and it counts counter-clockwise.</summary>
    public float RotateAngle => -barrel.Turn;

    internal static SCannonCtl Create(SBoardView board)
    {
        var cannon = board.Build("cannon", BoardSpace.ToWholeBoard(Ground), board.Field, new SCannonCtl(board.Clips("cannon")));
        cannon.Split("muzzle", BoardRole.PieceFront);
        return cannon;
    }

    /// <summary>Rolls in.</summary>
    public Task Begin() => CartAnimator.Play("enter");

    public Task PlayAbsorb() => CartAnimator.Play("absorb");

    public Task PlayEmission() => CartAnimator.Play("emission");

    /// <summary>The angle at which the barrel points at a place.</summary>
    public float LookAngle(Vector3 aPosition)
    {
        var way = aPosition - PlaceOf(barrel);
        return MathF.Atan2(way.Y, way.X) * 180 / MathF.PI - 90;
    }

    public Task LookAt(Vector3 aPosition, float aDuration) => LookAt(LookAngle(aPosition), aDuration);

    public Task LookAt(float aAngle, float aDuration)
    {
        if (aDuration != 0) return Tweens.Rotate(barrel, -aAngle, aDuration, shortest: true).Done;
        barrel.Turn = -aAngle;
        return Task.CompletedTask;
    }

    /// <summary>Rolls away and is gone.</summary>
    public async Task Complete()
    {
        try
        {
            await LookAt(0, HomeSeconds);
            await CartAnimator.Play("out");
        }
        finally
        {
            Object.Destroy();
        }
    }
}
