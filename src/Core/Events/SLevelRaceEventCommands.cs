/*
 * Declares the load, join and settle commands of the level race, each as a command id with its
 * request and response types. No row carries a check or an effect; Load goes Direct, the others
 * Awaited.
 */
namespace tern.Game;

/// <summary>The race over levels.</summary>
public static class SLevelRaceEventCommands
{
    public static readonly SCommandRow<PbLevelRaceEventLoadRequest, PbLevelRaceEventLoadResponse> Load = new(SCommand.CMD_LEVELRACE_EVENT_LOAD) { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbLevelRaceEventJoinRequest, PbLevelRaceEventJoinResponse> Join = new(SCommand.CMD_LEVELRACE_EVENT_JOIN) { Way = ECommandWay.Awaited };

    public static readonly SCommandRow<PbLevelRaceEventSettleRequest, PbLevelRaceEventSettleResponse> Settle = new(SCommand.CMD_LEVELRACE_EVENT_SETTLE) { Way = ECommandWay.Awaited };
}
