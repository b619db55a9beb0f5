namespace tern.Game;

/// <summary>The star cup: the stars of won levels count.</summary>
public sealed class SStarRankingEvent : SCupEvent<SStarRankingEvent, SStarRankingEventInstance, PbStarRankingEvent, PbStarRankingEventInstance>
{
    public SStarRankingEventConfig Config { get; } = SGameConfig.Inst.StarRankingEventConfig;
    public override EEventId EventId => EEventId.OnlineStarRanking;

    // Its points are the stars, which stand there already.
    public override SReward? Shown(int aScore) => null;
    public override List<SCondition> Conditions => Config.Conditions;
    public override IReadOnlyList<SCupPrize> Prizes => Config.Rankings;
    protected override long Round => Config.Duration + Config.Interval;
    protected override string CommandPath => "/api/tern/starRankingEvent/";

    public override void Score(SLevelWin aWin, SLevelLog aLog) => aLog.StarRankingEventScore = Counts ? aWin.Stars * aWin.Multiple : 0;

    public override int Win(PbLevelCode aLevel, PbLevelLog aLog)
    {
        if (aLog.StarRankingEventScore > 0) GroupOf(aLevel)?.AddScore(aLog.StarRankingEventScore);
        return aLog.StarRankingEventScore;
    }

    public override void ScoreAgain(SLevelLog aLog)
    {
        if (!Counts) aLog.StarRankingEventScore = 0;
    }

    public override Task Load() => Task.WhenAll(SCommandService.Inst.LoadStarRankingEvent(), SCommandService.Inst.LoadStarRankingInstance());

    public override void Setup(PbGameData aPbData)
    {
        SetupEvent(aPbData.StarRankingEvent);
        SetupInstance(aPbData.StarRankingEventInstance);
    }

    protected override bool Settle(uint aSalt) => SCommandService.Inst.CmdStarRankingEventSettle(aSalt);

    protected override void SetupConfig(PbStarRankingEvent aPbData) => Config.Setup(aPbData.Config);

    protected override void CopyConfig(SStarRankingEventInstance aInstance) => aInstance.Config.Setup(Config.PbData);
}

/// <summary>A player in a star cup.</summary>
public sealed class SStarRankingMember(PbStarRankingMember aPbData) : SCupMember(aPbData.Member, aPbData.Player);

/// <summary>The player's group in a star cup.</summary>
public sealed class SStarRankingEventInstance : SCupInstance, IEventInstance<PbStarRankingEventInstance>
{
    public SStarRankingEventConfig Config { get; } = new();
    public override IReadOnlyList<SCupPrize> Prizes => Config.Rankings;

    public PbStarRankingEventInstance PbData
    {
        get
        {
            var data = new PbStarRankingEventInstance { Config = Config.PbData };
            Write(data);
            return data;
        }
    }

    public void Setup(PbStarRankingEventInstance? aPbData)
    {
        if (aPbData == null) return;
        Config.Setup(aPbData.Config);
        SetupRanking(aPbData, [.. aPbData.Members.Select(static member => new SStarRankingMember(member))]);
    }
}
