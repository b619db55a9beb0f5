/*
 * Turns shop actions into commands: each method packs its arguments into a request and passes it
 * with a command row to Load, Ask or Do. An order is created first; its uid then travels with the
 * store's payload to the verify or activate command, which delivers the goods. Methods built on
 * Ask return a task whose result can be null, while those built on Do return a bool at once.
 */
namespace tern.Game;

// Orders and paid offers: an order is opened before the store is asked, and closed with its receipt.
public sealed partial class SCommandService
{
    public Task<PbPurchaseListResponse?> LoadPurchaseList() => Load(SPurchaseCommands.List, new());

    public Task<CmdResponseMessage<PbPurchaseCreateResponse>?> CmdPurchaseCreate(string aPurchaseType, string aPurchaseUid, string aExdata) =>
        Ask(SPurchaseCommands.Create, new() { PurchaseType = aPurchaseType, PurchaseUid = aPurchaseUid, Exdata = aExdata });

    /// <summary>
    /// The salt travels as a signed number and SPaidGoods casts it back to uint, so both sides must
    /// keep the same bits to open the same cards.
    /// </summary>
    public Task<CmdResponseMessage<PbPurchaseVerifyResponse>?> CmdPurchaseVerify(string aPurchaseUid, string aOrderUid, string aPayload, uint aSalt) =>
        Ask(SPurchaseCommands.Verify,
            new() { PurchaseUid = aPurchaseUid, OrderUid = aOrderUid, Store = SIapMgr.Store, Payload = aPayload, RewardSalt = ToSigned(aSalt) });

    public Task<CmdResponseMessage<PbVipPassEventActivateResponse>?> CmdVipPassEventActivate(string aOrderUid, string aPayload, string aExdata, uint aSalt) =>
        Ask(SVipPassEventCommands.Activate,
            new() { OrderUid = aOrderUid, Store = SIapMgr.Store, Payload = aPayload, Exdata = aExdata, RewardSalt = ToSigned(aSalt) });

    public Task<CmdResponseMessage<PbNoAdEventActivateResponse>?> CmdNoAdEventActivate(string aOrderUid, string aPayload, string aExdata, uint aSalt) =>
        Ask(SNoAdEventCommands.Activate,
            new() { OrderUid = aOrderUid, Store = SIapMgr.Store, Payload = aPayload, Exdata = aExdata, RewardSalt = ToSigned(aSalt) });

    /// <summary>
    /// Claims by day index and sends no order or payload, unlike the activation above.
    /// </summary>
    public bool CmdVipPassEventClaim(int aDayIndex, uint aSalt) => Do(SVipPassEventCommands.Claim, new() { DayIndex = aDayIndex, RewardSalt = ToSigned(aSalt) });

    public bool CmdAdBuffEventOpen() => Do(SAdBuffEventCommands.Open, new());

    public bool CmdAdBuffEventActivate(double aAdRevenue) => Do(SAdBuffEventCommands.Activate, new() { AdRevenue = aAdRevenue });
}
