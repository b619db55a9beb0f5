namespace tern.Game;

/// <summary>A level of the main road. Its difficulty follows the player and is chosen at each opening.</summary>
public sealed class SDesignLevel : SPlayLevel
{
    private const int FirstEasedLevel = 11;
    private readonly SGroupLevelConfig config;

    internal SDesignLevel(SGroupLevelConfig aConfig) : base(EPlayLevelType.Design)
    {
        GroupLevelConfig = config = aConfig;
        Group = aConfig.group;
        Id = aConfig.id;
        Uid = aConfig.uid;
        ShowId = SPlayer.Inst.ShowLv;
        ShowUid = $"lv{ShowId}";
        DefaultDifficulty = aConfig.defDiffc;
    }

    protected override async Task _OnOpen()
    {
        var player = SPlayer.Inst;
        var wanted = config.defDiffc == (int)ELevelDifficulty.Auto
            ? player.LevelAutoDifficulty
            : config.defDiffc - player.LevelPlayTimes / Math.Max(SServerConfig.Inst.LevelDifficultyDownTimes, 1);
        await LoadNearest(Math.Clamp(wanted, 0, 2));
        if (Id < FirstEasedLevel || player.LevelLessDifficultTimes <= 0)
            return;
        LessDifficult = true;
        player.LevelLessDifficultTimes--;
    }

    /// <summary>A layout that is missing gives way to the nearest one of the level, the easier one first.</summary>
    private async Task LoadNearest(int wanted)
    {
        LevelConfig = null;
        Difficulty = wanted;
        foreach (var difficulty in Enumerable.Range(0, config.diffcs.Count).OrderBy(difficulty => Math.Abs(difficulty - wanted)))
        {
            LevelNumber = config.diffcs[difficulty];
            await LoadLevel();
            if (LevelConfig is null)
                continue;
            Difficulty = difficulty;
            return;
        }
    }
}

/// <summary>An extra level out of the player's pool.</summary>
public sealed class SExtendLevel : SPlayLevel
{
    internal SExtendLevel(SPlayerExtendLevel aLevel) : base(EPlayLevelType.Extend)
    {
        PlayerExtendLevel = aLevel;
        Id = SPlayer.Inst.ExtendLv;
        Uid = $"lve{Id}";
        ShowId = SPlayer.Inst.ShowLv;
        ShowUid = $"lve{ShowId}";
        DefaultDifficulty = Difficulty = aLevel.Difficulty;
        LevelNumber = aLevel.LevelNumber;
    }

    protected override Task OnInit() => LoadLevel();
    protected override Task _OnOpen() => Task.CompletedTask;
}

/// <summary>The level of one day of the daily challenge.</summary>
public sealed class SChallengeLevel : SPlayLevel
{
    internal SChallengeLevel(SChallengeLevelConfig aConfig) : base(EPlayLevelType.Challenge)
    {
        ChallengeLevelConfig = aConfig;
        Id = ShowId = aConfig.id;
        Uid = ShowUid = $"lvc{Id}";
        LevelNumber = aConfig.levelNumber;
    }

    protected override Task OnInit() => LoadLevel();
}

/// <summary>A level of the cycle that follows the main road.</summary>
public sealed class SLoopLevel : SPlayLevel
{
    internal SLoopLevel(SLoopLevelConfig aConfig, string aGroup) : base(EPlayLevelType.Loop)
    {
        LoopLevelConfig = aConfig;
        Group = aGroup;
        Id = aConfig.id;
        Uid = $"lve{Id}";
        ShowId = SPlayer.Inst.ShowLv;
        ShowUid = $"lve{ShowId}";
        DefaultDifficulty = Difficulty = (int)aConfig.difficulty;
        LevelNumber = aConfig.number;
    }

    protected override Task OnInit() => LoadLevel();
    protected override Task _OnOpen() => Task.CompletedTask;
}

/// <summary>Just a layout, in no list and of no account.</summary>
public sealed class SDevLevel : SPlayLevel
{
    private const int Number = 99;

    internal SDevLevel(SLevelConfig aConfig) : base(EPlayLevelType.Dev)
    {
        LevelConfig = aConfig;
        Id = ShowId = Number;
        Uid = "lvd0";
        ShowUid = $"lvd{ShowId}";
        LevelNumber = aConfig.number;
    }
}
