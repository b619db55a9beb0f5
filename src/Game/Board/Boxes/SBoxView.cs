/*
 * Draws one box and passes the calls of its SBoxCtl on to helper views. OnAwake adds the body and
 * the layer behind the front row; ShowUi adds the counter and the lock. The elevator, swap and
 * sold-out helpers are built on first use, so a box that never needs them loads none of their
 * parts. Everything that belongs to a lane shares its number and clip.
 */
using System.Numerics;

namespace tern.Game;

/// <summary>A box on the board: its body and glass, the marks of its state, and the pieces that let its rows celebrate or turn.</summary>
public sealed class SBoxView : SceneComponent, IBoxView
{
    private readonly SBoardView board;
    private readonly string look;
    private readonly BoardLane? lane;
    private readonly bool isMoving;

    internal SBoxView(SBoardView board, SBoxCtl box, string look, BoardLane? lane)
    {
        this.board = board;
        this.look = look;
        this.lane = lane;
        BoxCtl = box;
        // Read once here: a box that is still now will not be followed if it starts to move later.
        isMoving = !box.IsStill;
    }

    public SBoxCtl BoxCtl { get; }

    public SBoxLockView? BoxLockView { get; private set; }

    /// <summary>What the box's sprites add to their role.</summary>
    internal int Lane => lane?.Number ?? 0;

    internal SceneClip? Clip => lane?.Clip;

    private SBoxElevatorCtl Elevator => field ??= board.Build("match", BoxCtl.getSlotPos(0) - BoxCtl.Position, Object, new SBoxElevatorCtl(this, board.Clips("match")));

    private SBoxSwapCtl Swap => field ??= new SBoxSwapCtl(this, board.Clips("swap"));

    private SBoxFreezeView BoxFreezeView => field ??= new SBoxFreezeView(this, board);

    /// <summary>The card view in a column of a row.</summary>
    internal SCardCtl? Card(EBoxSoltSite site, int slotId)
    {
        // The result is null for a column beyond the row's slots as well as for an empty slot.
        var slots = site == EBoxSoltSite.Front ? BoxCtl.FrontSlots : BoxCtl.BackSlots;
        return slotId < slots.Length ? slots[slotId].Card?.CardCtl as SCardCtl : null;
    }

    /// <summary>The column under a point of the screen and how far the point lies outside of it; none for another box.</summary>
    internal (int SlotId, float Away) SlotAt(Vector2 point)
    {
        var place = BoardSpace.ToBoard(point);
        // A box without a lane has no clip, and the comparison with false lets it through.
        if (Clip?.Contains(place) == false) return (-1, float.MaxValue);
        place -= BoardSpace.Flat(BoxCtl.Position);
        const float Half = (SGameConfig.CardCellWidth + SGameConfig.CardCellSpacing) / 2;
        var high = MathF.Max(0, MathF.Abs(place.Y) - SGameConfig.BoxHeight / 2);
        var (nearest, least) = (-1, float.MaxValue);
        for (var id = 0; id < BoxCtl.cols; id++)
        {
            // The point is already relative to the box, so the box's position is added back to
            // cancel the one inside the slot's. Anything within half a cell counts as 0.
            var across = MathF.Max(0, MathF.Abs(place.X - BoxCtl.getSlotPos(id).X + BoxCtl.Position.X) - Half);
            // A point 0.3 beside the cell and 0.4 above the box is 0.5 away; inside both it is 0.
            // On a tie the lower column wins, as only a smaller distance replaces it.
            var away = MathF.Sqrt(across * across + high * high);
            if (away < least) (nearest, least) = (id, away);
        }
        return (nearest, least);
    }

    public void ShowUi()
    {
        if (BoxCtl.cols == 1) board.Build("counter", SBoxPreparCardCountView.Place, Object, new SBoxPreparCardCountView(BoxCtl, board.Clips("box_counter")));
        if (BoxCtl.IsLocked) BoxLockView = board.Build("lock", Vector3.Zero, Object, new SBoxLockView(BoxCtl, board.Clips("box_lock")) { Role = BoardRole.Overlay + Lane, Clip = Clip });
    }

    public void OnSoldout(int aSlotId) => BoxFreezeView.OnSoldout(aSlotId);

    public void OnHide(int aSlotId) => BoxFreezeView.OnHide(aSlotId);

    public Task PlayMatching(Action aFinishMatching) => Elevator.Match(aFinishMatching);

    public Task PlaySwap() => Swap.Turn();

    public void OnSwaped() => Swap.Play("swap_idle").Forget();

    public Task PlayLockFlight(Vector3 aFrom) =>
        BoxLockView is { } view ? SEffectCtl.Inst.PlayCardClip(aFrom + BoardSpace.Middle, view.transformLock, 1) : Task.CompletedTask;

    public Task PlayLockHit() => BoxLockView?.PlayLockHit() ?? Task.CompletedTask;

    public async Task PlayLockOpen()
    {
        if (BoxLockView is not { } view) return;
        // Cleared before the clip starts, so that hits and star flights arriving meanwhile find no
        // lock and complete at once. The local reference still lets the finally block destroy the
        // view, even if the clip fails.
        BoxLockView = null;
        try
        {
            await view.PlayLockOpen();
        }
        finally
        {
            view.Object.Destroy();
        }
    }

    protected override void OnAwake()
    {
        Object.Position = BoardSpace.Flat(BoxCtl.Position);
        var body = new BoxBody
        {
            Picture = Assets.Current.Picture("boxes/" + look),
            Role = lane != null ? BoardRole.LaneShelf + Lane : BoxLook.IsPlain(look) ? BoardRole.Shelf : BoardRole.SpecialShelf,
            Clip = Clip,
        };
        if (BoxCtl.moveOrientation is EBoxMoveOrientation.Left or EBoxMoveOrientation.Right) body.Roll();
        Object.Add(body);
        Object.Add(new SpriteRenderer
        {
            Picture = Assets.Current.Picture(BoxLook.Behind(BoxCtl)),
            Role = BoardRole.Glass + Lane,
            Clip = Clip,
        });
    }

    protected override void OnLateUpdate()
    {
        // Runs late in the frame to copy the box's position; the cards hung on this object move
        // along with it.
        if (isMoving) Object.Position = BoardSpace.Flat(BoxCtl.Position);
    }
}
