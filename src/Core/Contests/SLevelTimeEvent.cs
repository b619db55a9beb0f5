namespace tern.Game;

/// <summary>The tower: each win lifts the player, a loss takes them back to the ground. Reached floors hold gifts.</summary>
public sealed class SLevelTimeEvent : SOnlineEvent<SLevelTimeEvent, SLevelTimeEventInstance, PbLevelTimeEvent, PbLevelTimeEventInstance>
{
    public SLevelTimeEventConfig Config { get; } = SGameConfig.Inst.LevelTimeEventConfig;
    public override EEventId EventId => EEventId.OnlineLevelTime;
    public override List<SCondition> Conditions => Config.Conditions;
    public override SEventProgress? Progress => Instance == null || !IsActivate() ? null : new(Instance.TimeLeft, Instance.GainCount, 0);
    protected override string CommandPath => "/api/tern/levelTimeEvent/";

    public override void Score(SLevelWin aWin, SLevelLog aLog) => aLog.LevelTimeEventScore = IsTaking ? aWin.Multiple : 0;

    public override int Win(PbLevelCode aLevel, PbLevelLog aLog)
    {
        Instance?.AddScore(aLog.LevelTimeEventScore);
        return aLog.LevelTimeEventScore;
    }

    public override void ScoreAgain(SLevelLog aLog)
    {
        if (!IsTaking) aLog.LevelTimeEventScore = 0;
    }

    /// <summary>After the end nobody falls any more: what was reached waits to be taken.</summary>
    public override void Loss()
    {
        if (IsTaking) Instance!.Reset();
    }

    /// <summary>Ends a tower whose time is up and that has nothing left to give, and begins the next one at once.</summary>
    public void Check()
    {
        if (Instance is { IsEnded: true, GainCount: 0 }) Settle();
        if (Instance == null && Open && IsActivate()) Join().Forget();
    }

    /// <summary>The player climbs from now on. Ends when the server knows it.</summary>
    public async Task<SLevelTimeEventInstance?> Join()
    {
        if (Instance == null) await SCommandService.Inst.CmdLevelTimeEventJoin();
        return Instance;
    }

    /// <param name="aNodeIndex">Counted from 0.</param>
    public bool Receive(int aNodeIndex) => SCommandService.Inst.CmdLevelTimeEventClaim(aNodeIndex, SRewardPackage.NewSalt);

    public bool Settle() => SCommandService.Inst.CmdLevelTimeEventSettle();

    public override Task Load() => SCommandService.Inst.LoadLevelTimeEvent();

    public override void Setup(PbGameData aPbData)
    {
        SetupEvent(aPbData.LevelTimeEvent);
        SetupInstance(aPbData.LevelTimeEventInstance);
    }

    internal ECode CheckClaim(int aNodeIndex)
    {
        if (Instance == null) return ECode.NotInEvent;
        if (Instance.GetNode(aNodeIndex) is not { } node) return ECode.ConditionNotMet;
        return !node.IsReached ? ECode.NotCompleted : node.Received ? ECode.Received : ECode.Succ;
    }

    internal void OnClaim(int aNodeIndex, int aSalt) => Instance!.GetNode(aNodeIndex)!.Receive(aSalt);

    protected override void SetupConfig(PbLevelTimeEvent aPbData) => Config.Setup(aPbData.Config);

    protected override void CopyConfig(SLevelTimeEventInstance aInstance) => aInstance.Config.Setup(Config.PbData);

    protected override PbLevelEvent Standing(SLevelTimeEventInstance aInstance) => new() { Score = aInstance.Score, Target = aInstance.TargetScore };
}
