/*
 * Keeps the ids of one style's cards in three lists, in front, behind and still waiting, and works
 * out its counts from them on demand. SCard calls the move methods as it is dealt, swapped,
 * matched or removed, so that the lists follow its status. Front and back moves also update
 * game.FrontCards and game.BackCards, which the styles share; a change to one side alone would let
 * the two disagree. An id is an index into game.Cards, and questions about locks or hit points go
 * through that list to the card.
 */
namespace tern.Game;

/// <summary>One picture of the running level: which of its cards lie in front, behind, or still wait to be dealt.</summary>
public sealed class SCardStyle(int aId, string aCardStyle, string aCardGroup)
{
    private readonly SGame game = SGame.Inst;
    private readonly SPool<int> fronts = [];
    private readonly SPool<int> backs = [];
    private readonly SPool<int> pools = [];

    public int id { get; } = aId;
    public string cardStyle { get; private set; } = aCardStyle;
    public string cardGroup { get; private set; } = aCardGroup;

    public SPool<int> Fronts => fronts;
    public SPool<int> Backs => backs;
    public SPool<int> Pools => pools;

    public int FrontCount => fronts.Count;
    public int UnlockFrontCount => Unlocked(fronts);
    /// <summary>
    /// Cards match in threes here: 7 front cards give 2 sets, and FrontOddCount gives the 1 left
    /// over.
    /// </summary>
    public int FrontSetsCount => FrontCount / 3;
    public int FrontOddCount => FrontCount % 3;
    public int BackCount => backs.Count;
    public int UnlockBackCount => Unlocked(backs);
    public int BackSetsCount => BackCount / 3;
    public int BackOddCount => BackCount % 3;
    public int ShowCount => FrontCount + BackCount;
    public int UnlockShowCount => UnlockFrontCount + UnlockBackCount;
    /// <summary>
    /// Both rows are added before dividing, so 2 cards in front and 1 behind make 1 set, though
    /// each row alone gives 0.
    /// </summary>
    public int ShowSetsCount => ShowCount / 3;
    public int ShowOddCount => ShowCount % 3;
    public int PoolCount => pools.Count;
    public int PoolSetsCount => PoolCount / 3;
    public int PoolOddCount => PoolCount % 3;
    public int Count => ShowCount + PoolCount;
    /// <summary>
    /// Waiting cards count in full without a lock check, because a card that was never dealt has no
    /// box and would report itself as locked.
    /// </summary>
    public int UnlockCount => UnlockShowCount + PoolCount;
    public int SetsCount => Count / 3;
    public int OddCount => Count % 3;
    public bool IsEventStyle => cardGroup == SGameConfig.COLLECT_CARD_GROUP;

    /// <summary>A card of the style can be taken from a front row now.</summary>
    public bool IsActivating => UnlockFrontCount > 0;

    /// <summary>A reachable front card has at most two hit points left.</summary>
    public bool IsNeedMatched
    {
        get
        {
            // A card that was never given hit points has HP 0 and so counts too, as long as its
            // box is unlocked.
            foreach (var card in fronts)
                if (Find(card) is { IsLocked: false, HP: <= 2 }) return true;
            return false;
        }
    }

    /// <summary>
    /// Empties this style's lists only; game.FrontCards and game.BackCards keep their ids.
    /// </summary>
    public void Clear()
    {
        fronts.Clear();
        backs.Clear();
        pools.Clear();
    }

    /// <summary>
    /// The ids stay in their lists and only the look changes; IsEventStyle follows the new group at
    /// once.
    /// </summary>
    public void SetCardStyle(string aCardStyle, string aCardGroup) => (cardStyle, cardGroup) = (aCardStyle, aCardGroup);

    /// <summary>The list that holds the cards of a status.</summary>
    public SPool<int> Of(ECardStatus aStatus) => aStatus switch
    {
        ECardStatus.Front => fronts,
        ECardStatus.Back => backs,
        _ => pools,
    };

    public void AddOne(int aId) => pools.Enqueue(aId);

    public void InsertOne(int aId) => pools.Insert(aId);

