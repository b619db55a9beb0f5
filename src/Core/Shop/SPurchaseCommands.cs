/*
 * Ties each shop command to its request and response types and its way; a purchase goes through
 * Create first, then Verify.
 */
namespace tern.Game;

/// <summary>Orders of the shop.</summary>
public static class SPurchaseCommands
{
    public static readonly SCommandRow<PbPurchaseListRequest, PbPurchaseListResponse> List = new(SCommand.CMD_PURCHASE_LIST) { Way = ECommandWay.Direct };

    /// <summary>
    /// The purchase flow needs the order uid from this reply before it can pay or verify.
    /// </summary>
    public static readonly SCommandRow<PbPurchaseCreateRequest, PbPurchaseCreateResponse> Create = new(SCommand.CMD_PURCHASE_CREATE) { Way = ECommandWay.Awaited };

    /// <summary>
    /// Delivery works from the request alone; the handler's first argument is ignored.
    /// </summary>
    public static readonly SCommandRow<PbPurchaseVerifyRequest, PbPurchaseVerifyResponse> Verify = new(SCommand.CMD_PURCHASE_VERIFY,
        static (_, request) => SPaidGoods.Deliver(request))
    { Way = ECommandWay.Awaited, WithReply = true, LongestText = SCommandRow.LongestProof };
}
