using System.Numerics;
using Color = Microsoft.Xna.Framework.Color;

namespace tern.Game;

/// <summary>
/// A card on the board: it stands in a row of its box, or lies in the player's hand. Dragging moves the whole, clips
/// bend the good alone, so that the two never fight.
/// </summary>
public sealed partial class SCardCtl : PartSprite, ICardView
{
    public const string FrontLayer = "C";
    public const string BackLayer = "CardBack";

    private const float Grown = 1.18f;
    private const float Floating = 14;
    private const float LiftSeconds = 0.1f;
    private const float FlySeconds = 0.2f;
    private const float StepSeconds = 0.25f;

    /// <summary>A card that comes home from further away was refused somewhere.</summary>
    private const float FarFromHome = 0.6f;

    // The back row, and what comes from behind it.
    private const float Smaller = 0.08f;
    private const float Higher = 16;
    private static readonly Color Dim = new(168, 150, 150);

    private readonly SBoardView board;
    private readonly ClipPlayer player;
    private readonly ScenePart body;
    private readonly ScenePart good;
    private readonly ScenePart shadow;
    private SBoxView? shelf;
    private EBoxSoltSite row;
    private (SBoxCtl? Box, int SlotId) home;
    private Vector2 grip;
    private float depth;
    private bool isRiding;
    private int flight;

    // A hand or a piece has the card, and over what it is drawn until it stands again.
    private bool isAway;
    private int over;

    internal SCardCtl(SBoardView board, SCard card, ClipFile clips) : base(clips)
    {
        this.board = board;
        Card = card;
        player = new ClipPlayer(clips, this);
        (body, good, shadow) = (this["Card"], this["good"], this["shadow"]);
    }

    public SCard Card { get; }

    /// <summary>How often the card has been lifted.</summary>
    public int DragIndex { get; private set; }

    /// <summary>The good's foot.</summary>
    public Vector3 Position => Object.WorldPosition;

    /// <summary>0 in the front row, 1 in the back row, 2 behind the box, where nobody sees it.</summary>
    internal float RowDepth
    {
        get => depth;
        set
        {
            depth = value;
            shadow.RestTint = shadow.RestTint with { A = (byte)(255 * Math.Clamp(1 - value, 0, 1)) };
            Dress();
        }
    }

    internal bool CanBePicked => Object.Active && Object.Layer == FrontLayer && !isAway;

    private Vector3 SlotPlace => BoardSpace.Flat(Card.BoxCtl!.getSlotPos(Card.SlotId) - Card.BoxCtl.Position);

    /// <summary>Shows the card anew, at a place and depth of the board.</summary>
    internal void Show(Vector3 place)
    {
        Rest();
        Recover();
        Object.Parent = board.Field;
        Object.Position = BoardSpace.Flat(place);
        UpdateMaterial();
        mark.Visible = Card is { IsEventCard: true, HP: > 0 };
        RowDepth = place.Z >= SCard.DealDepth ? 2 : place.Z > 0 ? 1 : 0;
        Object.ActiveSelf = true;
    }

    public void Attach(SBoxCtl aBoxCtl, EBoxSoltSite aSite)
    {
        (shelf, row) = ((SBoxView)aBoxCtl.View!, aSite);
        if (!isAway) Hang();
    }

    public void ShowToFront() => Object.Layer = FrontLayer;

    public void ShowToBack() => Object.Layer = BackLayer;

    public void UnShow()
    {
        flight++;
        player.Skip();
        Tweens.Kill(Object);
        Tweens.Kill(body);
        Tweens.Kill(this);
        board.Hand.Release(this);
        Object.ActiveSelf = false;
        Object.Parent = board.Field;
    }

    public void Settle()
    {
        if (!Object.Active || shelf == null) return;
        Recover();
        Hang();
        Object.Position = SlotPlace;
        RowDepth = (int)row;
    }

    public async Task SlideToRow()
    {
        var target = (float)(int)row;
        _ = Tweens.Move(Object, SlotPlace, StepSeconds);
        await Tweens.Value(this, depth, target, StepSeconds, static (card, value) => card.RowDepth = value);
        if (target == 0 && Object.Active) Animate("land");
    }

    public void Animate(string aName) => player.Play(aName);

