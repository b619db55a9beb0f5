/*
 * Holds what the server sets for two paid offers, the pack against ads and the VIP pass: product,
 * rewards and, for the pass, its days. Setup fills them from a message and may be called again; a
 * null message leaves the earlier values. Prices and coins are worked out at each read, so they
 * follow the present Sku and Rewards.
 */
namespace tern.Game;

/// <summary>The pack that ends the ads.</summary>
public sealed class SNoAdEventConfig
{
    /// <summary>
    /// The level is read from the server's config when this object is made; Setup doesn't renew it.
    /// </summary>
    public List<SCondition> Conditions { get; } = [new SConditionLv(SServerConfig.Inst.NoAdEventLvRequired)];
    public string Sku { get; private set; } = "";
    public List<SReward> Rewards { get; private set; } = [];

    public int Coins => SReward.CoinsIn(Rewards);
    public string PriceString => SPurchaseConfig.PriceOf(Sku);

    public void Setup(PbNoAdEventConfig? aPbData)
    {
        if (aPbData is not null)
            (Sku, Rewards) = (aPbData.Sku, SReward.Parse(aPbData.Rewards));
    }
}

public sealed class SVipPassDayConfig : IConfigRecord<PbVipPassDayConfig>
{
    public List<SReward> Rewards { get; private set; } = [];

    public void Setup(PbVipPassDayConfig aPbData) => Rewards = SReward.Parse(aPbData.Rewards);
}

/// <summary>The VIP pass: rewards at once, and more on each of its days.</summary>
public sealed class SVipPassEventConfig
{
    public List<SCondition> Conditions { get; } = [new SConditionLv(SServerConfig.Inst.VipPassEventLvRequired)];
    public string Sku { get; private set; } = "";
    public List<SReward> Rewards { get; private set; } = [];
    public List<SVipPassDayConfig> Days { get; } = [];

    public int DayCount => Days.Count;
    public int Coins => SReward.CoinsIn(Rewards);
    public string PriceString => SPurchaseConfig.PriceOf(Sku);

    public void Setup(PbVipPassEventConfig? aPbData)
    {
        if (aPbData is null)
            return;
        (Sku, Rewards) = (aPbData.Sku, SReward.Parse(aPbData.Rewards));
        SRecords.Refill(Days, aPbData.Days);
    }

    /// <summary>
    /// The index starts at 0: with 7 days, 6 gives the last day's rewards, while 7 or -1 gives
    /// null.
    /// </summary>
    public List<SReward>? GetDayRewards(int aDayIndex) => aDayIndex >= 0 && aDayIndex < DayCount ? Days[aDayIndex].Rewards : null;
}
