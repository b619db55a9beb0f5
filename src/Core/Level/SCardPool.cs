/*
 * Keeps waiting cards in four queues, single or paired and soluble or unsoluble, and deals them
 * one to three at a time. Cards enter through the Add methods, which end in Put, where a card is
 * stamped with its queue type and its pool. PullCards picks a method by count; that one gets the
 * queues in order of preference from Wanted and moves on when a queue is empty. Whether a card
 * counts as soluble is decided on entry from its style's ShowCount, so after a change on the board
 * Update must run to sort the cards again.
 */
namespace tern.Game;

/// <summary>
/// Put writes this value on the card. With pairs switched off, both cards of a pair carry a Normal
/// value.
/// </summary>
public enum ECardPoolType
{
    NormalSoluble = 1,
    NormalUnsoluble = 2,
    DoubleSoluble = 3,
    DoubleUnsoluble = 4,
}

/// <summary>
/// Cards that wait to be dealt: single ones and pairs of one style, each split into those that help with the cards on
/// the board (soluble) and those that don't. A pull never deals three alike together when it can avoid it.
/// </summary>
public sealed class SCardPool(string aVersion = "", bool aEnableUnsolublePool = false)
{
    private const string PairVersion = "v3";
    private static readonly ILog logger = LogManager.GetLogger(typeof(SCardPool));

    private readonly SPool<SCard> normalSolublePool = [];
    private readonly SPool<SCard> normalUnsolublePool = [];
    /// <summary>
    /// Pairs lie flat: the cards at places 2n and 2n+1 belong together, so the count must stay
    /// even. TakePair finds a partner by this, and the pulls dequeue two cards after a single check
    /// for an empty queue.
    /// </summary>
    private readonly SPool<SCard> doubleSolublePool = [];
    private readonly SPool<SCard> doubleUnsolublePool = [];

    /// <summary>Cards are told apart by whether they help.</summary>
    public bool UnsolublePoolEnabled { get; set; } = aEnableUnsolublePool;

    /// <summary>
    /// Fixed at construction by an exact match of the version. While it is false, AddDoubleCard
    /// sends both cards to the single queues.
    /// </summary>
    public bool DoublePoolEnabled { get; } = aVersion == PairVersion;
    public int Count => normalSolublePool.Count + normalUnsolublePool.Count + doubleSolublePool.Count + doubleUnsolublePool.Count;
    /// <summary>
    /// This and the next three hand out the live queues, not copies; whoever changes a double queue
    /// must add or remove whole pairs.
    /// </summary>
    public SPool<SCard> NormalSolublePool => normalSolublePool;
    public SPool<SCard> NormalUnsolublePool => normalUnsolublePool;
    public SPool<SCard> DoubleSolublePool => doubleSolublePool;
    public SPool<SCard> DoubleUnsolublePool => doubleUnsolublePool;

    /// <summary>
    /// A new array over the same four queues. Merge matches two pools by index, so the order has to
    /// be the same for both.
    /// </summary>
    private SPool<SCard>[] Queues => [doubleUnsolublePool, doubleSolublePool, normalUnsolublePool, normalSolublePool];

    public void AddNormalCards(IEnumerable<SCard> aCards)
    {
        foreach (var card in aCards) AddNormalCard(card);
    }

    /// <summary>Neighbours of one style become pairs.</summary>
    public void AddCards(IReadOnlyList<SCard> aCards)
    {
        // Goes in steps of two, so neighbours are compared at places 0 and 1, 2 and 3, and so on:
        // styles 5,7,7,7 give two singles and a pair, but 1,2,2,3 give four singles. An odd last
        // card becomes a single.
        for (var i = 0; i < aCards.Count; i += 2)
        {
            if (i + 1 < aCards.Count && SameStyleId(aCards[i], aCards[i + 1]) >= 0)
            {
                AddDoubleCard(aCards[i], aCards[i + 1]);
                continue;
            }
            AddNormalCard(aCards[i]);
            if (i + 1 < aCards.Count) AddNormalCard(aCards[i + 1]);
        }
    }

