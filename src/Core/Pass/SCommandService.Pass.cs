namespace tern.Game;

// The pass.
public sealed partial class SCommandService
{
    public Task<CmdResponseMessage<PbPassEventJoinResponse>?> CmdPassEventJoin() => Ask(SPassEventCommands.Join, new(), Endless);

    public bool CmdPassEventReceiveRewards(int aLv, uint aSalt) =>
        Do(SPassEventCommands.ReceiveRewards, new() { Lv = aLv, RewardSalt = ToSigned(aSalt) });

    public bool CmdPassEventReceivePremiumRewards(int aLv, uint aSalt) =>
        Do(SPassEventCommands.ReceivePremiumRewards, new() { Lv = aLv, RewardSalt = ToSigned(aSalt) });

    public bool CmdPassEventSettle() => Do(SPassEventCommands.Settle, new());

    public Task<PbPassEventLoadResponse?> LoadPassEvent() => Load(SPassEventCommands.Load, new());

    public Task<CmdResponseMessage<PbPassEventPremiumResponse>?> CmdPassEventPremium(string aOrderUid, string aPayload, string aExdata) =>
        Ask(SPassEventCommands.Premium, new() { OrderUid = aOrderUid, Store = SIapMgr.Store, Payload = aPayload, Exdata = aExdata });
}
