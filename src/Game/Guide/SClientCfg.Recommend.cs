namespace tern.Game;

// What the hall recommends, one thing at a visit, and which features it has already celebrated.
public sealed partial class SClientCfg
{
    private const string RatingKey = "EvaluatioLv";
    private const string RatingTimeKey = "EvaluatioTime";
    private const int RatingPause = 10;

    private readonly HashSet<EGuideType> unlocked = [];
    private readonly List<EGuideType> recommendList = [];
    private int saveEvaluationLv;
    private long saveEvaluationTime;

    /// <summary>The level at which the player put the rating off.</summary>
    public long GetEvaluationLv() => saveEvaluationLv;

    public void SaveEvaluationLv(int aLv)
    {
        saveEvaluationLv = aLv;
        Settings.SetInt(RatingKey, aLv);
        Settings.Save();
    }

    /// <summary>When the player was last asked for a rating.</summary>
    public long GetEvaluationTime() => saveEvaluationTime;

    public void SaveEvaluationTime()
    {
        saveEvaluationTime = STime.NowAt();
        Settings.SetLong(RatingTimeKey, saveEvaluationTime);
        Settings.Save();
    }

    /// <summary>Everything that could be recommended at that level, first things first.</summary>
    public IReadOnlyList<EGuideType> InitRecommendList(int aPlayerLv)
    {
        recommendList.Clear();
        foreach (var guide in SServerConfig.Inst.SortRecommendGuides)
            if (SHallFeatures.Find(guide.Key) is { IsMeet: true } row && (!WaitsForLevel(row.Guide) || aPlayerLv >= OpenLv(row.Guide))) recommendList.Add(row.Guide);
        if (SPlayer.Inst.Evaluate == 0 && aPlayerLv >= Evaluation && aPlayerLv >= (long)saveEvaluationLv + RatingPause) recommendList.Add(EGuideType.Evaluation);
        if (SHallFeatures.Find(EGuideType.NewGift) is { IsActive: true } && !IsNewGiftQuiet) recommendList.Add(EGuideType.NewGift);
        return recommendList;
    }

    /// <summary>Whether it is this guide's turn.</summary>
    public bool GetIsShowRecommendEvent(EGuideType aGuidType) => recommendList.Find(kind => !IsGuided(kind)) == aGuidType && aGuidType != EGuideType.Normal;

    // Longer than the pause only a clock that was ahead would make it.
    private static bool IsNewGiftQuiet => NextNewGiftAt - STime.NowAt() is >= 0 and var left && left <= SServerConfig.Inst.NewGiftDisplayCd;

    /// <summary>The beginner's bundle was offered and keeps quiet for a while.</summary>
    public void PauseNewGift() => NextNewGiftAt = STime.NowAt() + SServerConfig.Inst.NewGiftDisplayCd;

    /// <summary>Whether the hall has celebrated that the feature is open, or need not.</summary>
    public bool GetIsShowLockEffect(EGuideType aType) => unlocked.Contains(aType);

    public void SetIsShowLockEffect(EGuideType aType) => unlocked.Add(aType);

    /// <summary>What the player had reached before the start was celebrated then, also an event that opens later.</summary>
    public void InitEventLockEffect()
    {
        unlocked.Clear();
        foreach (var row in SHallFeatures.All)
            if (OpenLv(row.Guide) is { } level ? SPlayer.Inst.ShowLv >= level : row.IsUnlocked) unlocked.Add(row.Guide);
    }

    /// <summary>The tower has no other guide than its hand in the hall.</summary>
    public bool IsShowLevelTimeGuide() => false;

    /// <summary>Celebrates every feature once more.</summary>
    public void ForgetUnlocks() => unlocked.Clear();

    private static long NextNewGiftAt
    {
        get => SDefine.CachePreferences.GetInt(NewGiftKey);
        set
        {
            SDefine.CachePreferences.SetInt(NewGiftKey, (int)value);
            SDefine.CachePreferences.Save();
        }
    }

    private static string NewGiftKey => $"{SPlayer.Inst.AccountId}_NewSave";

    /// <summary>The level at which the hall celebrates a feature; none where that goes by the feature's own conditions.</summary>
    private int? OpenLv(EGuideType kind) => kind switch
    {
        EGuideType.ItemCollect => ItemCollectOpenLv,
        EGuideType.SignIn => SigninOpenLv,
        EGuideType.Racing => RacingOpenLv,
        EGuideType.LevelTime => LevelTimeOpenLv,
        EGuideType.StarRanking => StarRankingOpenLv,
        EGuideType.WinStreak => WinStarRankingOpenLv,
        EGuideType.PassEvent => PassEventOpenLv,
        EGuideType.ThemeShow => ThemeCollectOpenLv,
        _ => null,
    };

    /// <summary>Two features are recommended from that level on only, also when they have opened before.</summary>
    private static bool WaitsForLevel(EGuideType kind) => kind is EGuideType.ItemCollect or EGuideType.SignIn;

    private void InitRecommendations()
    {
        saveEvaluationTime = Settings.GetLong(RatingTimeKey);
        saveEvaluationLv = Settings.GetInt(RatingKey);
        InitEventLockEffect();
    }
}
