namespace tern.Game;

/// <summary>Why a purchase has brought nothing yet, for the player.</summary>
public enum EPurchaseNews
{
    /// <summary>Nothing was paid.</summary>
    Failed,

    /// <summary>It is not for sale, or not any more.</summary>
    Gone,

    /// <summary>The goods come later.</summary>
    Pending,

    /// <summary>It was paid, and the server refuses the receipt for good.</summary>
    Refused,
}

/// <summary>
/// The one way in which anything is bought: an order at the game server, the payment at the store, the server's word on the
/// receipt, the goods, and only then the store's confirmation. Wherever it is cut off, the store tells of the payment again.
/// </summary>
public sealed class SPurchaseFlow : SSingleton<SPurchaseFlow>
{
    /// <summary>Above it the server has decided, and would decide so again.</summary>
    private const int LastOpenCode = 1000;

    // Each is shown to the player once, however often the store tells of it.
    private readonly HashSet<string> finished = [];
    private bool isBuying;

    /// <summary>Goods of an order have come while nobody waited for it.</summary>
    public event Action<SRewardPackage>? DeliveredLate;

    /// <summary>The same for the better track of the pass, which brings no goods but opens gifts there.</summary>
    public event Action? PremiumCameLate;

    /// <summary>A purchase ends without its goods.</summary>
    public event Action<EPurchaseNews>? Told;

    /// <summary>Buys an offer, or takes a free one. True when its goods are there.</summary>
    public async Task<bool> PurchaseGoods(SPurchase aPurchase, bool aAd)
    {
        var order = new PaidOrder(SPaidKind.Goods, aPurchase.Uid, aPurchase.Config.Sku, aPurchase.Config);
        if (!await Buy(order)) return false;
        if (SGame.Exist()) SGame.Inst.OnPurchase(aPurchase.Uid, aPurchase.Config, aAd);
        return true;
    }

    public Task<bool> ActivateNoAdEvent() => Buy(SPaidKind.NoAds, SPaidKind.NoAds.PayType, SNoAdEvent.Inst.Config.Sku);

    public Task<bool> ActivateVipPassEvent() => Buy(SPaidKind.VipPass, SPaidKind.VipPass.PayType, SVipPassEvent.Inst.Config.Sku);

    public Task<bool> PassEventPremium() => Buy(SPaidKind.Premium, IPremiumPass.Current?.PassUid ?? "", IPremiumPass.Current?.PremiumSku ?? "");

    /// <summary>Takes what the store tells outside of a purchase: paid at last, or never confirmed in an earlier run.</summary>
    public async Task TakeResult(PurchaseResult aResult)
    {
        logger.Debug($"PurchaseResultCallback: code={aResult.Code}, sku={aResult.sku}");
        if (aResult.Code != EPurchaseCode.Sucessed) return;
        var owner = aResult.purchase is { Owner.Length: > 0 } told ? told.Owner : aResult.info?.Owner();
        if (owner != null && owner != PurchaseInfo.OwnerOf(SServer.Inst.SelectServerUid, SPlayer.Inst.AccountId))
        {
            logger.Error($"Purchase of {aResult.sku} belongs to another account and waits for it.");
            return;
        }
        if (OrderOf(aResult) is not { } order)
        {
            logger.Error($"Purchase of {aResult.sku} waits: nothing here is sold as it.");
            return;
        }
        await Deliver(order, aResult.receipt, true);
    }

    /// <summary>None when nothing is known that the product could be.</summary>
    private static PaidOrder? OrderOf(PurchaseResult result)
    {
        var (info, sku) = (result.info, result.sku);
        var (kind, offers, uid) = (SPaidKind.Find(info?.payType ?? "", sku), SPurchaseMgr.Inst, info?.payUid ?? "");
        var offer = (kind == SPaidKind.Goods ? offers.GetPurchase(uid) : null) ?? offers.FindSku(sku);
        if (kind == SPaidKind.Goods && offer == null) return null;
        return new PaidOrder(kind, kind == SPaidKind.Goods ? offer!.Uid : uid, sku, offer?.Config)
        {
            OrderUid = info?.sOrderUid ?? result.purchase?.OrderUid ?? "",
        };
    }

