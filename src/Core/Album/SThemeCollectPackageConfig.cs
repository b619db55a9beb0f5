namespace tern.Game;

/// <summary>A chance in a card pack.</summary>
public sealed class SThemeCollectPoolUnitConfig : IConfigRecord<PbThemeCollectPoolUnitConfig>
{
    public string Uid { get; private set; } = "";
    public int Weight { get; private set; }

    public void Setup(PbThemeCollectPoolUnitConfig aPbData) => (Uid, Weight) = (aPbData.Uid, aPbData.Weight);
}

/// <summary>
/// A card pack: some cards from its normal pool, some sure ones from its minimum pool. Which cards lie in it follows
/// from the salt alone, and a server repeats the draw: its arithmetic must never change.
/// </summary>
public sealed class SThemeCollectPackageConfig : IConfigRecord<PbThemeCollectPackageConfig>
{
    public string Uid { get; private set; } = "";
    public int Lv { get; private set; }
    public int TotalCount { get; private set; }

    /// <summary>How many of them come from the minimum pool.</summary>
    public int MinCount { get; private set; }
    public int NormalCount => TotalCount - MinCount;

    public List<SThemeCollectPoolUnitConfig> NormalCardPool { get; } = [];
    public int NormalCardWeight { get; private set; }
    public List<SThemeCollectPoolUnitConfig> MinCardPool { get; } = [];
    public int MinCardWeight { get; private set; }

    public void Setup(PbThemeCollectPackageConfig aPbData)
    {
        (Uid, Lv, TotalCount, MinCount) = (aPbData.Uid, aPbData.Lv, aPbData.TotalCount, aPbData.MinCount);
        SRecords.Refill(NormalCardPool, aPbData.NormalCardPool);
        NormalCardWeight = NormalCardPool.Sum(unit => unit.Weight);
        SRecords.Refill(MinCardPool, aPbData.MinCardPool);
        MinCardWeight = MinCardPool.Sum(unit => unit.Weight);
    }

    /// <summary>The cards of one pack, all entries of a pool different.</summary>
    public List<SRewardThemeCard> Open(uint aSalt)
    {
        var random = new SRandom(aSalt);
        var cards = Draw(random, NormalCardPool, NormalCardWeight, NormalCount);
        cards.AddRange(Draw(random, MinCardPool, MinCardWeight, MinCount));
        return cards;
    }

    public SThemeCollectPoolUnitConfig? FindNormalCard(int aWeight) => Find(NormalCardPool, aWeight);

    public SThemeCollectPoolUnitConfig? FindMinCard(int aWeight) => Find(MinCardPool, aWeight);

    private static List<SRewardThemeCard> Draw(SRandom random, List<SThemeCollectPoolUnitConfig> pool, int weight, int count)
    {
        var taken = new List<SThemeCollectPoolUnitConfig>();
        for (var n = weight > 0 ? Math.Min(count, pool.Count) : 0; n > 0; n--)
        {
            var place = random.random(1, (uint)weight);
            var unit = Find(pool, (int)place);
            // A taken entry hands on by its own weight. Where that only leads in a circle, the first free entry is drawn.
            for (var steps = 0; unit is null || taken.Contains(unit); steps++)
            {
                if (steps > weight || unit is null)
                {
                    unit = pool.First(other => !taken.Contains(other));
                    break;
                }
                place = (place + (uint)unit.Weight) % (uint)weight;
                unit = Find(pool, (int)place);
            }
            taken.Add(unit);
        }
        return [.. taken.Select(unit => new SRewardThemeCard(unit.Uid, 1))];
    }

    private static SThemeCollectPoolUnitConfig? Find(List<SThemeCollectPoolUnitConfig> pool, int weight)
    {
        foreach (var unit in pool)
        {
            weight -= unit.Weight;
            if (weight < 1)
                return unit;
        }
        return null;
    }
}
