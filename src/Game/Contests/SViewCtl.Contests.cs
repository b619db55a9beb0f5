namespace tern.Game;

// The contests: what their screens ask for, done by the models.
public sealed partial class SViewCtl
{
    public SCupView WinStreakEventView => uiWinStreakEvent.View<SCupView>();

    public SCupView StarRankingEventShowView => uiStarRankingEventShow.View<SCupView>();

    public SLevelTimeEventView LevelTimeEventView => uiLevelTimeEvent.View<SLevelTimeEventView>();

    public Task LevelRaceEventLoad() => SLevelRaceEvent.Inst.Load();

    /// <summary>False when the player is in no race after it.</summary>
    public Task<bool> LevelRaceEventJoin() => SLevelRaceEvent.Inst.Join();

    public bool LevelRaceEventSettle() => SLevelRaceEvent.Inst.Settle();

    public Task LevelTimeEventLoad() => SLevelTimeEvent.Inst.Load();

    public bool LevelTimeEventJoin() => SLevelTimeEvent.Inst.Join();

    /// <param name="aNodeIndex">The floor, counted from 0.</param>
    public bool LevelTimeEventClaim(int aNodeIndex) => SLevelTimeEvent.Inst.Receive(aNodeIndex);

    public bool LevelTimeEventSettle() => SLevelTimeEvent.Inst.Settle();

    public Task WinStreakRankingEventLoad() => SCommandService.Inst.LoadWinStreakRankingEvent();

    public Task WinStreakRankingInstanceLoad() => SCommandService.Inst.LoadWinStreakRankingInstance();

    /// <summary>Takes the prize and leaves the group. None while it is not due.</summary>
    public SRewardPackage? WinStreakRankingEventSettle() => SWinStreakRankingEvent.Inst.Claim();

    public Task StarRankingEventLoad() => SCommandService.Inst.LoadStarRankingEvent();

    public Task StarRankingInstanceLoad() => SCommandService.Inst.LoadStarRankingInstance();

    /// <summary>As <see cref="WinStreakRankingEventSettle"/>.</summary>
    public SRewardPackage? StarRankingEventSettle() => SStarRankingEvent.Inst.Claim();
}
