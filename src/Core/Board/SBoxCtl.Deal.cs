namespace tern.Game;

// How a box gets its cards. All cards of a deal are taken from the pools before its first wait.
public sealed partial class SBoxCtl
{
    /// <summary>The first front row.</summary>
    public Task BeginShow2Fronts(bool aShuffle)
    {
        if (frontCols < 1) return Task.CompletedTask;
        var tutorial = Game.playLevel!.Tutorial;
        var columns = frontCols == cols || tutorial ? Enumerable.Range(0, Math.Min(frontCols, cols)).ToArray() : SRand.ChoiceMany(frontCols, cols);
        var cards = new SPool<SCard>();
        if (boxType == EBoxType.Box1)
        {
            cards.AddRange(Game.DequeueInitBox1Cards(frontCols));
        }
        else
        {
            var rest = frontCols - FrontEventCardCount;
            if (FrontEventCardCount > 0) cards.AddRange(Game.DequeueEventCards(FrontEventCardCount));
            FrontEventCardCount = 0;
            if (rest > 0) cards.AddRange(Game.DequeueInitBox3FrontCards(rest));
        }
        if (!tutorial) cards = [.. SRand.DisorderItems(cards)];
        return Deal(columns, cards, (card, slot) => card.Show2Front(slot, this));
    }

    /// <summary>The first back row.</summary>
    public Task BeginShow2Backs(bool aShuffle)
    {
        if (!hasBack || SlotCount == 0) return Task.CompletedTask;
        var cards = new SPool<SCard>();
        var rest = SlotCount - BackEventCardCount;
        if (BackEventCardCount > 0) cards.AddRange(Game.DequeueEventCards(BackEventCardCount));
        BackEventCardCount = 0;
        if (rest > 0) cards.AddRange(Game.DequeueInitBox3BackCards(rest));
        return Deal(SlotIds, [.. SRand.DisorderItems(cards)], (card, slot) => card.Show2Back(slot, this));
    }

    /// <summary>Refills the back row once all of it is empty.</summary>
    public async Task TryShowAndMove2Back()
    {
        if (hasBack && BackCardCount == 0) await ShowAndMove2Back(true);
    }

    /// <summary>Refills the back row; the result are the slides that it started.</summary>
    public async Task<List<Task>> ShowAndMove2Back(bool aAwait)
    {
        var slides = new List<Task>();
        if (!hasBack) return slides;
        if (supplyTimes == 0)
        {
            UpdateSlots(0, false);
            return slides;
        }
        Game.TryTriggerVacantEvent(this);
        Game.TriggerEvent(this);
        if (SlotCount < 1) return slides;
        var cards = Game.DequeueBackPrepareCards(SlotCount);
        foreach (var slot in SlotIds)
        {
            if (cards.Dequeue() is { } card) slides.Add(card.ShowAndMove2Back(slot, this));
            else BackSlots[slot].OnMove2Back();
        }
        if (supplyTimes > 0) supplyTimes--;
        Game.OnPullNewCards();
        if (aAwait) await Task.WhenAll(slides);
        return slides;
    }

    /// <summary>Once the front row is empty: the back row comes forward, or reserved cards do.</summary>
    public Task<bool> TryMove2Fronts()
    {
        if (FrontCardCount > 0) return Task.FromResult(false);
        return hasBack ? TryBackMove2Front() : TryPreparMove2Front();
    }

    public void RemovePreparCard(int aCount)
    {
        PreparCardCount = Math.Max(0, PreparCardCount - aCount);
        OnPreparCardCountChanged?.Invoke();
    }

    private static Task Deal(IReadOnlyList<int> aColumns, SPool<SCard> aCards, Func<SCard, int, Task> aShow)
    {
        var shows = new List<Task>(aColumns.Count);
        foreach (var column in aColumns)
            if (aCards.Dequeue() is { } card) shows.Add(aShow(card, column));
        return shows.Count == 0 ? Task.CompletedTask : Task.WhenAll(shows);
    }

    private async Task<bool> TryBackMove2Front()
    {
        if (BackCardCount == 0)
        {
            // Both rows are empty: cards that wait for nobody else come here, or they would never be dealt.
            if (Game.RefillablePoolCardCount < 1) return false;
            await ShowAndMove2Back(true);
            if (BackCardCount == 0 || FrontCardCount > 0) return false;
        }
        var slides = new List<Task>(2 * cols);
        for (var i = 0; i < cols; i++)
        {
            var card = BackSlots[i].UnsetCard();
            FrontSlots[i].SetCard(card);
            FrontSlots[i].OnBackMove2Front();
            if (card != null) slides.Add(card.BackMove2Front());
        }
        slides.AddRange(await ShowAndMove2Back(false));
        await Task.WhenAll(slides);
        SellDealtRow();
        return true;
    }

    private async Task<bool> TryPreparMove2Front()
    {
        var waiting = PreparCardCount > 0 || !Stackable ? PreparCardCount : Game.UnclaimedCardCount;
        if (SlotCount > 0 && waiting > 0)
        {
            Game.TriggerEvent(this);
            var cards = Game.DequeueLockPrepareCards(Math.Min(waiting, SlotCount));
            // Only what has come is taken off the stack; a stack that gets nothing is used up.
            RemovePreparCard(cards.Count > 0 ? cards.Count : PreparCardCount);
            var dealt = cards.Count > 0;
            var slides = Deal(SlotIds, cards, (card, slot) => card.ShowAndMove2Front(slot, this));
            Game.OnPullNewCards();
            await slides;
            if (dealt) return true;
        }
        IsClear = true;
        // What was kept for this box may go elsewhere now.
        Game.RefillEmptyBoxes();
        return false;
    }
}
