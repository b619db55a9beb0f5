namespace tern.Game;

/// <summary>The streak cup: each win in a row counts more than the last.</summary>
public sealed class SWinStreakRankingEvent : SCupEvent<SWinStreakRankingEvent, SWinStreakRankingEventInstance, PbWinStreakRankingEvent, PbWinStreakRankingEventInstance>, IStreakCup
{
    public SWinStreakRankingEventConfig Config { get; } = SGameConfig.Inst.WinStreakRankingEventConfig;
    public override EEventId EventId => EEventId.OnlineWinStreakRanking;
    public override List<SCondition> Conditions => Config.Conditions;
    public override IReadOnlyList<SCupPrize> Prizes => Config.Rankings;
    public int WinStreak => Instance?.WinStreak ?? 0;
    public IReadOnlyList<int> Multiples => Instance?.Config.Multiples ?? Config.Multiples;

    /// <summary>What the next win in the row counts.</summary>
    internal int NextMultiple => SWinStreakRankingEventInstance.GetMultiple(Multiples, WinStreak + 1);

    protected override long Round => Config.Duration + Config.Interval;
    protected override string CommandPath => "/api/tern/winStreakRankingEvent/";

    public override void Score(SLevelWin aWin, SLevelLog aLog)
    {
        aLog.WinStreakRankingEventScore = Counts ? aWin.Multiple : 0;
        if (Counts) aLog.WinStreakRankingEventMultiple = NextMultiple;
    }

    public override int Win(PbLevelCode aLevel, PbLevelLog aLog)
    {
        if (aLog.WinStreakRankingEventScore < 1 || GroupOf(aLevel) is not { } group) return 0;
        var score = aLog.WinStreakRankingEventScore * aLog.WinStreakRankingEventMultiple;
        group.AddWinStreak();
        group.AddScore(score);
        return score;
    }

    public override void ScoreAgain(SLevelLog aLog)
    {
        if (!Counts) aLog.WinStreakRankingEventScore = 0;
    }

    public override void Loss() => Instance?.ResetWinStreak();

    public override Task Load() => Task.WhenAll(SCommandService.Inst.LoadWinStreakRankingEvent(), SCommandService.Inst.LoadWinStreakRankingInstance());

    public override void Setup(PbGameData aPbData)
    {
        SetupEvent(aPbData.WinStreakRankingEvent);
        SetupInstance(aPbData.WinStreakRankingEventInstance);
    }

    protected override bool Settle(uint aSalt) => SCommandService.Inst.CmdWinStreakRankingEventSettle(aSalt);

    protected override void SetupConfig(PbWinStreakRankingEvent aPbData) => Config.Setup(aPbData.Config);

    protected override void CopyConfig(SWinStreakRankingEventInstance aInstance) => aInstance.Config.Setup(Config.PbData);
}

/// <summary>A player in a streak cup.</summary>
public sealed class SWinStreakRankingMember(PbWinStreakRankingMember aPbData) : SCupMember(aPbData.Member, aPbData.Player);

/// <summary>The player's group in a streak cup.</summary>
public sealed class SWinStreakRankingEventInstance : SCupInstance, IEventInstance<PbWinStreakRankingEventInstance>
{
    /// <summary>Levels won in a row since the cup began for the player.</summary>
    public int WinStreak { get; private set; }
    public SWinStreakRankingEventConfig Config { get; } = new();
    public override IReadOnlyList<SCupPrize> Prizes => Config.Rankings;

    public PbWinStreakRankingEventInstance PbData
    {
        get
        {
            var data = new PbWinStreakRankingEventInstance { WinStreak = WinStreak, Config = Config.PbData };
            Write(data);
            return data;
        }
    }

    /// <summary>What a win counts after so many in a row; the last step serves all longer streaks.</summary>
    public static int GetMultiple(IReadOnlyList<int> aMultiples, int aStreak) =>
        aMultiples.Count == 0 ? 1 : aMultiples[Math.Clamp(aStreak, 1, aMultiples.Count) - 1];

    public int GetMultiple() => GetMultiple(Config.Multiples, WinStreak);

    public void AddWinStreak() => WinStreak++;

    public void ResetWinStreak() => WinStreak = 0;

    public void Setup(PbWinStreakRankingEventInstance? aPbData)
    {
        if (aPbData == null) return;
        Config.Setup(aPbData.Config);
        WinStreak = aPbData.WinStreak;
        SetupRanking(aPbData, [.. aPbData.Members.Select(static member => new SWinStreakRankingMember(member))]);
    }
}