    public void Lift(Vector2 aPoint)
    {
        DragIndex++;
        Leave(BoardRole.Hand);
        home = (Card.BoxCtl, Card.SlotId);
        grip = aPoint - BoardSpace.ToScreen(Position);
        _ = Tweens.Scale(body, Grown, LiftSeconds, Ease.OutBack);
        Animate("lift");
        board.Hand.Take(this);
    }

    public void Follow(Vector2 aPoint)
    {
        board.Hand.Point = aPoint;
        Object.WorldPosition = BoardSpace.ToBoard(aPoint - grip);
    }

    public async Task FlyToSlot()
    {
        var own = ++flight;
        isAway = false;
        board.Hand.Release(this);
        Hang();
        var isRefused = home == (Card.BoxCtl, Card.SlotId) && Vector3.Distance(Object.Position, SlotPlace) > FarFromHome;
        Tweens.Kill(body);
        _ = Tweens.Scale(body, 1, FlySeconds, Ease.OutCubic);
        _ = Tweens.Rotate(body, 0, FlySeconds);
        _ = Tweens.Move(body, Vector2.Zero, FlySeconds);
        _ = Tweens.Move(shadow, Vector2.Zero, FlySeconds);
        await Tweens.Move(Object, SlotPlace, FlySeconds, Ease.OutCubic);
        if (own != flight || !Object.Active) return;
        Stand();
        Animate(isRefused ? "refuse" : "land");
    }

    public void EndFlight()
    {
        flight++;
        Tweens.Kill(Object, complete: true);
        Tweens.Kill(body, complete: true);
        Tweens.Kill(shadow, complete: true);
    }

    /// <summary>The hand swings the good. It turns and grows around the finger, which stays where it took it.</summary>
    internal void Swing(float degrees)
    {
        body.Turn = degrees;
        var foot = grip - Vector2.Transform(grip, Matrix3x2.CreateScale(body.Scale) * Matrix3x2.CreateRotation(degrees * MathF.PI / 180));
        // It floats: the higher, the further it is from its shadow.
        var height = Floating * (body.Scale.Y - 1) / (Grown - 1);
        body.Offset = foot - new Vector2(0, height);
        shadow.Offset = foot + new Vector2(0, height);
    }

    /// <summary>A clip of the box carries the whole card along and lights it.</summary>
    internal void Ride() => isRiding = true;

    /// <summary>Steps before or behind the glass while it rides.</summary>
    internal void Pass(bool toFront)
    {
        if (toFront) ShowToFront();
        else ShowToBack();
        Role = (toFront ? BoardRole.FrontCard : BoardRole.BackCard) + (shelf?.Lane ?? 0);
    }

    protected override void Draw(Painter painter)
    {
        if (depth == 0)
        {
            base.Draw(painter);
            return;
        }
        var place = Matrix3x2.CreateScale(1 - Smaller * depth);
        place.M32 = -Higher * depth;
        var light = isRiding ? Color.White : Color.Lerp(Color.White, Dim, depth);
        light.A = (byte)(255 * Math.Clamp(2 - depth, 0, 1));
        painter.Push(place, light);
        base.Draw(painter);
        painter.Pop();
    }

    /// <summary>Lets the card go with its box, or with the hand, from where it is.</summary>
    private void Hang()
    {
        var place = Object.WorldPosition;
        Object.Parent = isAway || shelf == null ? board.Field : shelf.Object;
        Object.WorldPosition = place;
        Dress();
    }

    private void Dress()
    {
        if (over > 0) (Role, Clip) = (over, null);
        else (Role, Clip) = ((depth > 0.5f ? BoardRole.BackCard : BoardRole.FrontCard) + (shelf?.Lane ?? 0), shelf?.Clip);
    }

    /// <summary>A hand or a piece takes the card out of its row.</summary>
    private void Leave(int aRole)
    {
        flight++;
        (isAway, over) = (true, aRole);
        Tweens.Kill(Object);
        Tweens.Kill(body);
        Tweens.Kill(shadow);
        Hang();
    }

    private void Stand()
    {
        (isAway, over) = (false, 0);
        Dress();
    }

    /// <summary>Takes back what clips of the box have done to the whole.</summary>
    private void Recover()
    {
        (isAway, over) = (false, 0);
        isRiding = false;
        (Offset, Stretch, Turn, Alpha, Color) = (Vector2.Zero, Vector2.One, 0, 1, Color.White);
    }
}
