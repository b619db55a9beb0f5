namespace tern.Game;

// Cards for the boxes, from the pools in a fixed order, with event cards mixed in by chance.
public sealed partial class SGame
{
    private const int MaxEventCardsShown = 3;
    private const int SetSize = 3;

    /// <summary>Cards that are reserved for boxes without back row.</summary>
    public int LockPoolCardCount
    {
        get
        {
            var count = 0;
            foreach (var box in Boxes)
                if (!box.hasBack) count += box.PreparCardCount;
            return count;
        }
    }

    public int PoolCardCount =>
        InitBox1CardPool.Count + InitFrontCardPool.Count + InitBackCardPool.Count + PrepareCardPool.Count + EventCardPool.Count;

    /// <summary>Cards that may go anywhere.</summary>
    public int RefillablePoolCardCount => Math.Max(PoolCardCount - LockPoolCardCount, 0);

    /// <summary>Cards that would never be dealt: they may go anywhere, but no shelf has a back row.</summary>
    public int UnclaimedCardCount => BackBox3s.Count > 0 ? 0 : RefillablePoolCardCount;

    public SPool<SCard> DequeueInitBox1Cards(int aCount) =>
        DequeueCards(Math.Min(aCount, RefillablePoolCardCount), InitBox1CardPool, InitFrontCardPool, InitBackCardPool, PrepareCardPool);

    public SPool<SCard> DequeueInitBox3FrontCards(int aCount) => DequeueInitBox1Cards(aCount);

    public SPool<SCard> DequeueInitBox3BackCards(int aCount) =>
        DequeueCards(Math.Min(aCount, RefillablePoolCardCount), InitBackCardPool, PrepareCardPool);

    public SPool<SCard> DequeueBackPrepareCards(int aCount) =>
        DequeueCards(Math.Min(aCount, RefillablePoolCardCount), PrepareCardPool);

    public SPool<SCard> DequeueLockPrepareCards(int aCount) => DequeueCards(aCount, PrepareCardPool);

    public SPool<SCard> DequeueEventCards(int aNum)
    {
        var cards = new SPool<SCard>();
        TakeEventCards(cards, aNum);
        return cards;
    }

    public void OnPullNewCards() => PrepareCardPool.Update();

    public void UpdateCardPool() => PrepareCardPool.Update();

    public void SetPoolCardStyle(SCard aCard)
    {
        PrepareCardPool.SetCardStyle(aCard);
        PrepareCardPool.Update();
    }

    public SCard? GetNearestCard(int aStyleId) => PrepareCardPool.GetNearestCard(aStyleId);

    /// <summary>What the first deal has left over waits with the others.</summary>
    public void MergeCardPool()
    {
        foreach (var pool in (SCardPool[])[InitBackCardPool, InitFrontCardPool, InitBox1CardPool])
        {
            PrepareCardPool.Merge(pool);
            pool.Clear();
        }
        PrepareCardPool.Update();
    }

    /// <summary>Takes a waiting card out. If all are reserved, one reservation goes with it.</summary>
    public void RemovePoolCard(SCard aCard)
    {
        if (RefillablePoolCardCount < 1)
        {
            var reserving = Boxes.FindAll(box => box is { hasBack: false, IsClear: false, PreparCardCount: >= 1 });
            if (reserving.Count > 0)
            {
                var box = SRand.ChoiceOne(reserving);
                box.RemovePreparCard(1);
                logger.DebugFormat("移除卡池中卡时, 由于卡池卡数不足以填充单货柜预备卡, 减少对应预备卡数: {0}", box.uid);
            }
        }
        InitBox1CardPool.Remove(aCard);
        InitFrontCardPool.Remove(aCard);
        InitBackCardPool.Remove(aCard);
        PrepareCardPool.Remove(aCard);
        EventCardPool.Remove(aCard);
    }

    /// <summary>The style that the remove item takes: one with a set on the board, in front if possible.</summary>
    public int FindCard3()
    {
        for (var front = 3; front >= 0; front--)
        {
            var whole = new List<int>();
            foreach (var style in CardStyles)
                for (var set = 0; style.FrontCount >= front && set < style.ShowSetsCount; set++) whole.Add(style.id);
            if (whole.Count == 0) continue;
            logger.DebugFormat("FindCard3 -> 手牌, 优先前排={0}", front);
            return whole[SRand.Int(0, whole.Count)];
        }
        for (var shown = 2; shown >= 1; shown--)
        {
            var part = CardStyles.FindAll(style => style.ShowCount == shown);
            if (part.Count == 0) continue;
            logger.Debug(shown == 2 ? "FindCard3 -> 前后排2卡+卡池1卡" : "FindCard3 -> 前后排前排1卡+卡池2卡");
            return part[SRand.Int(0, part.Count)].id;
        }
        return -1;
    }

    /// <summary>The cards that the hint moves.</summary>
    public List<int> FindShowupCard3()
    {
        var mixed = SRand.DisorderItems(CardStyles);
        if (mixed.Find(style => style.UnlockFrontCount >= 3) is { } reachable)
            return reachable.Fronts.FindAll(id => !Cards[id].IsLocked);
        if (mixed.Find(style => style.FrontCount >= 3) is { } front) return [.. front.Fronts];
        var partly = CardStyles.Find(style => style is { FrontCount: >= 2, ShowCount: >= 3 })
            ?? CardStyles.Find(style => style is { FrontCount: >= 1, ShowCount: >= 3 })
            ?? CardStyles.Find(style => style.BackCount > 2);
        return partly == null ? [] : [.. partly.Fronts.Concat(partly.Backs).Take(3)];
    }

