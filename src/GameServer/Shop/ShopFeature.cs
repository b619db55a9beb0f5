using Google.Protobuf;
using Harbor.Pbs;

namespace Tern.GameServer;

/// <summary>
/// Sells what the shop offers: opens orders for what may be bought now, looks at receipts, and delivers each order once.
/// </summary>
internal sealed class ShopFeature : IServerFeature
{
    public IEnumerable<ServerAnswer> Answers =>
    [
        ServerAnswer.To(SPurchaseCommands.List, static (call, _) => new PbPurchaseListResponse { PurchaseMgr = Offers(call) }),
        ServerAnswer.To(SPurchaseCommands.Create, CreateOrder, static (call, request) => CanOrder(request.PurchaseType, request.PurchaseUid) is not ECode.Succ and var refusal ? refusal
            : SkuOf(request).Length == 0 || call.IsAgain || call.World.Settings.AcceptsSimulatedReceipts ? ECode.Succ : ECode.PurchaseNotExist),
        Delivery(SPurchaseCommands.Verify, "purchase", static request => (request.OrderUid, request.Payload), static (request, order) =>
            request.PurchaseUid.Length > 0 && request.PurchaseUid != order.Item ? ECode.SkuNotMatch
                // What is free costs nothing to refuse: two orders may have been opened for one claim.
                : order.Sku.Length == 0 ? CanOrder(order.Type, order.Item) : ECode.Succ,
            static order => new PbPurchaseVerifyResponse { PurchaseUid = order.Item }),
        Delivery(SNoAdEventCommands.Activate, "noAdEvent", static request => (request.OrderUid, request.Payload)),
        Delivery(SVipPassEventCommands.Activate, "vipPassEvent", static request => (request.OrderUid, request.Payload)),
        Delivery(SPassEventCommands.Premium, "passEvent", static request => (request.OrderUid, request.Payload)),
        ServerAnswer.To(SAdBuffEventCommands.Open, static (_, _) => null, TakeRules),
        // The game offers no ad while its buff runs.
        ServerAnswer.To(SAdBuffEventCommands.Activate, static (_, _) => null, static (call, request) =>
            call.World.Settings.IsShared && call.Player.IsBuffActivate(EBuffId.AdSettleX2) ? ECode.InCd : TakeRules(call, request)),
    ];

    public void Open(World world) => world.Database.CreateTable<OrderRow>();

    public void Save(PbGameData data)
    {
        data.PurchaseMgr = SPurchaseMgr.Inst.PbData;
        data.VipPassEvent = SVipPassEvent.Inst.PbData;
        data.AdBuffEvent = SAdBuffEvent.Inst.PbData;
    }

    /// <summary>The game shows no limited offer, and no ad for doubled levels, before it has been told their rules.</summary>
    public void Tell(ServerCall call, PbGameData data)
    {
        data.PurchaseMgr = Offers(call);
        data.AdBuffEvent.Config = SGameConfig.Inst.AdBuffEventConfig;
        data.AdBuffEvent.AccountId = data.VipPassEvent.AccountId = call.AccountId;
        if (data.NoAdEvent is { } pack) pack.AccountId = call.AccountId;
    }

    private static PbPurchaseMgr Offers(ServerCall call)
    {
        foreach (var offer in SPurchaseMgr.Inst.Purchases.Values) offer.OpenWindow(call.World.Now);
        var offers = SPurchaseMgr.Inst.PbData;
        foreach (var offer in offers.Purchases.Values) offer.Config = SPurchaseMgr.Inst.Purchases[offer.Uid].Config.PbData;
        return offers;
    }

    private static ECode TakeRules<TRequest>(ServerCall call, TRequest request)
    {
        SAdBuffEvent.Inst.Setup(SGameConfig.Inst.AdBuffEventConfig);
        return ECode.Succ;
    }

    private static PbPurchaseCreateResponse CreateOrder(ServerCall call, PbPurchaseCreateRequest request)
    {
        // A world that comes back from a copy is asked again, and must give out the same order: its receipt names it.
        var uid = Convert.ToHexStringLower(call.Digest)[..32];
        var order = new OrderRow
        {
            // Two devices of one account may ask alike.
            Uid = call.World.Database.Find<OrderRow>(uid) == null ? uid : Guid.NewGuid().ToString("N"),
            AccountId = call.AccountId,
            Type = request.PurchaseType,
            Item = request.PurchaseUid,
            At = call.At,
            Sku = SkuOf(request),
        };
        call.World.Database.Insert(order);
        return new PbPurchaseCreateResponse { OrderUid = order.Uid };
    }

