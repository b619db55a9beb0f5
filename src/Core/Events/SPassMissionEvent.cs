/*
 * Counts won levels towards a chain of missions, on top of the counter and index inherited from
 * SChainEvent. Score writes the points of a win into the level log, and Win later adds what the
 * log holds, so Score has to come first. Claim sends a command, and both ways of loading end in
 * the same private Setup.
 */
namespace tern.Game;

/// <summary>Levels to win, and what they pay.</summary>
public sealed class SPassMission(SPassMissionConfig aConfig) : SChainStep(aConfig.TargetLvs, aConfig.Rewards);

/// <summary>The to-do list: each mission asks for so many won levels.</summary>
public sealed class SPassMissionEvent : SChainEvent<SPassMissionEvent>
{
    private static SPassMissionEventConfig Config => SGameConfig.Inst.PassMissionEventConfig;

    /// <summary>Won levels that no mission has used yet.</summary>
    public int Lvs => Count;

    public SChainStep? CurrentPassMission => Current;

    public override List<SCondition> Conditions => Config.Conditions;

    public override EEventId EventId => EEventId.LocalPassMission;

    protected override ECode NotReached => ECode.MissionNotCompoeted;

    /// <summary>
    /// While the event is inactive the log gets 0; otherwise a win with Multiple 3 counts as 3
    /// levels.
    /// </summary>
    public override void Score(SLevelWin aWin, SLevelLog aLog) => aLog.PassMissionEventScore = IsActivate() ? aWin.Multiple : 0;

    public override int Win(PbLevelCode aLevel, PbLevelLog aLog) => Add(aLog.PassMissionEventScore);

    public int GetPassMissionGainCount() => GainCount;

    public override bool Claim(bool aAdModel) => SCommandService.Inst.CmdPassMissionEventClaim(
        CurrentIndex, aAdModel ? 2 : 1, SRewardPackage.NewSalt);

    public override void Save(PbSave aSave) => aSave.PassMissionEventSave = new() { Lvs = Lvs, CurrentIndex = CurrentIndex };

    public override void Load(PbSave aSave) => Setup(aSave.PassMissionEventSave);

    public override void Setup(PbGameData aPbData) => Setup(aPbData.PassMissionEvent);

    protected override IEnumerable<SChainStep> Configured => Config.PassMissions.Select(static mission => new SPassMission(mission));

    private void Setup(PbPassMissionEventSave? aPbData)
    {
        // Without stored data the present count and index stay as they are.
        if (aPbData != null) (Count, CurrentIndex) = (aPbData.Lvs, aPbData.CurrentIndex);
    }
}
