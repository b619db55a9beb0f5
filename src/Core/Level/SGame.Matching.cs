using System.Numerics;

namespace tern.Game;

// What follows when the board has changed.
public sealed partial class SGame
{
    private const int CollectDelay = 200;

    /// <summary>No box can take a card or complete a match any more.</summary>
    public bool IsImpasse
    {
        get
        {
            foreach (var box in Boxes)
            {
                if (!box.Stackable) continue;
                if (box.IsBusy) return false;
                if (!box.IsLocked && (!box.IsFull || box.Matched)) return false;
                // An open lock still plays its opening.
                if (box is { IsLocked: false, IsUnlocking: true }) return false;
            }
            return true;
        }
    }

    public bool IsMatching => Boxes.Exists(box => box.IsMatching || box.IsWaitForMatching);

    /// <summary>A set of three has left the board.</summary>
    public void OnMatchOne(Vector3 aPosition, IReadOnlyList<SCard> aCards, bool aHitCardHp)
    {
        if (!playLevel!.IsChallenge) AddPower(aPosition, SServerConfig.Inst.GamePowerAddUnit);
        if (aHitCardHp) HitCardHp(aPosition, aCards);
        HitLockBoxs(aPosition);
        var collected = 0;
        foreach (var card in aCards)
        {
            MatchedCards.Add(card);
            if (card.HP < 1) continue;
            CollectCards.Add(card);
            collected++;
        }
        if (collected > 0) PlayCollectCards(aPosition, collected).Forget();
        if (MatchedCardCount >= MaxCardCount) ShowWin().Forget();
        Flow.CloseFirstHand();
        if (playLevel.IsChallenge) Flow.OnCardsLeftChanged();
    }

    /// <summary>Every turntable but the one that has just matched turns.</summary>
    public void OnSwap(SBoxCtl aBoxCtl)
    {
        foreach (var box in SwapBoxs)
            if (box != aBoxCtl) box.TrySwap().Forget();
    }

    /// <summary>After an accepted drop: the next hits count again, and the level may be as good as won.</summary>
    public void OnCardChange()
    {
        ResetShowup();
        foreach (var id in FrontCards)
        {
            if (id >= 0 && id < Cards.Count) Cards[id].LockHP = false;
            else logger.ErrorFormat("OnCardChange Find a not exists card: {0}/{1}", id, FrontCards.Count);
        }
        TryEnd();
    }

    /// <summary>Stops the clock once nothing is left to do but watch the last matches.</summary>
    public void TryEnd()
    {
        if (!IsPlaying || !IsInEnding()) return;
        pausePlay(EPlayStatus.Ending);
        Status = EPlayStatus.Ending;
    }

    public void OnCardMove()
    {
        ResetShowup();
        MoveStep++;
    }

    public async Task TryBack2Front()
    {
        var moves = new List<Task>(2 * Boxes.Count);
        foreach (var box in Boxes)
        {
            moves.Add(box.TryShowAndMove2Back());
            moves.Add(box.TryMove2Fronts());
        }
        await Task.WhenAll(moves);
    }

    /// <summary>Boxes that stand empty take cards again as soon as some wait for nobody else.</summary>
    public void RefillEmptyBoxes()
    {
        if (RefillablePoolCardCount < 1) return;
        foreach (var box in Boxes)
            if (box is { hasBack: true, IsEmpty: true, IsMatching: false, IsSwaping: false, supplyTimes: not 0, SlotCount: > 0 })
                box.TryMove2Fronts().Forget();
    }

    public void OnAdUnlockBox()
    {
        AdUnlockBoxTimes++;
        foreach (var box in Boxes)
            if (box.IsLocked) box.UpdateView();
    }

    public void OnHitLockBox(SBoxCtl aBoxCtl)
    {
    }

    public void OnHitCollectCard(SCard aCard) => Flow.GuideEventCard();

    /// <summary>Play begins, or goes on: rows that have come complete meanwhile are sold now.</summary>
    private void SellDealtRows()
    {
        foreach (var box in FrontBox3s) box.SellDealtRow();
    }

    private void HitCardHp(Vector3 aPosition, IReadOnlyList<SCard> aCards)
    {
        foreach (var id in FrontCards)
        {
            var card = Cards[id];
            if (card.HP < 1 || card.LockHP || card.IsLocked || aCards.Contains(card)) continue;
            card.Hit();
            Stage.PlayHit(card, aPosition).Forget();
        }
    }

    private void HitLockBoxs(Vector3 aPosition)
    {
        foreach (var box in Boxes)
        {
            if (!box.IsLocked) continue;
            box.HitLockTimes();
            box.PlayHitLockTimes(aPosition).Forget();
        }
    }

    private async Task PlayCollectCards(Vector3 aPosition, int aCount)
    {
        var flights = new List<Task>(aCount);
        for (var i = 0; i < aCount; i++)
        {
            flights.Add(Stage.PlayOneCollectCard(aPosition));
            await Delay(CollectDelay);
        }
        await Task.WhenAll(flights);
    }

    /// <summary>Nothing is left to play: every card of the level is matched or about to be.</summary>
    private bool IsInEnding()
    {
        if (PrepareCardPool.Count > 0 || EventCardPool.Count > 0 || BackCards.Count > 0) return false;
        foreach (var id in FrontCards)
            if (Cards[id] is { IsMatching: false, IsMatched: false }) return false;
        return true;
    }
}
