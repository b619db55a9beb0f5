/*
 * Declares the commands of the pass, from loading and joining to settling, each tying a command id
 * to its request and response types. The rows hold no check and no effect of their own. Load goes
 * Direct and the others are Awaited.
 */
namespace tern.Game;

/// <summary>The pass with its two tracks.</summary>
public static class SPassEventCommands
{
    public static readonly SCommandRow<PbPassEventLoadRequest, PbPassEventLoadResponse> Load = new(SCommand.CMD_PASS_EVENT_LOAD) { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbPassEventJoinRequest, PbPassEventJoinResponse> Join = new(SCommand.CMD_PASS_EVENT_JOIN) { Way = ECommandWay.Awaited };

    public static readonly SCommandRow<PbPassEventReceiveRewardsRequest, PbPassEventReceiveRewardsResponse> ReceiveRewards = new(SCommand.CMD_PASS_EVENT_RECEIVE_REWARDS) { Way = ECommandWay.Awaited };

    /// <summary>
    /// The premium track has its own command and message types, so a claim on one track doesn't
    /// name the other.
    /// </summary>
    public static readonly SCommandRow<PbPassEventReceivePremiumRewardsRequest, PbPassEventReceivePremiumRewardsResponse> ReceivePremiumRewards = new(SCommand.CMD_PASS_EVENT_RECEIVE_PREMIUM_REWARDS) { Way = ECommandWay.Awaited };

    public static readonly SCommandRow<PbPassEventPremiumRequest, PbPassEventPremiumResponse> Premium = new(SCommand.CMD_PASS_EVENT_PREMIUM) { Way = ECommandWay.Awaited };

    public static readonly SCommandRow<PbPassEventSettleRequest, PbPassEventSettleResponse> Settle = new(SCommand.CMD_PASS_EVENT_SETTLE) { Way = ECommandWay.Awaited };
}