    /// <summary>Pair by pair, going round the styles in an order by chance.</summary>
    public void AddSortCards(IReadOnlyList<SCard> aCards)
    {
        var byStyle = new Dictionary<int, SPool<SCard>>();
        foreach (var card in aCards)
        {
            if (!byStyle.TryGetValue(card.styleId, out var group)) byStyle.Add(card.styleId, group = []);
            group.Enqueue(card);
        }
        // A style gives at most one pair a round, which spreads its cards out. Five cards of style
        // A and two of B: round one adds a pair of each, round two a pair of A, round three the
        // last A as a single. Empty groups leave before the next shuffle, so Dequeue finds a card
        // in each group.
        for (var round = SRand.DisorderItems(byStyle.Values); round.Count > 0; round = SRand.DisorderItems(round))
        {
            foreach (var group in round)
            {
                if (group.Count >= 2) AddDoubleCard(group.Dequeue()!, group.Dequeue()!);
                else AddNormalCard(group.Dequeue()!);
            }
            round.RemoveAll(group => group.Count == 0);
        }
    }

    /// <summary>Puts the cards of another pool before the own ones.</summary>
    public void Merge(SCardPool aPool)
    {
        var (own, other) = (Queues, aPool.Queues);
        // Inserting at the front makes the other pool's cards come out first. Whole pairs go in,
        // so the own pairs shift by an even number and stay together.
        for (var i = 0; i < own.Length; i++) own[i].InsertRange(0, other[i]);
    }

    /// <summary>The card has another style now: its pair becomes two single cards.</summary>
    public void SetCardStyle(SCard aCard)
    {
        // A card that is not in a pair stays in its queue; Update can sort it anew.
        if (!TakePair(aCard, out var partner)) return;
        AddNormalCard(aCard);
        AddNormalCard(partner!);
    }

    public void Remove(SCard aCard)
    {
        if (TakePair(aCard, out var partner))
        {
            // The partner can't stay behind alone, as that would shift the pairs after it by one
            // place. It is sorted again as a single.
            AddNormalCard(partner!);
            return;
        }
        normalSolublePool.Remove(aCard);
        normalUnsolublePool.Remove(aCard);
    }

    /// <summary>Sorts all cards anew by what lies on the board.</summary>
    public void Update()
    {
        if (!UnsolublePoolEnabled) return;
        // Copied before Clear, because adding the cards again fills the same queues. Joining the
        // two double queues keeps partners adjacent, since both hold whole pairs.
        SCard[] singles = [.. normalSolublePool, .. normalUnsolublePool];
        SCard[] pairs = [.. doubleSolublePool, .. doubleUnsolublePool];
        Clear();
        foreach (var card in singles) AddNormalCard(card);
        for (var i = 0; i + 1 < pairs.Length; i += 2) AddDoubleCard(pairs[i], pairs[i + 1]);
    }

    public void Clear()
    {
        foreach (var queue in Queues) queue.Clear();
    }

    public void BuildCardStyles(IReadOnlyList<SCardStyle> aStyles)
    {
        // The style id serves as the index into the list, so the list must cover the id of each
        // waiting card.
        foreach (var queue in (SPool<SCard>[])[doubleSolublePool, doubleUnsolublePool, normalSolublePool, normalUnsolublePool])
            foreach (var card in queue) aStyles[card.styleId].AddOne(card.id);
    }

    /// <summary>The first waiting card of a style that was not chosen already; it stays in the pool.</summary>
    public SCard? GetNearestCard(int aStyleId, ICollection<SCard>? aChosen = null)
    {
        // Singles are searched before pairs, so a pair is touched only when no single of that
        // style will do.
        foreach (var queue in (SPool<SCard>[])[normalSolublePool, normalUnsolublePool, doubleSolublePool, doubleUnsolublePool])
            if (queue.Find(card => card.styleId == aStyleId && aChosen?.Contains(card) != true) is { } card) return card;
        return null;
    }

    /// <summary>
    /// A count other than 1 to 3 gives an empty list. A pull may also return fewer cards than
    /// asked, so callers must look at the length.
    /// </summary>
    public List<SCard> PullCards(int aCount, bool aSoluble)
    {
        var cards = aCount switch
        {
            1 => Pull1Cards(aSoluble),
            2 => Pull2Cards(aSoluble),
            3 => Pull3Cards(aSoluble),
            _ => [],
        };
        if (logger.IsDebugEnabled) logger.Debug($"Pull{aCount}Cards: aSoluble={aSoluble}, Styles={string.Join('-', cards.Select(static card => card.styleId))}, Left={Count}");
        return cards;
    }

