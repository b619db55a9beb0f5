using Google.Protobuf;
using Harbor.Pbs;

namespace tern.Game;

/// <summary>What the server has said about an order.</summary>
internal readonly record struct OrderVerdict(PbResponse Reply, bool IsDelivered, bool IsPending);

/// <summary>An order on its way: what is bought, and as which kind.</summary>
/// <param name="Kind">One of <see cref="SPaidKind.All"/>.</param>
/// <param name="Uid">Which one of its kind.</param>
/// <param name="Sku">The product; empty for what costs no money.</param>
/// <param name="Offer">The offer that sells it; none where the catalogue has lost it.</param>
internal sealed record PaidOrder(SPaidKind Kind, string Uid, string Sku, SPurchaseConfig? Offer)
{
    /// <summary>At the game server.</summary>
    public string OrderUid { get; init; } = "";

    public SPurchase? Purchase => Kind == SPaidKind.Goods ? SPurchaseMgr.Inst.GetPurchase(Uid) : null;
}

/// <summary>
/// One kind of thing that is sold for money. All take the same way: an order, the store, the server's word, the goods. What
/// differs stands in these rows.
/// </summary>
internal sealed class SPaidKind
{
    public static readonly SPaidKind Goods = new("purchase")
    {
        Title = static order => $"Purchase: {order.Uid}->{order.Sku}",
        ContentType = "shop",
        StoreEvent = "purchase",
        VerifyEvent = "purchaseVerify",
        Ask = static (order, payload, salt) => Verdict(SCommandService.Inst.CmdPurchaseVerify(order.Uid, order.OrderUid, payload, salt)),
        StoreFacts = static order => OfferFacts(order),
        VerifyFacts = static (order, _) => OfferFacts(order),
    };

    public static readonly SPaidKind NoAds = new("noAdEvent")
    {
        Title = static _ => "ActivateNoAdEvent",
        ContentType = "no_ad_event",
        StoreEvent = "activateNoAdEvent",
        VerifyEvent = "noAdEventVerify",
        Refusal = static () => !SNoAdEvent.Inst.CheckConditions(false) ? "conditions not met" : SNoAdEvent.Inst.IsActivated() ? "event activated" : null,
        Ask = static (order, payload, salt) => Verdict(SCommandService.Inst.CmdNoAdEventActivate(order.OrderUid, payload, "", salt)),
        StoreFacts = static order => [("sku", order.Sku)],
        VerifyFacts = static (order, _) => [("purchase_sku", order.Sku)],
    };

    public static readonly SPaidKind VipPass = new("vipPassEvent")
    {
        Title = static _ => "ActivateVipPassEvent",
        ContentType = "vip_pass_event",
        StoreEvent = "activateVipPassEvent",
        VerifyEvent = "vipPassEventVerify",
        Refusal = static () => !SVipPassEvent.Inst.CheckConditions(false) ? "conditions not met" : SVipPassEvent.Inst.IsActivated() ? "event activated" : null,
        Ask = static (order, payload, salt) => Verdict(SCommandService.Inst.CmdVipPassEventActivate(order.OrderUid, payload, "", salt)),
        StoreFacts = static order => [("sku", order.Sku)],
        VerifyFacts = static (order, _) => [("buff_duration", SVipPassEvent.Inst.EndAt - STime.ServerNowAt()), ("purchase_sku", order.Sku)],
    };

    public static readonly SPaidKind Premium = new("passEvent")
    {
        Title = static _ => "PassEventPremium",
        ContentType = "pass_event",
        StoreEvent = "passEventPremium",
        VerifyEvent = "passEventPremiumVerify",
        Refusal = static () => IPremiumPass.Current == null ? "no pass is running" : null,
        Ask = static (order, payload, _) => Verdict(SCommandService.Inst.CmdPassEventPremium(order.OrderUid, payload, "")),
        StoreFacts = static order => [("instance_uid", order.Uid)],
        VerifyFacts = static (order, late) =>
        [
            ("buff_duration", IPremiumPass.Current is { } pass ? pass.PassEndAt - STime.ServerNowAt() : 0), ("purchase_sku", order.Sku),
            (late ? "instance_id" : "instance_uid", IPremiumPass.Current?.PassUid ?? ""),
        ],
    };

    public static readonly IReadOnlyList<SPaidKind> All = [Goods, Premium, VipPass, NoAds];

    private SPaidKind(string payType) => PayType = payType;

    /// <summary>As orders name it.</summary>
    public string PayType { get; }

    /// <summary>How the log names an order.</summary>
    public required Func<PaidOrder, string> Title { get; init; }

    /// <summary>As partners are told of it.</summary>
    public required string ContentType { get; init; }

    // Events are these words with "Success" or "Failed".
    public required string StoreEvent { get; init; }
    public required string VerifyEvent { get; init; }

    /// <summary>Why it cannot be ordered now; none when it can.</summary>
    public Func<string?> Refusal { get; init; } = static () => null;

    /// <summary>Asks the server to deliver. None when the command could not be stored.</summary>
    public required Func<PaidOrder, string, uint, Task<OrderVerdict?>> Ask { get; init; }

    public required Func<PaidOrder, IEnumerable<(string, object)>> StoreFacts { get; init; }

    /// <summary>The second value is true for an order that arrives outside of a purchase.</summary>
    public required Func<PaidOrder, bool, IEnumerable<(string, object)>> VerifyFacts { get; init; }

    /// <summary>What the player has been given for an order.</summary>
    public SRewardPackage? Package(PaidOrder order) => this == Goods ? order.Purchase?.RewardPackage
        : this == NoAds ? SNoAdEvent.Inst.RewardPackage
        : this == VipPass ? SVipPassEvent.Inst.RewardPackage : null;

    /// <summary>The kind that sells a product, by its name in an order, or by the product where the order has none that is known.</summary>
    public static SPaidKind Find(string payType, string sku)
    {
        var config = SGameConfig.Inst;
        return payType == "monthlyPassEvent" ? VipPass
            : All.FirstOrDefault(kind => kind.PayType == payType) is { } named ? named
            : sku == config.NoAdEventConfig.Sku ? NoAds
            : sku == config.VipPassEventConfig.Sku ? VipPass
            : sku == config.PassEventConfig.PremiumSku ? Premium : Goods;
    }

    private static (string, object)[] OfferFacts(PaidOrder order)
    {
        var offer = order.Purchase;
        return
        [
            ("purchase_uid", order.Uid), ("purchase_sku", order.Sku), ("purchase_begin_at", offer?.BeginAt ?? 0),
            ("purchase_end_at", offer?.EndAt ?? 0), ("purchase_times", offer?.Times ?? 0), ("purchase_day_times", offer?.DayTimes ?? 0),
        ];
    }

    private static async Task<OrderVerdict?> Verdict<TReply>(Task<CmdResponseMessage<TReply>?> asked) where TReply : class, IMessage<TReply>, new() =>
        await asked is { } answer ? new OrderVerdict(answer.PbResponse, answer.VerifySuccess, answer.IsPending) : null;
}
