namespace tern.Game;

public enum EPlayLevelType
{
    Design = 0,
    Extend = 1,
    Challenge = 2,
    Loop = 3,
    Dev = 4,
}

/// <summary>The two win screens.</summary>
public enum ELevelSettleType
{
    V0 = 0,
    V1 = 1,
}

/// <summary>
/// The level that the player is about to play: which one, how hard, with which boosters, and who the player was when it
/// opened. Await <see cref="Init"/> once and <see cref="OnOpen"/> before each play.
/// </summary>
public abstract class SPlayLevel
{
    private static readonly SPerHost<List<EEventId>> events = new(static _ => []);

    protected SPlayLevel(EPlayLevelType aType) => Type = aType;

    public EPlayLevelType Type { get; }

    /// <summary>The number within its kind.</summary>
    public int Id { get; protected init; }
    public string Uid { get; protected init; } = "";

    /// <summary>The number that the player sees.</summary>
    public int ShowId { get; protected init; }
    public string ShowUid { get; protected init; } = "";

    /// <summary>The player group whose list it comes from; empty for levels of no list.</summary>
    public string Group { get; protected init; } = "";

    public SGroupLevelConfig? GroupLevelConfig { get; protected init; }
    public SPlayerExtendLevel? PlayerExtendLevel { get; protected init; }
    public SChallengeLevelConfig? ChallengeLevelConfig { get; protected init; }
    public SLoopLevelConfig? LoopLevelConfig { get; protected init; }

    public int DefaultDifficulty { get; protected init; }

    /// <summary>What is played, an <see cref="ELevelDifficulty"/> but never Auto.</summary>
    public int Difficulty { get; protected set; }
    public string LevelNumber { get; protected set; } = "";
    public SLevelConfig? LevelConfig { get; protected set; }

    /// <summary>Seconds; below 1 the play has its own default.</summary>
    public int Duration { get; private set; }

    /// <summary>Of whoever made the level, such as the day of a challenge.</summary>
    public object? Userdata { get; set; }
    public bool Tutorial { get; set; }

    /// <summary>The cards are dealt so that this play can be solved.</summary>
    public bool LessDifficult { get; protected set; }

    /// <summary>The card of the treasure hunt that lies among the goods.</summary>
    public SCardConfig? EventCard { get; set; }
    public bool IsWinStreakUnlocked { get; set; }
    public bool AdSettleClicked { get; set; }
    public ELevelSettleType SettleType { get; private set; }

    /// <summary>Boosters from the player's stock.</summary>
    public SDictionary<EItemId, int> InitItems { get; } = new();

    /// <summary>Boosters earned with an ad.</summary>
    public SDictionary<EItemId, int> InitAdItems { get; } = new();

    // The player as the level opened.
    public PbLevelPlayer LevelPlayer { get; private set; } = new();
    public List<int> LevelRecentScores { get; private set; } = [];
    public int LevelRecentScore { get; private set; }
    public int LevelAutoDifficulty { get; private set; }

    /// <summary>The identity of the current play.</summary>
    public string GUID { get; private set; } = "";

    public bool IsDesign => Type == EPlayLevelType.Design;
    public bool IsExtend => Type == EPlayLevelType.Extend;
    public bool IsChallenge => Type == EPlayLevelType.Challenge;
    public bool IsLoop => Type == EPlayLevelType.Loop;

    /// <summary>A layout is tried out: nothing comes of it.</summary>
    public bool IsDev => Type == EPlayLevelType.Dev;

    /// <summary>Every fifth level from the tenth on is shown as hard.</summary>
    public int ShowDifficulty => IsShownHard(ShowId) ? 1 : 0;

    public int WinStreak => LevelPlayer.WinStreak;

    /// <summary>The card pack that a win brings while <see cref="EnableLevelThemeCollectPackage"/>.</summary>
    public string LevelThemeCollectPackage => CardPackOf(Type, ShowId);

    public bool EnableLevelThemeCollectPackage => LevelThemeCollectPackage.Length > 0;

    /// <summary>How many times a win pays.</summary>
    public int SettleMultiple => Math.Max((IsBuffEnable(EBuffId.SettleX2) ? 2 : 0) + (IsBuffEnable(EBuffId.AdSettleX2) ? 2 : 0), 1);

    public bool CanDoubleSettle => !IsBuffEnable(EBuffId.AdSettleX2) && SPlayer.Inst.CheckConditions(SServerConfig.Inst.DoubleSettleConditions);