    /// <summary>
    /// Prefers a single of the wanted kind; without one it tries the other three queues in turn and
    /// splits a pair if it must.
    /// </summary>
    public List<SCard> Pull1Cards(bool aSoluble)
    {
        var (pairs1, singles1, pairs2, singles2) = Wanted(aSoluble);
        var pulled = new List<SCard>(1);
        if (singles1.Count > 0)
        {
            pulled.Add(singles1.Dequeue()!);
            return pulled;
        }
        // Chooses where the round of three starts: a draw of 50 gives 2, so the order is singles2,
        // pairs1, pairs2. An unsoluble pull starts at pairs1.
        var first = aSoluble ? SRand.Int(1, 100) % 3 : 0;
        for (var i = 0; i < 3 && pulled.Count == 0; i++)
        {
            var from = ((first + i) % 3) switch { 0 => pairs1, 1 => pairs2, _ => singles2 };
            if (from.Count == 0) continue;
            pulled.Add(from.Dequeue()!);
            if (from != singles2) normalUnsolublePool.Enqueue(from.Dequeue()!);
        }
        if (pulled.Count != 1) logger.DebugFormat("[Warnning!!!] Pull1Card: {0}", pulled.Count);
        return pulled;
    }

    /// <summary>
    /// A wanted pair comes first, then singles. A soluble pull without a pair takes one soluble
    /// single and prefers an unsoluble one beside it; a second soluble single is the last resort.
    /// </summary>
    public List<SCard> Pull2Cards(bool aSoluble)
    {
        var (pairs1, singles1, pairs2, singles2) = Wanted(aSoluble);
        var pulled = new List<SCard>(2);
        if (pairs1.Count > 0) TakePair(pairs1, pulled);
        else if (singles1.Count > 0) pulled.Add(singles1.Dequeue()!);
        if (!aSoluble) Fill(singles1);
        // Opened only while nothing is pulled: with one card in hand there is room for just half a
        // pair.
        if (pulled.Count == 0 && pairs2.Count > 0) TakePair(pairs2, pulled);
        Fill(singles2);
        Fill(singles1);
        if (pulled.Count != 2) logger.DebugFormat("[Warnning!!!] Pull2Cards: {0}", pulled.Count);
        return pulled;

        void Fill(SPool<SCard> aFrom)
        {
            while (pulled.Count < 2 && aFrom.Count > 0) pulled.Add(aFrom.Dequeue()!);
        }
    }

    /// <summary>
    /// Starts with a wanted pair or single, then fills up to three from the other queues. It would
    /// rather return two cards than three of one style.
    /// </summary>
    public List<SCard> Pull3Cards(bool aSoluble)
    {
        var (pairs1, singles1, pairs2, singles2) = Wanted(aSoluble);
        var pulled = new List<SCard>(3);
        // What would complete a set by itself is set aside and comes back afterwards.
        var repeatPairs = new SPool<SCard>();
        var repeatSingles = new SPool<SCard>();

        if (pairs1.Count > 0) TakePair(pairs1, pulled);
        else Fill(singles1, 1);
        if (!aSoluble) Fill(singles1, 3);
        if (pulled.Count <= 1)
        {
            // With nothing pulled the style is -1, and the first pair is taken. With a single of
            // style 4 and waiting pairs 4,4 and 7,7, the first pair is set aside and the pull
            // becomes 4,7,7.
            var style = pulled.Count == 1 ? pulled[0].styleId : -1;
            while (pairs2.Count > 0)
            {
                var alike = SameStyleId(pairs2[0], pairs2[1]);
                if (alike < 0 || alike != style)
                {
                    TakePair(pairs2, pulled);
                    break;
                }
                TakePair(pairs2, repeatPairs);
            }
        }
        Fill(singles2, 3);
        Fill(singles1, 3);
        if (pulled.Count <= 2 && repeatPairs.Count > 0) SplitRepeatPair(pulled, repeatPairs, repeatSingles);
        // The number of tries is fixed beforehand, so a card that is put back isn't tried again
        // and the loop ends.
        for (var left = repeatSingles.Count; left > 0 && pulled.Count < 3; left--)
        {
            var card = repeatSingles.Dequeue()!;
            if (card.styleId == SameStyleId(pulled)) repeatSingles.Enqueue(card);
            else pulled.Add(card);
        }

        // Goes in at the front as whole pairs, which keeps partners at places 2n and 2n+1.
        doubleSolublePool.InsertRange(0, repeatPairs);
        for (var i = repeatSingles.Count - 1; i >= 0; i--) normalSolublePool.Enqueue(repeatSingles[i]);
        if (pulled.Count != 3) logger.DebugFormat("[Warnning!!!] Pull3Cards: {0}", pulled.Count);
        return pulled;

        void Fill(SPool<SCard> aFrom, int aUpTo)
        {
            while (pulled.Count < aUpTo && aFrom.Count > 0)
            {
                var card = aFrom.Dequeue()!;
                // Before two cards are pulled the right side is -1, so the first two are accepted
                // whatever their style.
                if (card.styleId == SameStyleId(pulled)) repeatSingles.Enqueue(card);
                else pulled.Add(card);
            }
        }
    }

