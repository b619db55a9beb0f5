namespace tern.Game;

/// <summary>The tower of wins without a loss.</summary>
public static class SLevelTimeEventCommands
{
    public static readonly SCommandRow<PbLevelTimeEventLoadRequest, PbLevelTimeEventLoadResponse> Load = new(SCommand.CMD_LEVELTIME_EVENT_LOAD,
        aTakes: static (_, _, reply) =>
        {
            Event.SetupEvent(reply.Event);
            Event.SetupInstance(reply.Instance);
        })
    { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbLevelTimeEventJoinRequest, PbLevelTimeEventJoinResponse> Join = new(SCommand.CMD_LEVELTIME_EVENT_JOIN,
        static (_, _) => Event.Begin(),
        static (_, _) => Event.CheckJoin(),
        static (_, _, reply) => Event.OnJoined(SCommand.CMD_LEVELTIME_EVENT_JOIN, reply.Instance))
    { Way = ECommandWay.Awaited };

    public static readonly SCommandRow<PbLevelTimeEventClaimRequest, PbLevelTimeEventClaimResponse> Claim = new(SCommand.CMD_LEVELTIME_EVENT_CLAIM,
        static (_, request) => Event.OnClaim(request.NodeIndex, request.RewardSalt),
        static (_, request) => Event.CheckClaim(request.NodeIndex))
    { Way = ECommandWay.Awaited };

    public static readonly SCommandRow<PbLevelTimeEventSettleRequest, PbLevelTimeEventSettleResponse> Settle = new(SCommand.CMD_LEVELTIME_EVENT_SETTLE,
        static (_, _) => Event.OnSettle(0),
        static (_, _) => Event.CheckSettle(),
        static (_, _, reply) => Event.SetupEvent(reply.Event))
    { Way = ECommandWay.Awaited };

    private static SLevelTimeEvent Event => SLevelTimeEvent.Inst;
}
