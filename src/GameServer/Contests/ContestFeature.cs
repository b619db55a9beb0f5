using Tern.GameServer.People;

namespace Tern.GameServer;

/// <summary>
/// Runs race, tower, star cup and streak cup: their windows, the rivals, and the own part of each player until it is settled.
/// </summary>
internal sealed class ContestFeature : IServerFeature
{
    private static SLevelRaceEvent Race => SLevelRaceEvent.Inst;

    private static SLevelTimeEvent Tower => SLevelTimeEvent.Inst;

    private static SStarRankingEvent Stars => SStarRankingEvent.Inst;

    private static SWinStreakRankingEvent Streak => SWinStreakRankingEvent.Inst;

    public IEnumerable<ServerAnswer> Answers =>
    [
        ServerAnswer.To(SLevelRaceEventCommands.Load, (call, _) => Look(call) is var now
            ? new PbLevelRaceEventLoadResponse { Event = now.LevelRaceEvent, Instance = now.LevelRaceEventInstance } : null),
        ServerAnswer.To(SLevelRaceEventCommands.Join, (call, _) => new PbLevelRaceEventJoinResponse { Instance = JoinRace(call) }, Refresh),
        ServerAnswer.To(SLevelRaceEventCommands.Settle, (call, _) => new PbLevelRaceEventSettleResponse { Event = Look(call).LevelRaceEvent }, Refresh),

        ServerAnswer.To(SLevelTimeEventCommands.Load, (call, _) => Look(call) is var now
            ? new PbLevelTimeEventLoadResponse { Event = now.LevelTimeEvent, Instance = now.LevelTimeEventInstance } : null),
        ServerAnswer.To(SLevelTimeEventCommands.Join, (call, _) => new PbLevelTimeEventJoinResponse { Instance = Look(call).LevelTimeEventInstance }, Refresh),
        ServerAnswer.To(SLevelTimeEventCommands.Settle, (call, _) => new PbLevelTimeEventSettleResponse { Event = Look(call).LevelTimeEvent }),

        ServerAnswer.To(SStarRankingEventCommands.Load, (call, _) => Look(call) is var now
            ? new PbStarRankingEventLoadResponse { Event = now.StarRankingEvent, Instance = now.StarRankingEventInstance } : null),
        ServerAnswer.To(SStarRankingEventCommands.LoadRanking, (call, _) => new PbStarRankingLoadInstanceResponse { Instance = Look(call).StarRankingEventInstance }),
        ServerAnswer.To(SStarRankingEventCommands.Settle, (call, _) => new PbStarRankingEventSettleResponse { Event = Look(call).StarRankingEvent }, Refresh),

        ServerAnswer.To(SWinStreakRankingEventCommands.Load, (call, _) => Look(call) is var now
            ? new PbWinStreakRankingEventLoadResponse { Event = now.WinStreakRankingEvent, Instance = now.WinStreakRankingEventInstance } : null),
        ServerAnswer.To(SWinStreakRankingEventCommands.LoadRanking,
            (call, _) => new PbWinStreakRankingLoadInstanceResponse { Instance = Look(call).WinStreakRankingEventInstance }),
        ServerAnswer.To(SWinStreakRankingEventCommands.Settle,
            (call, _) => new PbWinStreakRankingEventSettleResponse { Event = Look(call).WinStreakRankingEvent }, Refresh),
    ];

    public void Open(World world)
    {
        world.Database.CreateTable<ContestRow>();
        world.Database.CreateTable<PaceRow>();
    }

    public void Save(PbGameData data)
    {
        data.LevelRaceEventInstance = Race.PbData;
        data.LevelTimeEventInstance = Tower.PbData;
        data.StarRankingEventInstance = Stars.PbData;
        data.WinStreakRankingEventInstance = Streak.PbData;
    }

