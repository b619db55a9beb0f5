/*
 * Follows the one card that is held. SCardCtl.Lift hands it over through Take, Follow updates
 * Point, and Release ends the hold. In between, each late update turns the card's sideways speed
 * into a tilt and relights the slot under the finger.
 */
using System.Numerics;

namespace tern.Game;

/// <summary>The player's hand: it swings the card that it holds by its speed, and lights the slot that would take it.</summary>
internal sealed class BoardHand : SceneComponent
{
    private const float MostDegrees = 10;
    private const float DegreesPerSpeed = 0.9f;
    private const float Swiftness = 14;
    private readonly SBoardView board;
    private readonly SpriteRenderer glow = new() { Role = BoardRole.Glow };
    private SCardCtl? card;
    private Vector3 last;
    private float tilt;

    public BoardHand(SBoardView board) => this.board = board;

    /// <summary>Where the finger is.</summary>
    public Vector2 Point { get; set; }

    public void Take(SCardCtl taken)
    {
        card = taken;
        last = taken.Position;
        tilt = 0;
    }

    public void Release(SCardCtl released)
    {
        // Cards also call this when they are merely hidden, which must not drop another card from
        // the hand.
        if (card != released) return;
        card = null;
        glow.Alpha = 0;
    }

    protected override void OnAwake()
    {
        glow.Picture = Assets.Current.Picture("pieces/guide/slot_glow");
        glow.Alpha = 0;
        new SceneObject("glow", Object).Add(glow);
    }

    protected override void OnLateUpdate()
    {
        if (card == null) return;
        var seconds = (float)SHost.Current.Loop.DeltaTime;
        if (seconds <= 0) return;
        var speed = (card.Position.X - last.X) / seconds;
        last = card.Position;
        // A speed of 5 aims at 4.5 degrees, and anything above about 11 at the full 10. The tilt
        // closes part of the gap each frame; Min keeps a long frame from overshooting.
        tilt += (Math.Clamp(speed * DegreesPerSpeed, -MostDegrees, MostDegrees) - tilt) * MathF.Min(1, seconds * Swiftness);
        card.Swing(tilt);
        Light(card.Card);
    }

    private void Light(SCard held)
    {
        // Dark first, so that either early return below leaves no stale light.
        glow.Alpha = 0;
        if (board.PickSlot(Point) is not { } aimed) return;
        var slot = held.Drag.FindSlot(aimed.Box, aimed.SlotId);
        if (slot < 0 || !aimed.Box.FrontSlots[slot].Setable) return;
        glow.Object.WorldPosition = BoardSpace.Flat(aimed.Box.getSlotPos(slot)) + BoardSpace.Middle;
        glow.Alpha = 0.85f;
    }
}
