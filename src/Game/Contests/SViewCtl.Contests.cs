using System.Runtime.CompilerServices;

namespace tern.Game;

// The contests: how their screens and the hall load, join and end them.
public sealed partial class SViewCtl
{
    public SCupView WinStreakEventView => uiWinStreakEvent.View<SCupView>();

    public SCupView StarRankingEventShowView => uiStarRankingEventShow.View<SCupView>();

    public SLevelTimeEventView LevelTimeEventView => uiLevelTimeEvent.View<SLevelTimeEventView>();

    public Task LevelRaceEventLoad() => SCommandService.Inst.LoadLevelRaceEvent();

    /// <summary>Ends with the player's race; none when the server has not answered.</summary>
    public Task<SLevelRaceEventInstance?> LevelRaceEventJoin() => SLevelRaceEvent.Inst.Join();

    /// <summary>Pays what the player has got in a race that is over; false while it runs.</summary>
    public bool LevelRaceEventSettle() => SLevelRaceEvent.Inst.Settle();

    public Task LevelTimeEventLoad() => SCommandService.Inst.LoadLevelTimeEvent();

    /// <summary>Ends with the player's tower, once the server knows it. They climb from the start.</summary>
    public Task<SLevelTimeEventInstance?> LevelTimeEventJoin() => SLevelTimeEvent.Inst.Join();

    /// <param name="aNodeIndex">The floor, counted from 0.</param>
    public bool LevelTimeEventClaim(int aNodeIndex) => SLevelTimeEvent.Inst.Receive(aNodeIndex);

    public bool LevelTimeEventSettle() => SLevelTimeEvent.Inst.Settle();

    public Task WinStreakRankingEventLoad() => Told(SCommandService.Inst.LoadWinStreakRankingEvent());

    /// <summary>Brings the ranking; whoever looks at it sees it change.</summary>
    public async Task<SWinStreakRankingEventInstance?> WinStreakRankingInstanceLoad()
    {
        if (await Told(SCommandService.Inst.LoadWinStreakRankingInstance()) && uiWinStreakEvent.Active) WinStreakEventView.InitView();
        return SWinStreakRankingEvent.Inst.Instance;
    }

    /// <summary>Takes the prize and leaves the group. None while it is not due.</summary>
    public SRewardPackage? WinStreakRankingEventSettle() => SWinStreakRankingEvent.Inst.Claim();

    public Task StarRankingEventLoad() => Told(SCommandService.Inst.LoadStarRankingEvent());

    /// <summary>As <see cref="WinStreakRankingInstanceLoad"/>.</summary>
    public async Task<SStarRankingEventInstance?> StarRankingInstanceLoad()
    {
        if (await Told(SCommandService.Inst.LoadStarRankingInstance()) && uiStarRankingEventShow.Active) StarRankingEventShowView.InitView();
        return SStarRankingEvent.Inst.Instance;
    }

    /// <summary>As <see cref="WinStreakRankingEventSettle"/>.</summary>
    public SRewardPackage? StarRankingEventSettle() => SStarRankingEvent.Inst.Claim();

    /// <summary>Logs what the server has told; false when it has not answered.</summary>
    private static async Task<bool> Told<TReply>(Task<TReply?> aReply, [CallerMemberName] string aName = "") where TReply : class
    {
        var reply = await aReply;
        if (logger.IsDebugEnabled) logger.Debug($"{aName}:{reply}");
        return reply != null;
    }
}