    public void Tell(ServerCall call, PbGameData data)
    {
        var config = call.World.Content.Game;
        var (race, tower, stars, streak) = (config.LevelRaceEventConfig, config.LevelTimeEventConfig, config.StarRankingEventConfig, config.WinStreakRankingEventConfig);
        if (race != null) Race.SetupEvent(data.LevelRaceEvent = Window(call, new PbLevelRaceEvent { Config = race }, race.Duration, race.Interval));
        if (tower != null) Tower.SetupEvent(data.LevelTimeEvent = Window(call, new PbLevelTimeEvent { Config = tower }, tower.Duration, tower.Interval));
        if (stars != null) Stars.SetupEvent(data.StarRankingEvent = Window(call, new PbStarRankingEvent { Config = stars }, stars.Duration, stars.Interval));
        if (streak != null)
            Streak.SetupEvent(data.WinStreakRankingEvent = Window(call, new PbWinStreakRankingEvent { Config = streak }, streak.Duration, streak.Interval));

        if (data.LevelRaceEventInstance is { Status: not PbLevelRaceEventInstance.Over } own) Contests.Move(call, own);
        if (data.LevelTimeEventInstance is { Settled: false, InstanceId: 0 } climb) Number(call, climb, EEventId.OnlineLevelTime, climb.EndAt, []);
        if (data.StarRankingEventInstance is { Settled: false } starCup)
        {
            if (starCup.InstanceId == 0)
                Number(call, starCup, EEventId.OnlineStarRanking, Stars.EndOf(call.At), Rivals.ForStarCup(call.AccountId, call.At, StarsOf(call)));
            Contests.Rank(call, starCup, static tally => tally.Stars);
        }
        if (data.WinStreakRankingEventInstance is { Settled: false } streakCup)
        {
            if (streakCup.InstanceId == 0)
                Number(call, streakCup, EEventId.OnlineWinStreakRanking, Streak.EndOf(call.At), Rivals.ForStreakCup(call.AccountId, call.At, StarsOf(call)));
            Contests.Rank(call, streakCup, static tally => tally.StreakPoints);
        }
        // The rules of settling look at the rivals, too.
        Race.SetupInstance(data.LevelRaceEventInstance);
        Tower.SetupInstance(data.LevelTimeEventInstance);
        Stars.SetupInstance(data.StarRankingEventInstance);
        Streak.SetupInstance(data.WinStreakRankingEventInstance);
    }

    public void Leave(ServerCall call)
    {
        call.World.Database.Execute("delete from contests where AccountId = ?", call.AccountId);
        call.World.Database.Delete<PaceRow>(call.AccountId);
    }

    private static double StarsOf(ServerCall call) => Contests.PaceOf(call).Read(call.At).Stars;

    private static TWindow Window<TWindow>(ServerCall call, TWindow window, int duration, int interval) where TWindow : IEventWindow
    {
        var (begin, end) = Windows.At(call.At, duration, interval);
        (window.AccountId, window.BeginAt, window.EndAt, window.PrevEndAt) = (call.AccountId, begin, end, begin - interval);
        window.Open = call.At <= end;
        return window;
    }

    /// <summary>What the game began by itself becomes known here.</summary>
    private static void Number(ServerCall call, IEventInstance instance, EEventId contest, long end, List<Person> people)
    {
        var row = Contests.Open(call, contest, end, people);
        (instance.Uid, instance.InstanceId, instance.AccountId) = ($"e{row.Id}", row.Id, call.AccountId);
        (instance.BeginAt, instance.EndAt) = (row.BeginAt, row.EndAt);
    }

    private PbGameData Look(ServerCall call)
    {
        var data = new PbGameData();
        Save(data);
        Tell(call, data);
        return data;
    }

    /// <summary>Lets time pass in the contests, so that the rules judge them as they stand now.</summary>
    private ECode Refresh<TRequest>(ServerCall call, TRequest request)
    {
        Look(call);
        return ECode.Succ;
    }

    private PbLevelRaceEventInstance? JoinRace(ServerCall call)
    {
        if (Race.Instance == null)
        {
            var config = call.World.Content.Game.LevelRaceEventConfig;
            var race = new PbLevelRaceEventInstance { Config = config, Members = { [SLevelRaceEventInstance.Key(call.AccountId)] = new() } };
            Number(call, race, EEventId.OnlineLevelRace, Race.EndOf(call.At),
                Rivals.ForRace(call.AccountId, call.At, config.TargetScore, Contests.PaceOf(call).Read(call.At).Wins));
            Race.SetupInstance(race);
        }
        return Look(call).LevelRaceEventInstance;
    }
}
