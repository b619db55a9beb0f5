using Google.Protobuf;

namespace tern.Game;

/// <summary>
/// The numbers and switches that a server tunes while the game is out. What stands here holds until a server or the
/// packaged "serverConfig.dat" says otherwise. Settings bear the names of the message's fields, which fill them.
/// </summary>
public sealed class SServerConfig : SSingleton<SServerConfig>, IHostContent
{
    public const string SaveName = "serverConfig.dat";

    private static readonly SSettingFields<SServerConfig> fields = new(PbServerConfig.Descriptor);

    public string Version { get; private set; } = "";

    /// <summary>Power for a match; 100 add time.</summary>
    public int GamePowerAddUnit { get; private set; } = 15;
    public int GamePowerSkillAddTime { get; private set; } = 10;

    // How much a player struggled with a level, and what follows for the next ones.
    public int LevelRetryScore { get; private set; } = 5;
    public int LevelInitItemScore { get; private set; } = 5;
    public int LevelItemScore { get; private set; } = 5;
    public int LevelReviveScore { get; private set; } = 5;

    /// <summary>Recent levels that count.</summary>
    public int LevelScoreAverage { get; private set; } = 3;
    public int LevelDifficultyUpScore { get; private set; } = 5;
    public int LevelDifficultyKeepScore { get; private set; } = 10;

    /// <summary>Losses that make a level one step easier.</summary>
    public int LevelDifficultyDownTimes { get; private set; } = 3;

    /// <summary>Seconds away that earn easier levels, and how many.</summary>
    public int LevelLessDifficultOfflineDuration { get; private set; } = 28800;
    public int LevelLessDifficultTimes { get; private set; } = 2;

    public int UnionCreateExpendCoins { get; private set; } = 200;
    public int UnionSetExpendCoins { get; private set; } = 200;
    public bool EnableLauncherLog { get; private set; } = true;
    public bool EnableLauncherFirebaseLog { get; private set; } = true;
    public int DefaultLevelCount { get; private set; } = 40;

    // Levels that open something; those with a condition list are read through it.
    public int AdBuffLvRequired { get; private set; } = 11;
    public int VipPassEventLvRequired { get; private set; } = 11;
    public int NoAdEventLvRequired { get; private set; } = 11;
    public int InterstitialAdLvRequired { get; private set; } = 11;
    public int DoubleSettleLvRequired { get; private set; } = 11;
    public int DailyAdLvRequired { get; private set; } = 3;
    public int DailyGameStartAdLvRequired { get; private set; } = 14;
    public int FreeCoinAdLvRequired { get; private set; } = 10;
    public int BackHomeLvRequired { get; private set; } = 11;
    public int DailyChallengeEventLvRequired { get; private set; } = 11;
    public int ThemeCollectLvRequired { get; private set; } = 11;
    public int HomeDecorationLvRequired { get; private set; } = 23;

    /// <summary>Seconds without a move until the board gives a hint.</summary>
    public int GameShowupTimer { get; private set; } = 5;

    // Ads for each day.
    public int SettleBuffDayTimes { get; private set; } = 10;
    public int DailyGameReviveAdTimes { get; private set; } = 10;
    public int DailyGameUnimpasseAdTimes { get; private set; } = 10;
    public int DailyGameUnlockBoxAdTimes { get; private set; } = 10;
    public int DailyGameStartAdTimes { get; private set; } = 10;

    /// <summary>Seconds between two showings of an offer.</summary>
    public int NoAdDisplayCd { get; private set; } = 14400;
    public int NewGiftDisplayCd { get; private set; } = 28800;

    /// <summary>1 for the newer win screen.</summary>
    public int SettleType { get; private set; } = 1;

    /// <summary>Coins for a win with one, two and three stars.</summary>
    public List<int> SettleCoins { get; private set; } = [10, 10, 10];

    // A server may tell these two, but no rule goes by them.
    public List<int> HardSettleCoins { get; private set; } = [10, 10, 10];
    public bool EnableLevelCardStyleFilter { get; private set; }

    public bool EnableWallCardStyleFilter { get; private set; }
    public bool EnableAutoMatch { get; private set; }
    public bool EnableCardStyleGroup { get; private set; }
    public bool EnableNoMoveInitVacant { get; private set; }
    public EBox3Style GlobalBox3Style { get; private set; }

    // The card album, and the packs that levels pay; an empty name pays none.
    public bool EnableThemeCollectSystem { get; private set; }
    public int HardLevelThemeCardPacakgeLv { get; private set; } = 10;
    public string HardLevelThemeCardPacakge { get; private set; } = "";

    /// <summary>Who wins their first cards is told of them.</summary>
    public bool EnableHardLevelThemeCardPacakgeGuide { get; private set; }
    public int NormalLevelThemeCardPacakgeLv { get; private set; } = 11;
    public string NormalLevelThemeCardPacakge { get; private set; } = "";
    public string ChallengeLevelThemeCardPacakge { get; private set; } = "";

