/*
 * Declares the commands of the win tower, each tying a command id to its request and response
 * types. The rows hold no check and no effect, so what differs between them is the Way: Load goes
 * Direct, while Join, Claim and Settle are Awaited.
 */
namespace tern.Game;

/// <summary>The tower of wins without a loss.</summary>
public static class SLevelTimeEventCommands
{
    public static readonly SCommandRow<PbLevelTimeEventLoadRequest, PbLevelTimeEventLoadResponse> Load = new(SCommand.CMD_LEVELTIME_EVENT_LOAD) { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbLevelTimeEventJoinRequest, PbLevelTimeEventJoinResponse> Join = new(SCommand.CMD_LEVELTIME_EVENT_JOIN) { Way = ECommandWay.Awaited };

    public static readonly SCommandRow<PbLevelTimeEventClaimRequest, PbLevelTimeEventClaimResponse> Claim = new(SCommand.CMD_LEVELTIME_EVENT_CLAIM) { Way = ECommandWay.Awaited };

    public static readonly SCommandRow<PbLevelTimeEventSettleRequest, PbLevelTimeEventSettleResponse> Settle = new(SCommand.CMD_LEVELTIME_EVENT_SETTLE) { Way = ECommandWay.Awaited };
}