    public void AddToFront(int aId)
    {
        // An id outside game.Cards enters neither the style's list nor the shared one.
        if (Find(aId) is not { } card) return;
        fronts.Enqueue(aId);
        game.FrontCards.Enqueue(aId);
        card.LockHP = true;
    }

    public void AddToBack(int aId)
    {
        if (Find(aId) == null) return;
        backs.Enqueue(aId);
        game.BackCards.Enqueue(aId);
    }

    public void PoolToFront(int aId)
    {
        pools.Remove(aId);
        AddToFront(aId);
    }

    public void PoolToBack(int aId)
    {
        pools.Remove(aId);
        AddToBack(aId);
    }

    public void BackToFront(int aId)
    {
        BackRemove(aId);
        AddToFront(aId);
    }

    public void FrontToBack(int aId)
    {
        FrontRemove(aId);
        AddToBack(aId);
    }

    public void FrontToMatched(int aId) => FrontRemove(aId);

    public void FrontRemove(int aId)
    {
        fronts.Remove(aId);
        game.FrontCards.Remove(aId);
    }

    public void BackRemove(int aId)
    {
        backs.Remove(aId);
        game.BackCards.Remove(aId);
    }

    public void PoolRemove(int aId) => pools.Remove(aId);

    public void FrontToPool(int aId)
    {
        FrontRemove(aId);
        InsertOne(aId);
    }

    public void BackToPool(int aId)
    {
        BackRemove(aId);
        InsertOne(aId);
    }

    public void RemoveCard(SCard aCard)
    {
        // Reads the status to pick the list, so the card must still have its old one;
        // SCard.ToRemove sets Matched only afterwards. A matched card has no case, since it has
        // already left the lists.
        switch (aCard.status)
        {
            case ECardStatus.Idle:
                PoolRemove(aCard.id);
                break;
            case ECardStatus.Back:
                BackRemove(aCard.id);
                break;
            case ECardStatus.Front:
                FrontRemove(aCard.id);
                break;
        }
    }

    /// <summary>Front cards before back cards before waiting ones; by chance within each.</summary>
    public List<int> NearestCards(int aCount)
    {
        var nearest = new List<int>(aCount);
        // Each list is asked only for what is still missing: with 5 wanted and 2 found in front,
        // the backs are asked for 3, and the pool is left alone if they give them.
        foreach (var list in (SPool<int>[])[fronts, backs, pools])
            if (nearest.Count < aCount) nearest.AddRange(SRand.ChoiceMany(aCount - nearest.Count, list));
        return nearest;
    }

    /// <summary>Takes the waiting cards that are needed to show so many; none when there are too few.</summary>
    public List<int>? KeepShow(int aCount)
    {
        var need = aCount - ShowCount;
        // Also null when enough cards already show. For 6 wanted and 4 showing, need is 2: a pool
        // of 1 gives null and stays whole, a pool of 3 gives up its first 2.
        if (need <= 0 || pools.Count < need) return null;
        var taken = pools.GetRange(0, need);
        pools.RemoveRange(0, need);
        return taken;
    }

    /// <summary>
    /// A new list, so a caller can move cards between the rows while walking through it.
    /// </summary>
    public List<int> AllShow() => [.. fronts, .. backs];

    public List<int> All() => [.. fronts, .. backs, .. pools];

    private SCard? Find(int aId)
    {
        var cards = game.Cards;
        return aId >= 0 && aId < cards.Count ? cards[aId] : null;
    }

    private int Unlocked(SPool<int> aIds)
    {
        var count = 0;
        foreach (var card in aIds)
            if (Find(card) is { IsLocked: false }) count++;
        return count;
    }
}

/// <summary>The cards that a change of style takes, and the styles they may get.</summary>
public sealed class SCardStyleChangeResult
{
    public List<SCardStyle> UseableStyles { get; } = [];
    public SPool<SCard> SelectCards { get; } = [];
}

public sealed class SCardGroup
{
    public string? uid { get; set; }
    public List<int>? cardUids { get; set; }
}
