/*
 * Ties the race's load, join and settle commands to the SLevelRaceEvent singleton: callbacks check
 * whether a command may run and write the reply into the event.
 */
namespace tern.Game;

/// <summary>The race over levels.</summary>
public static class SLevelRaceEventCommands
{
    public static readonly SCommandRow<PbLevelRaceEventLoadRequest, PbLevelRaceEventLoadResponse> Load = new(SCommand.CMD_LEVELRACE_EVENT_LOAD,
        aTakes: static (_, _, reply) =>
        {
            // Window first, then the group, the same order as in SLevelRaceEvent.Setup.
            Event.SetupEvent(reply.Event);
            Event.SetupInstance(reply.Instance);
        })
    { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbLevelRaceEventJoinRequest, PbLevelRaceEventJoinResponse> Join = new(SCommand.CMD_LEVELRACE_EVENT_JOIN,
        aCheck: static (_, _) => Event.CheckJoin(),
        aTakes: static (_, _, reply) => Event.SetupInstance(reply.Instance))
    { Way = ECommandWay.Awaited };

    /// <summary>
    /// OnSettle works from the salt in the request; the reply brings only the event, no instance.
    /// </summary>
    public static readonly SCommandRow<PbLevelRaceEventSettleRequest, PbLevelRaceEventSettleResponse> Settle = new(SCommand.CMD_LEVELRACE_EVENT_SETTLE,
        static (_, request) => Event.OnSettle(request.RewardSalt),
        static (_, _) => Event.CheckSettle(),
        static (_, _, reply) => Event.SetupEvent(reply.Event))
    { Way = ECommandWay.Awaited };

    /// <summary>
    /// Looked up at each callback, so building the rows does not touch the singleton.
    /// </summary>
    private static SLevelRaceEvent Event => SLevelRaceEvent.Inst;
}