    /// <summary>
    /// Uses a set-aside pair when the pull is still short. With 4,9 pulled and the pair 4,4, the
    /// first card completes the pull and the second is left as a single. With 4,4 pulled the pair
    /// goes back whole.
    /// </summary>
    private static void SplitRepeatPair(List<SCard> aPulled, SPool<SCard> aPairs, SPool<SCard> aSingles)
    {
        var (first, second) = (aPairs.Dequeue()!, aPairs.Dequeue()!);
        if (first.styleId == SameStyleId(aPulled))
        {
            aPairs.Enqueue(first);
            aPairs.Enqueue(second);
            return;
        }
        aPulled.Add(first);
        if (aPulled.Count >= 3 || second.styleId == SameStyleId(aPulled)) aSingles.Enqueue(second);
        else aPulled.Add(second);
    }

    private static void TakePair(SPool<SCard> aFrom, List<SCard> aTo)
    {
        aTo.Add(aFrom.Dequeue()!);
        aTo.Add(aFrom.Dequeue()!);
    }

    /// <summary>
    /// Gives -1 for different styles, and callers read that as "no common style", so real style ids
    /// must not be negative.
    /// </summary>
    private static int SameStyleId(SCard aCard1, SCard aCard2) => aCard1.styleId == aCard2.styleId ? aCard1.styleId : -1;

    /// <summary>
    /// Looks at the first two cards only, which is enough to judge whether a third would complete a
    /// set.
    /// </summary>
    private static int SameStyleId(List<SCard> aCards) => aCards.Count < 2 ? -1 : SameStyleId(aCards[0], aCards[1]);

    /// <summary>
    /// The first two queues are of the wanted kind, the last two are the fallback. They are the
    /// pool's own queues, so dequeuing from them deals the card.
    /// </summary>
    private (SPool<SCard> Pairs1, SPool<SCard> Singles1, SPool<SCard> Pairs2, SPool<SCard> Singles2) Wanted(bool aSoluble) => aSoluble
        ? (doubleSolublePool, normalSolublePool, doubleUnsolublePool, normalUnsolublePool)
        : (doubleUnsolublePool, normalUnsolublePool, doubleSolublePool, normalSolublePool);

    private void AddNormalCard(SCard aCard)
    {
        // Two cards shown plus this one make three alike; with fewer it can't complete a set.
        if (UnsolublePoolEnabled && aCard.CardStyle.ShowCount < 2) Put(aCard, normalUnsolublePool, ECardPoolType.NormalUnsoluble);
        else Put(aCard, normalSolublePool, ECardPoolType.NormalSoluble);
    }

    private void AddDoubleCard(SCard aCard1, SCard aCard2)
    {
        // A pair brings two of the three itself, so one shown card is enough. The first card
        // speaks for both, as they share a style.
        var unsoluble = UnsolublePoolEnabled && aCard1.CardStyle.ShowCount < 1;
        var (queue, type) = (DoublePoolEnabled, unsoluble) switch
        {
            (true, true) => (doubleUnsolublePool, ECardPoolType.DoubleUnsoluble),
            (true, false) => (doubleSolublePool, ECardPoolType.DoubleSoluble),
            (false, true) => (normalUnsolublePool, ECardPoolType.NormalUnsoluble),
            _ => (normalSolublePool, ECardPoolType.NormalSoluble),
        };
        Put(aCard1, queue, type);
        Put(aCard2, queue, type);
    }

    private void Put(SCard aCard, SPool<SCard> aQueue, ECardPoolType aType)
    {
        aQueue.Enqueue(aCard);
        aCard.CardPoolType = aType;
        OnAddCard(aCard);
    }

    private void OnAddCard(SCard aCard) => aCard.CardPool = this;

    private bool TakePair(SCard aCard, out SCard? aPartner)
    {
        foreach (var queue in (SPool<SCard>[])[doubleSolublePool, doubleUnsolublePool])
        {
            var at = queue.IndexOf(aCard);
            if (at < 0) continue;
            // Flipping the lowest bit gives the partner: place 5 has 4, place 6 has 7. Clearing it
            // gives the pair's start, 4 or 6. The partner is read first, because removing the
            // range shifts the queue.
            aPartner = queue[at ^ 1];
            queue.RemoveRange(at & ~1, 2);
            return true;
        }
        aPartner = null;
        return false;
    }
}