    private async Task<bool> Buy(SPaidKind kind, string uid, string sku)
    {
        if (kind.Refusal() is not { } reason) return await Buy(new PaidOrder(kind, uid, sku, SGameConfig.Inst.FindPurchaseWithSku(sku)));
        logger.Error($"{kind.Title(new PaidOrder(kind, uid, sku, null))} Failed. Because {reason}");
        Told?.Invoke(EPurchaseNews.Gone);
        return false;
    }

    private async Task<bool> Buy(PaidOrder order)
    {
        var title = order.Kind.Title(order);
        if (isBuying)
        {
            logger.Error($"{title} Failed. Because another purchase is under way");
            return false;
        }
        isBuying = true;
        try
        {
            if (order.Offer == null)
            {
                logger.Error($"{title} Failed. Because no offer sells it");
                Told?.Invoke(EPurchaseNews.Gone);
                return false;
            }
            if (order.Offer.IsDollar && !SIapMgr.Inst.IsInitialized)
            {
                logger.Error($"{title} Failed. Because Iap Mgr is not Initialized");
                Told?.Invoke(EPurchaseNews.Failed);
                return false;
            }
            if (await CreateOrder(order) is not { } uid) return false;
            order = order with { OrderUid = uid };
            if (!order.Offer.IsDollar) return await Deliver(order, "", false);
            return await Pay(order) is { } receipt && await Deliver(order, receipt, false);
        }
        finally
        {
            isBuying = false;
        }
    }

    private async Task<string?> CreateOrder(PaidOrder order)
    {
        var reply = await SCommandService.Inst.CmdPurchaseCreate(order.Kind.PayType, order.Uid, "");
        if (reply is { Success: true })
        {
            logger.Debug("Create Purchase Order Success. OrderUid: " + reply.PbCmdResponse.OrderUid);
            return reply.PbCmdResponse.OrderUid;
        }
        logger.Error(reply == null
            ? "Create Purchase Order Failed. Because Purchase Create Error."
            : $"Create Purchase Order Failed. Because Purchase Create Failed. Code: {reply.PbResponse.Code}, ErrMsg: {reply.PbResponse.ErrMsg}");
        Told?.Invoke(reply?.PbResponse.Code > LastOpenCode ? EPurchaseNews.Gone : EPurchaseNews.Failed);
        return null;
    }

    /// <summary>The receipt; none when it was not paid, or not yet.</summary>
    private async Task<string?> Pay(PaidOrder order)
    {
        SPurchaseReports.Checkout(order);
        var result = await SIapMgr.Inst.PurchaseAsync(new PurchaseInfo
        {
            sku = order.Sku,
            userId = SPlayer.Inst.AccountId,
            serverUid = SServer.Inst.SelectServerUid,
            payType = order.Kind.PayType,
            payUid = order.Uid,
            sOrderUid = order.OrderUid,
        });
        var isPaid = result.Code == EPurchaseCode.Sucessed;
        var title = order.Kind.Title(order);
        if (isPaid) logger.Debug($"{title} Success");
        else logger.Error($"{title} Failed, Code: {result.Code}");
        SPurchaseReports.Log(order.Kind.StoreEvent, isPaid, order.Kind.StoreFacts(order));
        if (!isPaid)
        {
            // What is locked has been ordered before, and waits to be paid or confirmed.
            Told?.Invoke(result.Code is EPurchaseCode.Deferred or EPurchaseCode.Locked ? EPurchaseNews.Pending : EPurchaseNews.Failed);
            return null;
        }
        SPurchaseReports.Paid(order.Offer!, result.transactionID, order.Kind == SPaidKind.Goods ? order.Uid : order.Kind.ContentType);
        return result.receipt;
    }

