namespace tern.Game;

/// <summary>A step of the shop pass.</summary>
public sealed class SPassLvConfig
{
    /// <summary>Counted from 1.</summary>
    public int Lv { get; private set; }

    /// <summary>Score that reaches this step, counted from the start.</summary>
    public int Quantity { get; private set; }
    public List<SReward> Rewards { get; private set; } = [];
    public List<SReward> PremiumRewards { get; private set; } = [];

    public string RewardIcon => "icon_chest_level1";
    public string PremiumRewardIcon => $"icon_chest_level{Math.Min(Lv / 5, 5) + 2}";

    public void Setup(PbPassLvConfig aPbData, int aLv)
    {
        (Lv, Quantity) = (aLv, aPbData.Quantity);
        (Rewards, PremiumRewards) = (SReward.Parse(aPbData.Rewards), SReward.Parse(aPbData.PremiumRewards));
    }
}

/// <summary>The shop pass with its free and its premium track.</summary>
public sealed class SPassEventConfig
{
    /// <summary>As it was told last.</summary>
    public PbPassEventConfig PbData { get; private set; } = new();

    /// <summary>Seconds.</summary>
    public int Duration { get; private set; }

    /// <summary>Score beyond the last step that pays <see cref="CoinAmount"/> coins.</summary>
    public int CoinRounds { get; private set; }
    public int CoinAmount { get; private set; }
    public List<SPassLvConfig> Lvs { get; } = [];
    public string PremiumSku { get; private set; } = "";
    public List<SCondition> Conditions => SFeatureUnlockConditionConfig.Level(unlock => unlock.PassEventLvRequired);

    public void Setup(PbPassEventConfig? aPbData)
    {
        if (aPbData is null)
            return;
        PbData = aPbData;
        (Duration, CoinRounds, CoinAmount, PremiumSku) = (aPbData.Duration, aPbData.CoinRounds, aPbData.CoinAmount, aPbData.PremiumSku);
        Lvs.Clear();
        foreach (var pb in aPbData.Lvs)
        {
            var lv = new SPassLvConfig();
            lv.Setup(pb, Lvs.Count + 1);
            Lvs.Add(lv);
        }
    }
}