    /// <summary>Describes this play to the server.</summary>
    public PbLevelCode LevelCode => new()
    {
        Guid = GUID,
        Group = Group,
        Id = Id,
        Uid = Uid,
        ShowLv = ShowId,
        Number = LevelNumber,
        Type = (int)Type,
        Difficulty = Difficulty,
        ShowDifficulty = ShowDifficulty,
        Duration = Duration,
        EventIds = { GetEventIds().Select(id => (int)id) },
        SettleMultiple = SettleMultiple,
        Player = LevelPlayer,
        LevelRecentScores = { LevelRecentScores },
        LevelRecentScore = LevelRecentScore,
        LevelAutoDifficulty = LevelAutoDifficulty,
        Version = LevelConfig?.version.PbData,
        Source = (int)(LevelConfig?.source ?? default),
        PackageVersion = SDefaultLevelVersionPackage.Inst.Version.PbData,
        SettleType = (int)SettleType,
        LessDifficult = LessDifficult,
    };

    /// <summary>The card pack that a win of such a level brings; none while there is no album or the player is not that far.</summary>
    public static string CardPackOf(EPlayLevelType aType, int aShowId)
    {
        var settings = SServerConfig.Inst;
        if (!settings.EnableThemeCollectSystem) return "";
        return aType switch
        {
            EPlayLevelType.Challenge => settings.ChallengeLevelThemeCardPacakge,
            EPlayLevelType.Design or EPlayLevelType.Loop => IsShownHard(aShowId)
                ? From(settings.HardLevelThemeCardPacakgeLv, settings.HardLevelThemeCardPacakge)
                : From(settings.NormalLevelThemeCardPacakgeLv, settings.NormalLevelThemeCardPacakge),
            _ => "",
        };

        string From(int first, string pack) => aShowId >= first ? pack : "";
    }

    public static SDesignLevel Create(SGroupLevelConfig aConfig) => new(aConfig);
    public static SExtendLevel Create(SPlayerExtendLevel aPlayerExtendLevel) => new(aPlayerExtendLevel);
    public static SChallengeLevel Create(SChallengeLevelConfig aConfig) => new(aConfig);
    public static SLoopLevel Create(SLoopLevelConfig aLoopLevelConfig, string aGroup) => new(aLoopLevelConfig, aGroup);

    /// <summary>A play of just this layout, for tests, tools and simulations.</summary>
    public static SDevLevel Create(SLevelConfig aConfig) => new(aConfig);

    // Events that the next plays count for, until a win has been reported.
    public static List<EEventId> GetEventIds() => events.Current;
    public static bool IsEventEnable(EEventId aEventId) => GetEventIds().Contains(aEventId);
    public static void ClearEvents() => GetEventIds().Clear();

    public static void EnableEvent(EEventId aEventId)
    {
        if (!IsEventEnable(aEventId))
            GetEventIds().Add(aEventId);
    }

    public Task Init() => OnInit();

    /// <summary>Opens the level for one play; fails when its layout is not there.</summary>
    public async Task OnOpen(string aGuid)
    {
        var player = SPlayer.Inst;
        GUID = aGuid;
        LevelPlayer = player.LevelPlayer;
        LevelRecentScores = [.. player.LevelRecentScores];
        LevelRecentScore = player.LevelRecentScore;
        LevelAutoDifficulty = player.LevelAutoDifficulty;
        LessDifficult = false;
        AdSettleClicked = false;
        await _OnOpen();
        Duration = (LevelConfig ?? throw new InvalidDataException($"The level \"{LevelNumber}\" has no usable layout.")).duration;
        SettleType = SServerConfig.Inst.SettleType == 1 ? ELevelSettleType.V1 : ELevelSettleType.V0;
    }

    /// <summary>The play has ended. No kind keeps anything of it: what follows is settled by the flow.</summary>
    public virtual void OnComplete(EPlayStatus aStatus)
    {
    }

    public void AddInitItem(EItemId aItemId, int aAmount) => InitItems[aItemId] += aAmount;
    public void AddInitAdItem(EItemId aItemId, int aAmount) => InitAdItems[aItemId] += aAmount;

    /// <summary>Whether the buff was on when the level opened.</summary>
    public bool IsBuffEnable(EBuffId aBuffId) => LevelPlayer.Buffs.TryGetValue((int)aBuffId, out var seconds) && seconds > 0;

    public bool IsItemLimitless(EItemId aItemId) => LimitlessBuffOf(aItemId) is { } buff && IsBuffEnable(buff);

    /// <summary>The buff that gives a booster for nothing.</summary>
    public static EBuffId? LimitlessBuffOf(EItemId aItemId) => aItemId switch
    {
        EItemId.InitTimeAdd => EBuffId.InitTimeAddLimitless,
        EItemId.InitCardRemove => EBuffId.InitCardRemoveLimitless,
        EItemId.InitCardChange => EBuffId.InitCardChangeLimitless,
        _ => null,
    };

    internal static bool IsShownHard(int aShowId) => aShowId >= 10 && aShowId % 5 == 0;

    protected virtual Task OnInit() => Task.CompletedTask;

    protected virtual Task _OnOpen() => STask.DelayFrame(1);

    protected async Task LoadLevel() => LevelConfig = await SGameConfig.Inst.FindLevel(LevelNumber);
}
