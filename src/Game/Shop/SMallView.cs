using System.ComponentModel;

namespace tern.Game;

/// <summary>
/// The shop: free coins, packs and coins for money, as the catalogue has them. It is a page of the hall, and lies over
/// everything for a player who lacks coins. Rows and cards are made once and used again.
/// </summary>
public sealed class SMallView : SScreen<SUIMall>, IOfferDisplay
{
    public static readonly SHallFeature Row = new("toggleShop", EGuideType.Normal)
    {
        Page = static flow => flow.uiShop,
        IsOpen = static () => true,
        Prepare = static () => Flow.uiShop.Prepare<SUIMall>(),
        Tick = static () => Flow.ShowLateNews(),
        Badge = static () => Daily is { DayTimes: 0 } ? SHallFeature.Mark : null,
    };

    private readonly List<SMallItemView> payList = [];
    private readonly List<SMallGiftItemView> giftList = [];
    private readonly List<(SPurchase? Offer, PbPurchaseConfig? As)> shown = [];
    private int rows, cards, packs;

    private static SViewCtl Flow => SViewCtl.Inst;

    private static SHallTopViewModel Counters => SUICtl.Inst.HallTopViewModel;

    /// <summary>Nothing that was won or bought is on its way.</summary>
    private static bool IsAtRest => !SViewCtl.gainItemManage.IsFlying && !Flow.uiPurchaseClaim.Active;

    /// <summary>It lies over everything, with a purse of its own.</summary>
    private bool IsOver => Root == Flow.uiShopShow;

    /// <summary>The free coins of the day; only the first such offer counts.</summary>
    private static SPurchase? Daily =>
        SPurchaseMgr.Inst.Purchases.Values.Where(static offer => offer.Config.Type == SPurchaseConfig.TYPE_DAILY).Min()
            is { Displayable: true, Config.Rewards.Count: > 0 } daily ? daily : null;

    /// <summary>What is for sale now has changed, or what the player owns.</summary>
    public void Refresh()
    {
        var offers = Offers().Select(static offer => (offer, offer?.Config.PbData)).ToList();
        if (offers.SequenceEqual(shown))
        {
            foreach (var row in payList) row.UpdateTime();
            foreach (var card in giftList) card.UpdateTime();
        }
        else InitShopView(offers.Select(static row => row.offer));
    }

    void IOfferDisplay.RefreshOffers() => Refresh();

    private void InitShopView(IEnumerable<SPurchase?> offers)
    {
        shown.Clear();
        rows = cards = packs = 0;
        foreach (var offer in offers) Add(offer);
        foreach (var row in payList.Skip(rows)) row.Node.Visible = false;
        foreach (var card in giftList.Skip(cards)) card.Node.Visible = false;
    }

    protected internal override void OnCreate()
    {
        UI.m_place.Set(IsOver);
        UI.m_buttonClose.Command = new UiCommand(Root.Hide);
        // What scrolls out of sight fades into the wall.
        UI.m_scroll.Scrolled += () => UI.m_edge.Alpha = Math.Clamp(UI.m_scroll.Offset / UI.m_edge.Height, 0, 1);
        FillAhead().Forget();
    }

    protected internal override void OnShow()
    {
        UI.m_scroll.ScrollTo(0, 0);
        if (!IsOver) return;
        // In a level nobody has looked at the counters.
        if (IsAtRest) Counters.Init();
        Counters.PropertyChanged += OnCounted;
        SHallTopView.ShowCoins(UI.m_goCoin);
    }

    protected internal override void OnHide() => Counters.PropertyChanged -= OnCounted;

    protected override void OnSecond()
    {
        if (IsOver) Counters.Follow(IsAtRest);
        Refresh();
    }

    private void OnCounted(object? sender, PropertyChangedEventArgs change) => SHallTopView.ShowCoins(UI.m_goCoin);

    /// <summary>In the order of the page; none stands for the pack that ends the ads.</summary>
    private static IEnumerable<SPurchase?> Offers()
    {
        if (Daily is { } daily) yield return daily;
        if (SOffer.IsNoAdsOnSale) yield return null;
        var bundle = SPurchaseMgr.Inst.BeginnerBundle;
        // A server may send an offer before its goods.
        foreach (var offer in SPurchaseMgr.Inst.Purchases.Values.OrderBy(offer => offer != bundle).ThenBy(static offer => offer.Config.Sort))
            if (offer.Displayable && offer.Config.Type != SPurchaseConfig.TYPE_DAILY && offer.Config.Rewards.Count > 0) yield return offer;
    }

    /// <summary>A page that is made before the player comes to it fills up meanwhile, with an offer in each frame.</summary>
    private async Task FillAhead()
    {
        foreach (var offer in Offers().ToList())
        {
            await STask.DelayFrame(1);
            if (Root.Active || UI.IsDestroyed) return;
            Add(offer);
        }
    }

    private void Add(SPurchase? offer)
    {
        shown.Add((offer, offer?.Config.PbData));
        if (offer is { Config.IsPack: false })
        {
            if (rows == payList.Count) payList.Add(new SMallItemView());
            payList[rows].SetData(offer);
            Put(payList[rows++].Node, rows + cards);
            return;
        }
        if (cards == giftList.Count) giftList.Add(new SMallGiftItemView());
        if (offer == null) giftList[cards].SetAdData();
        else giftList[cards].SetData(offer, offer.Config.IsNewGift ? 0 : packs++);
        Put(giftList[cards++].Node, rows + cards);
    }

    /// <summary>The first place belongs to the room above the offers.</summary>
    private void Put(UiComponent node, int place)
    {
        UI.m_goItemInfo.Insert(place, node);
        node.Visible = true;
    }
}