    /// <summary>Lets the server look at the receipt. The goods come with its reply; the store hears of it when they are saved.</summary>
    private async Task<bool> Deliver(PaidOrder order, string receipt, bool late)
    {
        var (title, key) = (order.Kind.Title(order), SPaidOrders.KeyOf(order.OrderUid, receipt));
        // The store has not heard that the goods arrived, but the player has seen them.
        if (SPaidOrders.Inst.IsDelivered(key)) finished.Add(key);
        if (await order.Kind.Ask(order, receipt, SPaidOrders.Inst.Salt(key)) is not { } verdict)
        {
            logger.Error($"{title} Verify Request Failed.");
            Forget(order);
            if (!late) Told?.Invoke(NewsOf(order, 0));
            return false;
        }
        if (verdict.IsPending)
        {
            // Nobody is kept waiting, but the reply still counts.
            if (!late) Told?.Invoke(EPurchaseNews.Pending);
            FinishLater(order, key).Forget();
            return false;
        }
        if (verdict.IsDelivered)
        {
            Finish(order, key, late);
            return true;
        }
        var (code, message) = (verdict.Reply.Code, verdict.Reply.ErrMsg);
        logger.Error($"{title} Verify Failed, Code: {code}, ErrMsg: {message}");
        if (code > LastOpenCode)
        {
            SPaidOrders.Inst.Drop(key);
            SIapMgr.Inst.ConfirmPendingPurchase(order.Sku);
        }
        Forget(order);
        // What is still open is told of at each start until it is decided: once is enough for the player.
        if (NewsOf(order, code) is var news && (!late || news == EPurchaseNews.Refused)) Told?.Invoke(news);
        if (code > LastOpenCode || late || order.Kind != SPaidKind.Goods)
        {
            var facts = order.Kind != SPaidKind.Goods ? [("purchase_sku", order.Sku)]
                : late ? [("purchase_uid", order.Uid), ("purchase_sku", order.Sku)] : order.Kind.VerifyFacts(order, late);
            SPurchaseReports.Log(order.Kind.VerifyEvent, false, [.. Late(late), .. facts, ("verify_code", code), ("verify_err_msg", message)]);
        }
        return false;
    }

    /// <summary>Nobody fetches a free order again; what is paid the store brings back.</summary>
    private static void Forget(PaidOrder order)
    {
        if (order.Sku.Length == 0) SPaidOrders.Inst.Drop(order.OrderUid);
    }

    /// <summary>Why an order whose receipt was shown has brought no goods.</summary>
    private static EPurchaseNews NewsOf(PaidOrder order, int code) =>
        order.Sku.Length == 0 ? code > LastOpenCode ? EPurchaseNews.Gone : EPurchaseNews.Failed : code > LastOpenCode ? EPurchaseNews.Refused : EPurchaseNews.Pending;

    private async Task FinishLater(PaidOrder order, string key)
    {
        await SPaidOrders.Inst.WhenDelivered(key);
        Finish(order, key, true);
    }

    private void Finish(PaidOrder order, string key, bool late)
    {
        SPlayer.Inst.Save();
        if (order.Sku.Length > 0) SIapMgr.Inst.ConfirmPendingPurchase(order.Sku);
        logger.Debug($"{order.Kind.Title(order)} Verify Request Success.");
        SPurchaseReports.Log(order.Kind.VerifyEvent, true, [.. Late(late), .. order.Kind.VerifyFacts(order, late)]);
        if (!finished.Add(key) || !late) return;
        if (order.Kind == SPaidKind.Premium) PremiumCameLate?.Invoke();
        else if (order.Kind.Package(order) is { TotalRewards.Count: > 0 } package) DeliveredLate?.Invoke(package);
    }

    private static (string, object)[] Late(bool late) => late ? [("t", 1)] : [];
}
