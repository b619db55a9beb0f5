namespace tern.Game;

// Which card may appear where when the board is dealt.
public sealed partial class SGame
{
    private void genCardPool(SPool<SCard> aCards, int aFrontCardCount, int aBackCardCount)
    {
        ClearPools();
        var fronts = Take(aFrontCardCount);
        var backs = Take(aBackCardCount);
        var prepares = new List<SCard>();
        while (aCards.Dequeue() is { } card)
        {
            if (card.IsEventCard) EventCardPool.Enqueue(card);
            else prepares.Add(card);
        }
        if (logger.IsDebugEnabled)
            logger.DebugFormat("GenCardPool: FrontCards={0}/{1}, BackCards={2}/{3}, PrepareCounts={4}", fronts.Count, aFrontCardCount,
                backs.Count, aBackCardCount, prepares.Count);
        if (playLevel!.Tutorial)
        {
            InitFrontCardPool.AddNormalCards(fronts);
            InitBackCardPool.AddNormalCards(backs);
            PrepareCardPool.AddNormalCards(prepares);
            BuildCardStyles();
            return;
        }
        FillPools(fronts, backs, prepares, LevelConfig.Box1Count);

        List<SCard> Take(int aCount)
        {
            var taken = aCards.GetRange(0, Math.Clamp(aCount, 0, aCards.Count));
            aCards.RemoveRange(0, taken.Count);
            return taken;
        }
    }

    private void RemakeCardPool(List<SCard> aFrontCards, List<SCard> aBackCards, List<SCard> aPrepareCards)
    {
        ClearPools();
        var own = new List<SCard>[3];
        var from = (List<SCard>[])[aFrontCards, aBackCards, aPrepareCards];
        for (var i = 0; i < 3; i++)
        {
            own[i] = from[i].FindAll(card => !card.IsEventCard);
            EventCardPool.AddRange(from[i].FindAll(card => card.IsEventCard));
        }
        // A one-column box that still has cards to come counts twice.
        FillPools(own[0], own[1], own[2], Box1s.Count + Box1s.Count(box => !box.IsClear));
    }

    private void FillPools(List<SCard> aFronts, List<SCard> aBacks, List<SCard> aPrepares, int aBox1Count)
    {
        InitBox1CardPool.AddNormalCards(TakeBox1Cards(ref aFronts, aBox1Count));
        InitFrontCardPool.AddSortCards(aFronts);
        InitBackCardPool.AddSortCards(aBacks);
        PrepareCardPool.AddCards(aPrepares);
        BuildCardStyles();
    }

    /// <summary>One-column boxes show cards of styles that the front rows hold several times.</summary>
    private static List<SCard> TakeBox1Cards(ref List<SCard> aFronts, int aCount)
    {
        var taken = new List<SCard>();
        if (aCount <= 0) return taken;
        var groups = SRand.DisorderItems(MakeStyleCards(aFronts));
        for (var least = 3; least >= 2; least--)
            foreach (var group in groups)
                for (var has = group.Count >= least; has && group.Count > 0 && taken.Count < aCount;) taken.Add(group.Dequeue()!);
        aFronts = [.. groups.SelectMany(group => group)];
        return taken;
    }

    /// <summary>The cards by style, in the order in which the styles first appear.</summary>
    private static List<SPool<SCard>> MakeStyleCards(IEnumerable<SCard> aCards)
    {
        var groups = new List<SPool<SCard>>();
        foreach (var card in aCards)
        {
            var group = groups.Find(group => group[0].styleId == card.styleId);
            if (group == null) groups.Add(group = []);
            group.Enqueue(card);
        }
        return groups;
    }

    private void ClearPools()
    {
        InitBox1CardPool.Clear();
        InitFrontCardPool.Clear();
        InitBackCardPool.Clear();
        PrepareCardPool.Clear();
        EventCardPool.Clear();
    }

    private void BuildCardStyles()
    {
        foreach (var style in CardStyles) style.Clear();
        FrontCards.Clear();
        BackCards.Clear();
        InitBox1CardPool.BuildCardStyles(CardStyles);
        InitFrontCardPool.BuildCardStyles(CardStyles);
        InitBackCardPool.BuildCardStyles(CardStyles);
        PrepareCardPool.BuildCardStyles(CardStyles);
        foreach (var card in EventCardPool) card.CardStyle.AddOne(card.id);
    }
}
