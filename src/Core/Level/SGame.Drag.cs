using System.Numerics;

namespace tern.Game;

// The player's hand on the board.
public sealed partial class SGame
{
    // Where a finger already rests while the level gets ready.
    private Vector2? waitingTouch;

    /// <summary>Touches mean something: in play, or for the moment in which it begins.</summary>
    public bool TakesTouches => IsGameing || Status == EPlayStatus.Preparing;

    /// <summary>The card in the player's hand.</summary>
    public SCard? DragCard { get; private set; }

    public SCard? SelectCard { get; private set; }

    public bool OnBeginDrag(Vector2 aDragPosition)
    {
        if (Status == EPlayStatus.Preparing) return WaitWith(aDragPosition);
        ResetDragCard();
        return !IsLock && !LockPlay && Stage.PickCard(aDragPosition) is { } card && BeginDrag(card, aDragPosition);
    }

    public bool OnDrag(Vector2 aDragPosition, Vector2 aDeltaPosition)
    {
        if (Status == EPlayStatus.Preparing) return WaitWith(aDragPosition);
        if (DragCard == null) return false;
        ResetShowup();
        DragCard.Drag.Follow(aDragPosition);
        return true;
    }

    public bool OnEndDrag(Vector2 aDragPosition)
    {
        waitingTouch = null;
        return EndDrag(Stage.PickSlot(aDragPosition));
    }

    /// <summary>Moves a card as a hand would: lifts it and releases it over a slot.</summary>
    public bool MoveCard(SCard aCard, SBoxCtl aBoxCtl, int aSlotId)
    {
        ResetDragCard();
        return !IsLock && !LockPlay && IsGameing && BeginDrag(aCard, default) && EndDrag((aBoxCtl, aSlotId));
    }

    /// <summary>Three-column boxes that show a card of this style and have room beside it.</summary>
    public SBoxCtl? FindMatchableBox(SCard aCard)
    {
        foreach (var box in FrontBox3s)
        {
            if (box == aCard.BoxCtl || box.IsLocked || box.FrontCardCount > 2 || !box.Dragable) continue;
            foreach (var slot in box.FrontSlots)
                if (slot.Card is { IsVisible: true } card && card.styleId == aCard.styleId) return box;
        }
        return null;
    }

    /// <summary>Puts a card that is still in the hand back into its slot.</summary>
    internal void ResetDragCard()
    {
        if (DragCard == null) return;
        logger.Debug("Reset Drag Card");
        var card = DragCard;
        DragCard = null;
        card.Drag.End(null, false);
    }

    private bool WaitWith(Vector2 aPosition)
    {
        waitingTouch = aPosition;
        return true;
    }

    /// <summary>Play begins: a finger that waits on a card takes it.</summary>
    private void TakeWaitingCard()
    {
        if (waitingTouch is { } point) OnBeginDrag(point);
        waitingTouch = null;
    }

    private bool BeginDrag(SCard aCard, Vector2 aPosition)
    {
        if (!aCard.Drag.Begin(aPosition)) return false;
        ResetShowup();
        DragCard = SelectCard = aCard;
        TryBegin();
        return true;
    }

    private bool EndDrag((SBoxCtl Box, int SlotId)? aTarget)
    {
        if (DragCard == null) return false;
        ResetShowup();
        var card = DragCard;
        // The drop may end the level, which looks for a card in the hand.
        DragCard = null;
        card.Drag.End(aTarget);
        return true;
    }
}
