namespace tern.Game;

/// <summary>Which guides the player has seen on this server, and the levels at which they are due.</summary>
public sealed partial class SClientCfg : SSingleton<SClientCfg>
{
    private static readonly EGuideType[] remembered = [.. Enumerable.Range(1, 29).Append(31).Select(static kind => (EGuideType)kind)];

    /// <summary>Whether a guide is done; one that is not there is not.</summary>
    public SDictionary<EGuideType, bool> GuideState { get; } = new();

    /// <summary>The language that the player has picked, until it is confirmed.</summary>
    public string selectLanguageKey { get; set; } = "";

    /// <summary>The object of the scene that hands out rewards, where there is one.</summary>
    public SGainRewardManagerWindow? gainRewardManager { get; set; }

    /// <summary>The level that was played last belongs to the daily challenge.</summary>
    public bool isPlaySeasonDaily { get; set; }

    /// <summary>The calendar was opened by the end of a level: what the hall recommends waits until it closes.</summary>
    public bool isSeasonDailyChallengeBack { get; set; }

    public int FirstOpenLv => Levels.FirstOpenLv;
    public int SecondOpenLv => Levels.SecondOpenLv;
    public int CardRemoveOpenLv => Levels.CardRemoveOpenLv;
    public int CardChangeOpenLv => Levels.CardChangeOpenLv;
    public int TimeLockOpenLv => Levels.TimeLockOpenLv;
    public int CardShuffleOpenLv => Levels.CardShuffleOpenLv;
    public int InitCardChangeOpenLv => Levels.InitCardChangeOpenLv;
    public int InitTimeAddOpenLv => Levels.InitTimeAddOpenLv;
    public int HardOpenLv => Levels.HardOpenLv;
    public int Evaluation => Levels.Evaluation;
    public int ItemCollectOpenLv => Levels.ItemCollectOpenLv;
    public int SigninOpenLv => Levels.SigninOpenLv;
    public int RacingOpenLv => Levels.RacingOpenLv;
    public int LevelTimeOpenLv => Levels.LevelTimeOpenLv;
    public int StarRankingOpenLv => Levels.StarRankingOpenLv;
    public int WinStarRankingOpenLv => Levels.WinStarRankingOpenLv;
    public int PassEventOpenLv => Levels.PassEventOpenLv;
    public int ThemeCollectOpenLv => Levels.ThemeCollectOpenLv;

    private static SGuideConditionConfig Levels => SServerConfig.Inst.GuideConditionConfig;

    private static Preferences Settings => SDefine.GuideSettingPreferences;

    /// <summary>Reads the record, once at the start.</summary>
    public void InitCig()
    {
        GuideState.Clear();
        foreach (var kind in remembered) GuideState[kind] = Settings.GetInt(Key(kind)) == 1;
        InitRecommendations();
    }

    public bool IsGuided(EGuideType aGuideType) => GuideState[aGuideType];

    /// <summary>The guide is done, from now on and after a restart.</summary>
    public void SaveData(EGuideType aGuideType)
    {
        GuideState[aGuideType] = true;
        Settings.SetInt(Key(aGuideType), 1);
        Settings.Save();
    }

    /// <summary>A new player begins on this device: the next start knows of no guide. This run still does.</summary>
    public void DeleteGuideData() => Settings.Delete();

    private static string Key(EGuideType kind) => $"guide_{(int)kind}";
}
