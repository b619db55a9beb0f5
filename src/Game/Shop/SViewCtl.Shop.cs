namespace tern.Game;

// The ways to buy something, for the screens.
public sealed partial class SViewCtl
{
    private static readonly string[] SkuConf =
    [
        "tern.new.4.99", "tern.general.9.99", "tern.general.29.99", "tern.general.49.99", "tern.general.99.99", "tern.pack.9.99", "tern.pack.29.99",
        "tern.pack.49.99", "tern.pack.99.99",
    ];

    private readonly Dictionary<string, UiGate> offerGates = [];
    private readonly Queue<Action> lateNews = [];
    private SOwned owned;

    public SPurchaseClaimView PurchaseClaim => uiPurchaseClaim.View<SPurchaseClaimView>();

    /// <summary>Buys an offer, or takes a free one; true when its goods are there.</summary>
    /// <param name="aPurchase">The offer.</param>
    /// <param name="aAd">It was paid by watching an ad.</param>
    /// <param name="aAdRevenue">What that ad earned; its own report tells it.</param>
    public Task<bool> PurchaseGoods(SPurchase aPurchase, bool aAd, double aAdRevenue) => Send(SPurchaseFlow.Inst.PurchaseGoods(aPurchase, aAd));

    public Task<bool> ActivateNoAdEvent() => Send(SPurchaseFlow.Inst.ActivateNoAdEvent());

    public Task<bool> ActivateVipPassEvent() => Send(SPurchaseFlow.Inst.ActivateVipPassEvent());

    public Task<bool> PassEventPremium() => Send(SPurchaseFlow.Inst.PassEventPremium());

    /// <summary>Fetches one day of the VIP pass; false when it cannot be fetched now.</summary>
    public bool ClaimVipPassEventRewards(string aDayKey)
    {
        var pass = SVipPassEvent.Inst;
        var refusal = !pass.IsActivated() ? "MonthlyPassEvent not activate"
            : pass.GetDay(aDayKey) is not { } day ? $"DayKey: {aDayKey} is not exists"
            : day.Received ? $"DayKey: {aDayKey} received"
            : day.DayIndex > pass.CurrentDayIndex() ? $"DayKey: {aDayKey} is not met" : null;
        if (refusal == null) return pass.Claim(aDayKey);
        logger.Error(refusal);
        return false;
    }

    /// <summary>Asks the server what the player has taken of the offers.</summary>
    public async Task<bool> LoadPurchases()
    {
        if (await SCommandService.Inst.LoadPurchaseList() is not { } reply) return false;
        SPurchaseMgr.Inst.Setup(reply);
        return true;
    }

    /// <summary>Shared by all that sells the same thing.</summary>
    internal UiGate GateOf(string offer) => offerGates.TryGetValue(offer, out var gate) ? gate : offerGates[offer] = new UiGate();

    /// <summary>
    /// What became of a payment while nobody waited for it is shown when the player is in the hall and has time: its goods,
    /// the pass that it has opened, or the help desk, which alone can still help with a receipt that the server refuses.
    /// </summary>
    internal void ShowLateNews()
    {
        if (lateNews.Count > 0 && IsHallAtRest) lateNews.Dequeue()();
    }

    /// <summary>Something has been bought: what is no longer for sale goes from the screens at once.</summary>
    internal void RefreshOffers()
    {
        owned = SOwned.Now;
        foreach (var root in roots.Where(static root => root.Active)) (root.View<SScreen>() as IOfferDisplay)?.RefreshOffers();
        foreach (var window in GlobalWindowManager.Find(true).OfType<IOfferDisplay>()) window.RefreshOffers();
    }

    /// <summary>Once a second: what is open follows what the player owns.</summary>
    internal void FollowOwned()
    {
        if (owned != SOwned.Now) RefreshOffers();
    }

    /// <summary>The price text of a product by its short name; empty for one that is not listed.</summary>
    public string GetSku(string aSkuKey)
    {
        if (SkuConf.Contains(aSkuKey)) return SPurchaseConfig.SkuPriceString(aSkuKey)[1..];
        logger.Debug("aSkuKey Err:" + aSkuKey);
        return "";
    }

    private void ListenToShop()
    {
        var shop = SPurchaseFlow.Inst;
        shop.DeliveredLate += package => lateNews.Enqueue(() => SPurchaseClaimView.Open(package).Forget());
        shop.PremiumCameLate += () =>
        {
            // Who looks at the pass sees it there.
            if (!uiPassEvent.Active) lateNews.Enqueue(uiPassEvent.Show);
        };
        shop.Told += news =>
        {
            Tell(news);
            if (news == EPurchaseNews.Refused && !lateNews.Contains(AskHelpDesk)) lateNews.Enqueue(AskHelpDesk);
        };
    }

    private void AskHelpDesk() => Ask().Forget();

    private async Task Ask()
    {
        await SFeedBackWindow.Open();
        Tell(EPurchaseNews.Refused);
    }

    private void Tell(EPurchaseNews news) => addTip(SLocalization.Inst.GetText(news switch
    {
        EPurchaseNews.Pending => "store.pending",
        EPurchaseNews.Gone => "store.limit",
        EPurchaseNews.Refused => "store.refused",
        _ => "store.failed",
    }));
}
