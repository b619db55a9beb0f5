namespace tern.Game;

// The pass.
public sealed partial class SCommandService
{
    public Task<CmdResponseMessage<PbPassEventJoinResponse>?> CmdPassEventJoin() => Ask(SPassEventCommands.Join, new());

    public Task<CmdResponseMessage<PbPassEventReceiveRewardsResponse>?> CmdPassEventReceiveRewards(int aLv, uint aSalt) =>
        Ask(SPassEventCommands.ReceiveRewards, new() { Lv = aLv, RewardSalt = ToSigned(aSalt) });

    public Task<CmdResponseMessage<PbPassEventReceivePremiumRewardsResponse>?> CmdPassEventReceivePremiumRewards(int aLv, uint aSalt) =>
        Ask(SPassEventCommands.ReceivePremiumRewards, new() { Lv = aLv, RewardSalt = ToSigned(aSalt) });

    public Task<CmdResponseMessage<PbPassEventSettleResponse>?> CmdPassEventSettle() => Ask(SPassEventCommands.Settle, new());

    public Task<PbPassEventLoadResponse?> LoadPassEvent() => Load(SPassEventCommands.Load, new());

    public Task<CmdResponseMessage<PbPassEventPremiumResponse>?> CmdPassEventPremium(string aOrderUid, string aPayload, string aExdata) =>
        Ask(SPassEventCommands.Premium, new() { OrderUid = aOrderUid, Store = SIapMgr.Store, Payload = aPayload, Exdata = aExdata });
}
