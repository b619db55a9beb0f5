namespace tern.Game;

// Orders: one is opened before the store is asked, and closed with the store's receipt.
public sealed partial class SCommandService
{
    public Task<PbPurchaseListResponse?> LoadPurchaseList() => Load(SPurchaseCommands.List, new());

    public Task<CmdResponseMessage<PbPurchaseCreateResponse>?> CmdPurchaseCreate(string aPurchaseType, string aPurchaseUid, string aExdata) =>
        Ask(SPurchaseCommands.Create, new() { PurchaseType = aPurchaseType, PurchaseUid = aPurchaseUid, Exdata = aExdata });

    public Task<CmdResponseMessage<PbPurchaseVerifyResponse>?> CmdPurchaseVerify(string aPurchaseUid, string aOrderUid, string aPayload, uint aSalt) =>
        Ask(SPurchaseCommands.Verify,
            new() { PurchaseUid = aPurchaseUid, OrderUid = aOrderUid, Store = SIapMgr.Store, Payload = aPayload, RewardSalt = Wire(aSalt) });

    public Task<CmdResponseMessage<PbPassEventPremiumResponse>?> CmdPassEventPremium(string aOrderUid, string aPayload, string aExdata) =>
        Ask(SPassEventCommands.Premium, new() { OrderUid = aOrderUid, Store = SIapMgr.Store, Payload = aPayload, Exdata = aExdata });

    public Task<CmdResponseMessage<PbVipPassEventActivateResponse>?> CmdVipPassEventActivate(string aOrderUid, string aPayload, string aExdata, uint aSalt) =>
        Ask(SVipPassEventCommands.Activate,
            new() { OrderUid = aOrderUid, Store = SIapMgr.Store, Payload = aPayload, Exdata = aExdata, RewardSalt = Wire(aSalt) });

    public Task<CmdResponseMessage<PbNoAdEventActivateResponse>?> CmdNoAdEventActivate(string aOrderUid, string aPayload, string aExdata, uint aSalt) =>
        Ask(SNoAdEventCommands.Activate,
            new() { OrderUid = aOrderUid, Store = SIapMgr.Store, Payload = aPayload, Exdata = aExdata, RewardSalt = Wire(aSalt) });

    public bool CmdVipPassEventClaim(int aDayIndex, uint aSalt) => Queue(SVipPassEventCommands.Claim, new() { DayIndex = aDayIndex, RewardSalt = Wire(aSalt) });

    public bool CmdAdReq(string aGuid, string aAdType, string aAdPlace) =>
        Queue(SAdCommands.Req, new() { Guid = aGuid, AdType = aAdType, AdPlace = aAdPlace });

    public bool CmdAdDone(string aGuid, string aAdType, string aAdPlace, string aAdNetwork, double aAdRevenue) =>
        Queue(SAdCommands.Done, new() { Guid = aGuid, AdType = aAdType, AdPlace = aAdPlace, Network = aAdNetwork, Revenue = aAdRevenue });

    public bool CmdAdPaid(string aGuid, string aAdType, string aAdPlace, string aAdNetwork, double aAdRevenue) =>
        Queue(SAdCommands.Paid, new() { Guid = aGuid, AdType = aAdType, AdPlace = aAdPlace, Network = aAdNetwork, Revenue = aAdRevenue });
}