    /// <summary>
    /// What the front rows have left over, so that none is dealt as a set, lies down on other shelves where nobody else would deal
    /// it. The level keeps its free places.
    /// </summary>
    private Task DealUnclaimed()
    {
        var deals = new List<Task>();
        for (var free = GetGameInfo().FrontVacantCount; free > Math.Max(LevelConfig.frontVacantCount, 1) && UnclaimedCardCount > 0; free--)
        {
            var card = DequeueInitBox3FrontCards(1)[0];
            var open = FrontBox3s.FindAll(static box => !box.IsLocked && !box.IsFull);
            var box = open.Find(box => box.FrontSlots.Count(slot => slot.Card?.styleId == card.styleId) < SetSize - 1) ?? open[0];
            deals.Add(card.Show2Front(box.OptimumSlotId, box));
        }
        return Task.WhenAll(deals);
    }

    private SPool<SCard> DequeueCards(int aCount, params ReadOnlySpan<SCardPool> aPools)
    {
        var cards = new SPool<SCard>();
        if (aCount < 1) return cards;
        if (IsStarted && EventCardStyle != null && EventCardPool.Count > 0) MixEventCards(cards, aCount);
        foreach (var pool in aPools)
            if (cards.Count < aCount) cards.AddRange(pool.PullCards(aCount - cards.Count, IsSolubleDeal(pool)));
        TakeEventCards(cards, aCount - cards.Count);
        if (cards.Count == SetSize && cards.TrueForAll(card => card.styleId == cards[0].styleId)) BreakSet(cards, aPools);
        return cards;
    }

    /// <summary>
    /// Three alike that come from different pools would lie on their shelf unsold. The last one changes places with a
    /// waiting card, as long as there is another kind.
    /// </summary>
    private void BreakSet(SPool<SCard> aCards, ReadOnlySpan<SCardPool> aPools)
    {
        var set = aCards[0].styleId;
        foreach (var pool in aPools)
            for (var i = 1; i < CardStyles.Count; i++)
            {
                if (pool.GetNearestCard(CardStyles[(set + i) % CardStyles.Count].id) is not { } other) continue;
                pool.Remove(other);
                pool.AddNormalCards([aCards[^1]]);
                aCards[^1] = other;
                return;
            }
    }

    private void MixEventCards(SPool<SCard> aCards, int aCount)
    {
        var shown = EventCardStyle!.ShowCount;
        if (shown == 0)
        {
            if (!SRand.Hit(EventCardShowProb))
            {
                EventCardShowProb += FirstEventCardProb;
                return;
            }
            var drawn = Math.Min(aCount, SRand.Int(1, 3));
            logger.DebugFormat("活动卡数量 = 0, 随机补充{0}/{1}张活动卡, 概率: {2}%", drawn, drawn, EventCardShowProb);
            TakeEventCards(aCards, drawn);
            EventCardShowProb = FirstEventCardProb;
            return;
        }
        if (shown >= MaxEventCardsShown || !EventCardStyle.IsActivating) return;
        var missing = MaxEventCardsShown - shown;
        var count = Math.Min(missing, aCount);
        if (EventCardStyle.IsNeedMatched)
        {
            logger.DebugFormat("前排有激活的活动卡, 并且HP<=2: 准备补齐剩余活动卡{0}/{1}", count, missing);
        }
        else
        {
            count = SRand.ChoiceOne(Enumerable.Range(0, count + 1).ToArray());
            logger.DebugFormat("活动卡数量 < 3, 随机补充{0}/{1}张活动卡", count, missing);
        }
        if (EventCardPool.Count < count)
            logger.ErrorFormat("活动卡池不足, 需要{0}/{1}张, 实际只有{2}张", count, missing, EventCardPool.Count);
        TakeEventCards(aCards, count);
    }

    private void TakeEventCards(SPool<SCard> aCards, int aCount)
    {
        for (; aCount > 0 && EventCardPool.Dequeue() is { } card; aCount--) aCards.Enqueue(card);
    }

    /// <summary>Early in a level, and at its unhelpful steps, the prepare pool deals what does not help.</summary>
    private bool IsSolubleDeal(SCardPool aPool)
    {
        if (!aPool.UnsolublePoolEnabled) return false;
        var steps = LevelConfig.unsolubleSteps;
        var early = EventStep <= steps;
        if (early) logger.DebugFormat("Unsoluble Steps: {0}/{1}", steps, EventStep);
        var due = false;
        while (UnsolubleEvents.Count > 0 && UnsolubleEvents[0] <= EventStep)
        {
            var step = UnsolubleEvents.Dequeue();
            if (!early && !due) logger.DebugFormat("Triggle Unsoluble Event: {0}/{1}", step, EventStep);
            due = true;
        }
        return playLevel!.LessDifficult || !early && !due;
    }
}
