namespace tern.Game;

/// <summary>The cup of stars.</summary>
public static class SStarRankingEventCommands
{
    public static readonly SCommandRow<PbStarRankingEventLoadRequest, PbStarRankingEventLoadResponse> Load = new(SCommand.CMD_STARRANKING_EVENT_LOAD,
        aTakes: static (_, _, reply) =>
        {
            Event.SetupEvent(reply.Event);
            Event.SetupInstance(reply.Instance);
        })
    { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbStarRankingLoadInstanceRequest, PbStarRankingLoadInstanceResponse> LoadRanking = new(SCommand.CMD_STARRANKING_EVENT_LODRANKING,
        aTakes: static (_, _, reply) => Event.SetupInstance(reply.Instance))
    { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbStarRankingEventSettleRequest, PbStarRankingEventSettleResponse> Settle = new(SCommand.CMD_STARRANKING_EVENT_SETTLE,
        static (_, request) => Event.OnSettle(request.RewardSalt),
        static (_, _) => Event.CheckSettle(),
        static (_, _, reply) => Event.SetupEvent(reply.Event))
    { Way = ECommandWay.Awaited };

    private static SStarRankingEvent Event => SStarRankingEvent.Inst;
}
