using System.Numerics;

namespace tern.Game;

/// <summary>
/// A card in the player's hand: which may be lifted, where a released one goes, and what follows when it has landed. In
/// the rules the card has moved at its release; the flight only moves its picture.
/// </summary>
public sealed class SCardDrag(SCard aCard)
{
    private SBoxCtl? from;
    private bool dropping;

    /// <summary>From lifting until the drop is complete.</summary>
    public bool IsDraging { get; private set; }

    private SGame Game => aCard.Game;

    /// <summary>Lifts the card. One that still flies home lands first.</summary>
    public bool Begin(Vector2 aPoint)
    {
        if (dropping)
        {
            aCard.CardCtl?.EndFlight();
            OnDragMoveComplete();
        }
        if (IsDraging || !aCard.IsFront || !aCard.IsVisible || aCard.BoxCtl is not { Dragable: true }) return false;
        from = aCard.BoxCtl;
        IsDraging = true;
        Game.Stage.PlaySound(EEffSoundId.GameCardBeginDrag);
        aCard.CardCtl?.Lift(aPoint);
        return true;
    }

    public void Follow(Vector2 aPoint) => aCard.CardCtl?.Follow(aPoint);

    /// <summary>Releases the card over a slot, or over none.</summary>
    /// <param name="aTarget">The slot under the finger.</param>
    /// <param name="aAutoMatch">Whether a card without a place may look for its like.</param>
    public void End((SBoxCtl Box, int SlotId)? aTarget, bool aAutoMatch = true)
    {
        if (!IsDraging || dropping) return;
        var (box, slot) = aTarget is { } aimed ? (aimed.Box, FindSlot(aimed.Box, aimed.SlotId)) : (null, -1);
        if (slot < 0 && aAutoMatch && (SServerConfig.Inst.EnableAutoMatch || STester.Inst.EnableAutoMatch))
        {
            box = Game.FindMatchableBox(aCard);
            slot = box?.OptimumSlotId ?? -1;
        }
        if (box != null && slot >= 0 && slot < box.cols && box.FrontSlots[slot].Setable && !box.IsSwaping)
        {
            if (box != aCard.BoxCtl || slot != aCard.SlotId) Game.OnCardMove();
            aCard.MoveTo(box, slot);
            Game.OnCardChange();
        }
        dropping = true;
        Land().Forget();
    }

    /// <summary>The free slot that a release over this one means; -1 for none.</summary>
    public int FindSlot(SBoxCtl aBoxCtl, int aSlotId)
    {
        if (aBoxCtl.IsLocked || aBoxCtl.IsMatching || aBoxCtl.IsSwaping || aSlotId < 0 || aSlotId >= aBoxCtl.cols) return -1;
        if (aBoxCtl.FrontSlots[aSlotId].Setable) return aSlotId;
        if (aBoxCtl == aCard.BoxCtl) return -1;
        // A taken slot of a one-column box stays the target: the card comes home and looks for no other place.
        if (aBoxCtl.cols != 3) return aSlotId;
        ReadOnlySpan<int> others = aSlotId switch { 0 => [1, 2], 1 => [0, 2], _ => [0, 1] };
        foreach (var other in others)
            if (aBoxCtl.FrontSlots[other].Setable) return other;
        return -1;
    }

    private async Task Land()
    {
        try
        {
            await (aCard.CardCtl?.FlyToSlot() ?? Game.Stage.FlyCard());
        }
        finally
        {
            OnDragMoveComplete();
        }
    }

    private void OnDragMoveComplete()
    {
        if (!dropping) return;
        dropping = false;
        if (aCard.BoxCtl is { IsOver: true }) return;
        Game.Stage.PlaySound(EEffSoundId.GameCardEndDrag);
        IsDraging = false;
        aCard.CardCtl?.Settle();
        if (aCard.BoxCtl is { } box)
        {
            box.TryMatch().Forget();
            if (from != box) from?.TryMove2Fronts().Forget();
        }
        aCard.OnFinishDrag();
    }
}
