namespace tern.Game;

/// <summary>The pass with its two tracks.</summary>
public static class SPassEventCommands
{
    public static readonly SCommandRow<PbPassEventLoadRequest, PbPassEventLoadResponse> Load = new(SCommand.CMD_PASS_EVENT_LOAD,
        aTakes: static (_, _, reply) =>
        {
            SPassEvent.Inst.Setup(reply.Event);
            SPassEvent.Inst.SetupInstance(reply.Instance);
        })
    { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbPassEventJoinRequest, PbPassEventJoinResponse> Join = new(SCommand.CMD_PASS_EVENT_JOIN,
        static (_, request) => SPassEvent.Inst.OnJoin(request.CmdIndex),
        static (_, _) => SPassEvent.Inst.CheckJoin(),
        static (_, request, reply) => SPassEvent.Inst.OnJoined(request.CmdIndex, reply.Instance))
    { Way = ECommandWay.Awaited };

    public static readonly SCommandRow<PbPassEventReceiveRewardsRequest, PbPassEventReceiveRewardsResponse> ReceiveRewards = new(SCommand.CMD_PASS_EVENT_RECEIVE_REWARDS,
        static (_, request) => SPassEvent.Inst.OnReceived(request.Lv, false, request.RewardSalt),
        static (_, request) => SPassEvent.Inst.CheckReceive(request.Lv, false))
    { Way = ECommandWay.Awaited };

    public static readonly SCommandRow<PbPassEventReceivePremiumRewardsRequest, PbPassEventReceivePremiumRewardsResponse> ReceivePremiumRewards = new(SCommand.CMD_PASS_EVENT_RECEIVE_PREMIUM_REWARDS,
        static (_, request) => SPassEvent.Inst.OnReceived(request.Lv, true, request.RewardSalt),
        static (_, request) => SPassEvent.Inst.CheckReceive(request.Lv, true))
    { Way = ECommandWay.Awaited };

    public static readonly SCommandRow<PbPassEventPremiumRequest, PbPassEventPremiumResponse> Premium = new(SCommand.CMD_PASS_EVENT_PREMIUM,
        static (_, request) => SPaidGoods.Deliver(request))
    { Way = ECommandWay.Awaited, WithReply = true, LongestText = SCommandRow.LongestProof };

    public static readonly SCommandRow<PbPassEventSettleRequest, PbPassEventSettleResponse> Settle = new(SCommand.CMD_PASS_EVENT_SETTLE,
        static (_, _) => SPassEvent.Inst.OnSettle(),
        static (_, _) => SPassEvent.Inst.CheckSettle(),
        static (_, request, reply) => SPassEvent.Inst.OnSettled(request.CmdIndex, reply.Event))
    { Way = ECommandWay.Awaited };
}