    /// <summary>Empty for what costs no money.</summary>
    private static string SkuOf(PbPurchaseCreateRequest request) => request.PurchaseType switch
    {
        "noAdEvent" => SGameConfig.Inst.NoAdEventConfig.Sku,
        "vipPassEvent" => SGameConfig.Inst.VipPassEventConfig.Sku,
        "passEvent" => IPremiumPass.Current!.PremiumSku,
        _ => SPurchaseMgr.Inst.GetPurchase(request.PurchaseUid)!.Config.Sku,
    };

    /// <summary>Nobody may pay for what they could not be given.</summary>
    private static ECode CanOrder(string type, string item) => type switch
    {
        "purchase" => SPurchaseMgr.Inst.GetPurchase(item)?.CheckBuy() ?? ECode.PurchaseNotExist,
        "noAdEvent" => SNoAdEvent.Inst.IsActivated() ? ECode.EventActivated : ECode.Succ,
        "vipPassEvent" => SVipPassEvent.Inst.IsActivated() ? ECode.EventActivated : ECode.Succ,
        "passEvent" => IPremiumPass.Current is not { } pass || pass.PassUid != item || pass.PassEndAt < STime.ServerNowAt() ? ECode.EventClosed
            : pass.IsPremium ? ECode.EventActivated : ECode.Succ,
        _ => ECode.PurchaseNotExist,
    };

    private static ServerAnswer Delivery<TRequest, TReply>(SCommandRow<TRequest, TReply> row, string type, Func<TRequest, (string Order, string Receipt)> proof,
        Func<TRequest, OrderRow, ECode>? check = null, Func<OrderRow, TReply>? reply = null)
        where TRequest : class, IMessage<TRequest>, new() where TReply : class, IMessage<TReply>, new() => ServerAnswer.To(row,
        (call, request) =>
        {
            var order = Find(call, type, proof(request))!;
            order.ShippedAt = call.World.Now;
            call.World.Database.InsertOrReplace(order);
            return reply?.Invoke(order) ?? new TReply();
        },
        (call, request) => Check(call, type, proof(request), out var order) is var code && code == ECode.Succ ? check?.Invoke(request, order!) ?? code : code);

    /// <summary>
    /// A store may have forgotten the number of the order; its receipt names it, too. And the world that comes with a game may have
    /// been lost since: what its only player has paid by then still counts.
    /// </summary>
    private static OrderRow? Find(ServerCall call, string type, (string Order, string Receipt) proof)
    {
        var receipt = SReceipt.Open(proof.Receipt, call.World.Settings.AppSecret);
        var uid = proof.Order.Length > 0 ? proof.Order : receipt?.OrderUid ?? "";
        if (call.World.Database.Find<OrderRow>(uid) is { } known) return known;
        return call.World.Settings.IsShared || receipt == null || receipt.OrderUid != uid ? null
            : new OrderRow { Uid = uid, AccountId = call.AccountId, Type = type, Item = SPurchaseMgr.Inst.FindSku(receipt.Sku)?.Uid ?? "", Sku = receipt.Sku, At = receipt.PaidAt };
    }

    private static ECode Check(ServerCall call, string type, (string Order, string Receipt) proof, out OrderRow? order)
    {
        order = Find(call, type, proof);
        if (order == null || order.Type != type) return ECode.PurchaseNotExist;
        // The store keeps the payment for the account that made it.
        if (order.AccountId != call.AccountId) return (ECode)ERCode.WaitDev;
        if (order.ShippedAt > 0) return ECode.FakeOrderShipped;
        // What was paid for once is theirs, whatever the owner of the world has changed since.
        if (order.Sku.Length == 0 || call.IsAgain) return ECode.Succ;
        if (!call.World.Settings.AcceptsSimulatedReceipts || SReceipt.Open(proof.Receipt, call.World.Settings.AppSecret) is not { } receipt || receipt.OrderUid != order.Uid)
            return ECode.GooglePlayPayloadVerifyFail;
        return receipt.Sku == order.Sku ? ECode.Succ : ECode.SkuNotMatch;
    }
}
