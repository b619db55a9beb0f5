namespace tern.Game;

/// <summary>The VIP pass.</summary>
public static class SVipPassEventCommands
{
    public static readonly SCommandRow<PbVipPassEventActivateRequest, PbVipPassEventActivateResponse> Activate = new(SCommand.CMD_VIP_PASS_EVENT_ACTIVATE,
        static (_, request) => SPaidGoods.Deliver(request))
    { Way = ECommandWay.Awaited, WithReply = true, LongestText = SCommandRow.LongestProof };

    public static readonly SCommandRow<PbVipPassEventClaimRequest, PbVipPassEventClaimResponse> Claim = new(SCommand.CMD_VIP_PASS_EVENT_CLAIM,
        static (_, request) => SVipPassEvent.Inst.OnClaimed(request.DayIndex, (uint)request.RewardSalt),
        static (_, request) => SVipPassEvent.Inst.CheckClaim(request.DayIndex));
}
