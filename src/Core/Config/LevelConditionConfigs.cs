/*
 * Holds the player levels that open features, guides and items, with built-in defaults that a
 * server message can override one by one. Setup passes the message through a shared field copier,
 * whose filter lets only positive numbers in. Level turns one of the feature levels into a
 * condition list, reading the configuration of SServerConfig at the moment of the call, so that
 * event configurations need not store a level of their own.
 */
namespace tern.Game;

/// <summary>The player's level at which each feature opens.</summary>
public sealed class SFeatureUnlockConditionConfig
{
    /// <summary>
    /// Static, so the field table is built once from the message descriptor and serves each
    /// instance.
    /// </summary>
    private static readonly SSettingFields<SFeatureUnlockConditionConfig> fields = new(PbFeatureUnlockConditionConfig.Descriptor);

    public int PassEventLvRequired { get; private set; } = 28;
    public int LevelRaceEventLvRequired { get; private set; } = 22;
    public int LevelTimeEventLvRequired { get; private set; } = 22;
    public int WinStreakRankingEventLvRequired { get; private set; } = 25;
    public int StarRankingEventLvRequired { get; private set; } = 25;
    public int SignInEventLvRequired { get; private set; } = 19;
    public int ItemCollectEventLvRequired { get; private set; } = 15;
    public int PassMissionEventLvRequired { get; private set; } = 1;
    public int StarTreasureChestEventLvRequired { get; private set; } = 1;
    public int WinStreakLvRequired { get; private set; } = 17;
    public int UnionLvRequired { get; private set; } = 21;

    /// <summary>Takes levels above 0 and keeps the others.</summary>
    public void Setup(PbFeatureUnlockConditionConfig? aPbData)
    {
        // Without a message nothing changes. A level sent as 0 is skipped: WinStreakLvRequired
        // stays 17 on 0 and becomes 20 on 20. What stays is the current value, which may come from
        // an earlier Setup and not from the default.
        if (aPbData is not null)
            fields.Copy(aPbData, this, value => value is > 0);
    }

    /// <summary>The condition of one feature as it stands now.</summary>
    internal static List<SCondition> Level(Func<SFeatureUnlockConditionConfig, int> required) =>
        [new SConditionLv(required(SServerConfig.Inst.FeatureUnlockConditionConfig))];
}

/// <summary>The levels at which guides show and items open.</summary>
public sealed class SGuideConditionConfig
{
    private static readonly SSettingFields<SGuideConditionConfig> fields = new(PbGuideConditionConfig.Descriptor);

    public int FirstOpenLv { get; private set; } = 1;
    public int SecondOpenLv { get; private set; } = 2;
    public int CardRemoveOpenLv { get; private set; } = 3;
    public int CardChangeOpenLv { get; private set; } = 5;
    public int TimeLockOpenLv { get; private set; } = 7;
    public int CardShuffleOpenLv { get; private set; } = 9;
    public int InitCardChangeOpenLv { get; private set; } = 11;
    public int InitTimeAddOpenLv { get; private set; } = 13;
    public int HardOpenLv { get; private set; } = 10;

    /// <summary>From here on the game asks how it is liked.</summary>
    public int Evaluation { get; private set; } = 20;
    public int ItemCollectOpenLv { get; private set; } = 17;
    /// <summary>
    /// Starts at 19 like SignInEventLvRequired, but neither is derived from the other, so a server
    /// message that moves one leaves the other in place.
    /// </summary>
    public int SigninOpenLv { get; private set; } = 19;
    public int RacingOpenLv { get; private set; } = 22;
    public int LevelTimeOpenLv { get; private set; } = 22;
    public int StarRankingOpenLv { get; private set; } = 25;
    public int WinStarRankingOpenLv { get; private set; } = 25;
    public int PassEventOpenLv { get; private set; } = 28;
    public int ThemeCollectOpenLv { get; private set; } = 11;

    /// <summary>Takes levels above 0 and keeps the others.</summary>
    public void Setup(PbGuideConditionConfig? aPbData)
    {
        // The filter also drops negative levels, so a level set here stays at 1 or more.
        if (aPbData is not null)
            fields.Copy(aPbData, this, value => value is > 0);
    }
}