    public bool EnableHomeDecorationSystem { get; private set; }
    public bool EnableInterstitialAdFillRewardAd { get; private set; }

    /// <summary>Thousandths of an ad's revenue that are reported.</summary>
    public int MaxAdrpPerThousand { get; private set; } = 1000;

    public SFeatureUnlockConditionConfig FeatureUnlockConditionConfig { get; } = new();
    public SGuideConditionConfig GuideConditionConfig { get; } = new();
    public List<SRecommendGuideConfig> RecommendGuides { get; } = SRecommendGuideConfig.Default();

    /// <summary>First things first.</summary>
    public IEnumerable<SRecommendGuideConfig> SortRecommendGuides => RecommendGuides.Order();

    // Whoever keeps one of these lists sees later levels too: the condition in it stays and changes its value.
    public List<SCondition> InterstitialAdConditions { get; } = [new SConditionLv(0)];
    public List<SCondition> DoubleSettleConditions { get; } = [new SConditionLv(0)];
    public List<SCondition> DailyAdConditions { get; } = [new SConditionLv(0)];
    public List<SCondition> FreeCoinAdConditions { get; } = [new SConditionLv(0)];
    public List<SCondition> BackHomeConditions { get; } = [new SConditionLv(0)];
    public List<SCondition> DailyChallengeEventConditions { get; } = [new SConditionLv(0)];
    public List<SCondition> ThemeCollectSystemConditions { get; } = [new SConditionLv(0)];
    public List<SCondition> HomeDecorationSystemConditions { get; } = [new SConditionLv(0)];
    public List<SCondition> DailyGameStartAdConditions { get; } = [new SConditionLv(0)];

    /// <summary>Coins for a won level by its stars; a shorter list pays its last entry.</summary>
    public int CoinsForStars(int aStars) => SettleCoins.Count == 0 ? 0 : SettleCoins[Math.Min(Math.Clamp(aStars - 1, 0, 2), SettleCoins.Count - 1)];

    protected override void onInit() => SetupConditions();

    /// <summary>Takes the settings that a server sent last, else the packaged ones, else the built-in.</summary>
    public async Task Load()
    {
        logger.Debug("Server Config Load Begin");
        var stored = SStoredMessage.Load(PbServerConfig.Parser, SaveName)
            ?? await SStoredMessage.LoadPackaged(PbServerConfig.Parser, SaveName, logger);
        if (stored is null)
        {
            logger.Debug("Server Config Not Exists, Use Default Value.");
            return;
        }
        Setup(stored);
        logger.DebugFormat("Server Config Load Success: {0}.", Version);
    }

    /// <summary>Applies and keeps pushed settings when their version text differs.</summary>
    public void Update(PbServerConfig? aPbData)
    {
        if (aPbData is null || aPbData.Version == Version)
            return;
        logger.Debug($"Update Server Config: {Version} -> {aPbData.Version}");
        Setup(aPbData);
        SStorage.Inst.TrySaveFile(SaveName, aPbData.ToByteArray());
    }

    /// <summary>Takes every setting of the message, also zero, false and empty ones.</summary>
    public void Setup(PbServerConfig? aPbData)
    {
        if (aPbData is null)
            return;
        fields.Copy(aPbData, this);
        if (MaxAdrpPerThousand < 1)
            MaxAdrpPerThousand = 1000;
        FeatureUnlockConditionConfig.Setup(aPbData.FeatureUnlockConditionConfig);
        GuideConditionConfig.Setup(aPbData.GuideConditionConfig);
        if (aPbData.RecommendGuides.Count > 0)
            SRecords.Refill(RecommendGuides, aPbData.RecommendGuides);
        SetupConditions();
    }

    /// <summary>Forgets what a server sent. The values in use stay until the game starts anew.</summary>
    public void Reset() => SStorage.Inst.DeleteFile(SaveName);

    private void SetupConditions()
    {
        InterstitialAdConditions[0].Value = InterstitialAdLvRequired;
        DoubleSettleConditions[0].Value = DoubleSettleLvRequired;
        DailyAdConditions[0].Value = DailyAdLvRequired;
        FreeCoinAdConditions[0].Value = FreeCoinAdLvRequired;
        BackHomeConditions[0].Value = BackHomeLvRequired;
        DailyChallengeEventConditions[0].Value = DailyChallengeEventLvRequired;
        ThemeCollectSystemConditions[0].Value = ThemeCollectLvRequired;
        HomeDecorationSystemConditions[0].Value = HomeDecorationLvRequired;
        DailyGameStartAdConditions[0].Value = DailyGameStartAdLvRequired;
    }
}
