namespace tern.Game;

/// <summary>The race: who wins enough levels first gets the chest. Groups exist only at the server.</summary>
public sealed class SLevelRaceEvent : SOnlineEvent<SLevelRaceEvent, SLevelRaceEventInstance, PbLevelRaceEvent, PbLevelRaceEventInstance>, ILevelRace
{
    public SLevelRaceEventConfig Config { get; } = SGameConfig.Inst.LevelRaceEventConfig;
    public long TargetScore => Config.TargetScore;
    public List<SReward> WinerRewards => Config.WinerRewards;
    public List<SReward> LooserRewards => Config.LooserRewards;
    public override EEventId EventId => EEventId.OnlineLevelRace;
    public override bool IsTaking => Instance is { IsOver: false };
    public override List<SCondition> Conditions => Config.Conditions;
    public bool IsThere => Open && IsActivate();

    public IReadOnlyList<SRacer> Racers => Instance == null ? []
        : [.. Instance.Members.Values.Select(member => new SRacer(member.Name, member.Score, member == Instance.Self))];

    public int Finish => (int)(Instance?.Config ?? Config).TargetScore;

    protected override string CommandPath => "/api/tern/levelRaceEvent/";

    /// <summary>Everybody has the full time, whenever they join.</summary>
    public override long EndOf(long aJoinedAt) => aJoinedAt + Config.Duration;

    public override void Score(SLevelWin aWin, SLevelLog aLog) => aLog.LevelRaceEventScore = IsTaking ? aWin.Multiple : 0;

    public override int Win(PbLevelCode aLevel, PbLevelLog aLog)
    {
        Instance?.AddScore(aLog.LevelRaceEventScore);
        return aLog.LevelRaceEventScore;
    }

    public override void ScoreAgain(SLevelLog aLog)
    {
        if (!IsTaking) aLog.LevelRaceEventScore = 0;
    }

    /// <summary>Ends with the race that the server has found; none when it has not answered.</summary>
    public async Task<SLevelRaceEventInstance?> Join()
    {
        if (Instance == null) await SCommandService.Inst.CmdLevelRaceEventJoin();
        return Instance;
    }

    /// <summary>Ends a race that is over, and pays what the player has got in it.</summary>
    public bool Settle() => SCommandService.Inst.CmdLevelRaceEventSettle(SRewardPackage.NewSalt);

    public override Task Load() => SCommandService.Inst.LoadLevelRaceEvent();

    public override void Setup(PbGameData aPbData)
    {
        SetupEvent(aPbData.LevelRaceEvent);
        SetupInstance(aPbData.LevelRaceEventInstance);
    }

    protected override void SetupConfig(PbLevelRaceEvent aPbData) => Config.Setup(aPbData.Config);

    protected override void CopyConfig(SLevelRaceEventInstance aInstance) => aInstance.Config.Setup(Config.PbData);

    protected override PbLevelEvent Standing(SLevelRaceEventInstance aInstance) =>
        new() { Score = aInstance.Self?.Score ?? 0, Target = (int)aInstance.Config.TargetScore };
}
