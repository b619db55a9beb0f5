namespace tern.Game;

/// <summary>The cup of wins in a row.</summary>
public static class SWinStreakRankingEventCommands
{
    public static readonly SCommandRow<PbWinStreakRankingEventLoadRequest, PbWinStreakRankingEventLoadResponse> Load = new(SCommand.CMD_WINSTREAKRANKING_EVENT_LOAD,
        aTakes: static (_, _, reply) =>
        {
            Event.SetupEvent(reply.Event);
            Event.SetupInstance(reply.Instance);
        })
    { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbWinStreakRankingLoadInstanceRequest, PbWinStreakRankingLoadInstanceResponse> LoadRanking = new(SCommand.CMD_WINSTREAKRANKING_EVENT_LODRANKING,
        aTakes: static (_, _, reply) => Event.SetupInstance(reply.Instance))
    { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbWinStreakRankingEventSettleRequest, PbWinStreakRankingEventSettleResponse> Settle = new(SCommand.CMD_WINSTREAKRANKING_EVENT_SETTLE,
        static (_, request) => Event.OnSettle(request.RewardSalt),
        static (_, _) => Event.CheckSettle(),
        static (_, _, reply) => Event.SetupEvent(reply.Event))
    { Way = ECommandWay.Awaited };

    private static SWinStreakRankingEvent Event => SWinStreakRankingEvent.Inst;
}
