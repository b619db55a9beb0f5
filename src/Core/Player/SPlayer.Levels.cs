namespace tern.Game;

// Progress, how hard levels should be, and the level that comes next.
public sealed partial class SPlayer
{
    private const string SharedGroup = "g0";

    /// <summary>Losses since the last won design level.</summary>
    public int LevelPlayTimes { get; private set; }

    /// <summary>The same, but also counted anew after each step down.</summary>
    public int LevelDifficultyPlayTimes { get; private set; }

    /// <summary>The difficulty of design levels that follow the player, 0 to 2.</summary>
    public int LevelAutoDifficulty { get; private set => field = Math.Clamp(value, 0, (int)ELevelDifficulty.VeryHard); }

    /// <summary>Struggle scores of the last won design levels, oldest first.</summary>
    public List<int> LevelRecentScores { get; private set; } = [];
    public int LevelRecentScore => LevelRecentScores.Count == 0 ? 0 : (int)(LevelRecentScores.Sum(static score => (long)score) / LevelRecentScores.Count);

    /// <summary>Design levels still to come that are dealt easier, after a long absence.</summary>
    public int LevelLessDifficultTimes { get; set; }

    /// <summary>When a level was last started, or won since then, by the server's clock.</summary>
    public long LatestLevelAt { get; private set; }

    private static int ScoreWindow => Math.Max(SServerConfig.Inst.LevelScoreAverage, 1);

    /// <summary>A design level was won with that struggle score.</summary>
    public void WinLevel(int aScore)
    {
        Lv++;
        WinLv++;
        LevelPlayTimes = LevelDifficultyPlayTimes = 0;
        LevelRecentScores.Add(aScore);
        LevelRecentScores.RemoveRange(0, Math.Max(LevelRecentScores.Count - ScoreWindow, 0));
    }

    public void LossLevel()
    {
        WinStreak = 0;
        LevelPlayTimes++;
        LevelDifficultyPlayTimes++;
    }

    /// <summary>The cycle goes on after the level that was played, which may lie past the one asked for.</summary>
    public void WinLoopLevel(int aLoopLv)
    {
        LoopLv = aLoopLv + 1;
        WinLv++;
    }

    public void LossLoopLevel() => WinStreak = 0;

    public void WinExtendLevel()
    {
        ExtendLv++;
        WinLv++;
    }

    public void LossExtendLevel() => WinStreak = 0;

    public void AddWinStreak(int aTimes) => WinStreak += aTimes;

    /// <summary>For testers.</summary>
    public void SetLv(int aLv)
    {
        Lv = aLv;
        WinLv = aLv - 1;
    }

    /// <summary>For testers.</summary>
    public void SetLoopLv(int aLoopLv) => LoopLv = aLoopLv;

    /// <summary>A level has begun, or may begin from now on.</summary>
    public void OnLevelPlayActive() => LatestLevelAt = STime.ServerNowAt();

    /// <summary>One step harder; needs a full window of scores, which then starts over.</summary>
    public bool UpLevelDifficulty() => LevelRecentScores.Count >= ScoreWindow && StepDifficulty(1);

    /// <summary>One step easier; after wins only with a full window of scores, after losses at once.</summary>
    public bool DownLevelDifficulty(bool aLoss)
    {
        if (aLoss)
            LevelDifficultyPlayTimes = 0;
        else if (LevelRecentScores.Count < ScoreWindow)
            return false;
        return StepDifficulty(-1);
    }

    /// <summary>Whether the player has come that far.</summary>
    public bool CheckConditions(List<SCondition> aConditions) => aConditions.TrueForAll(condition => condition.Type switch
    {
        EConditionType.Lv => ShowLv >= condition.Value,
        EConditionType.Star => Stars >= condition.Value,
        _ => true,
    });

    /// <summary>The group's next design level, else the next loop level, else the last level whose layout is there.</summary>
    public SPlayLevel GetNextLevel()
    {
        var group = SGameConfig.Inst.GroupPackage.FindGroup(Group);
        var level = DesignLevel(group)
            ?? LoopLevel(group)
            ?? LastLevel(group)
            ?? throw new InvalidDataException("The layouts of all levels are missing.");
        level.IsWinStreakUnlocked = CheckConditions(SGameConfig.Inst.WinStreakUnlockConditions);
        if (Lv > 1 && SPlayerFeatures.CollectedCard is { Length: > 0 } card)
            level.EventCard = SGameConfig.Inst.FindCard(card);
        return level;
    }

    /// <summary>The player as a level takes them along; a new message each time.</summary>
    public PbLevelPlayer LevelPlayer
    {
        get
        {
            var snapshot = new PbLevelPlayer();
            snapshotFields.Write(this, snapshot);
            var now = STime.NowAt();
            foreach (var (key, endAt) in Buffs)
                snapshot.Buffs[(int)SBuffDictionary.Uid2Id(key)] = Math.Max(endAt - now, 0);
            foreach (var (key, count) in Items)
                snapshot.Items[(int)SItemDictionary.Uid2Id(key)] = count;
            SPlayerFeatures.Tell(snapshot.Events);
            return snapshot;
        }
    }

    private static readonly SSettingFields<SPlayer> snapshotFields = new(PbLevelPlayer.Descriptor);

    private static SLoopLevelPackage SharedLoop => SGameConfig.Inst.LoopLevelPackage;

    private bool StepDifficulty(int step)
    {
        if (LevelAutoDifficulty + step is < 0 or > (int)ELevelDifficulty.VeryHard)
            return false;
        LevelAutoDifficulty += step;
        LevelRecentScores.Clear();
        return true;
    }

    private SPlayLevel? DesignLevel(SGroupConfig? group)
    {
        if (group?.FindLevel(Lv) is not { } config)
            return null;
        if (!config.IsPlayable())
        {
            logger.ErrorFormat("Group {0} Level {1} not exist(may be some level number not exist)", group.uid, config.id);
            return null;
        }
        var level = SPlayLevel.Create(config);
        level.Tutorial = config.id == 1;
        return level;
    }

    private SPlayLevel? LoopLevel(SGroupConfig? group)
    {
        var (package, name) = group?.LoopLevelPackage is { } own ? (own, group.uid) : (SharedLoop, SharedGroup);
        return package.FindLevel(LoopLv) is { } config ? SPlayLevel.Create(config, name) : null;
    }

    private static SPlayLevel? LastLevel(SGroupConfig? group) =>
        group?.levels.FindLast(config => config.IsPlayable()) is { } config ? SPlayLevel.Create(config) : null;

    private void OnTriggerLevelLessDifficult()
    {
        LevelLessDifficultTimes = SServerConfig.Inst.LevelLessDifficultTimes;
        logger.DebugFormat("OnTriggerLevelLessDifficult: {0}", LevelLessDifficultTimes);
        Save();
    }
}
