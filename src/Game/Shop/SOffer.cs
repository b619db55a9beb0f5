namespace tern.Game;

/// <summary>
/// Something for sale as the screens know it, wherever it is offered. All buttons that sell the same thing rest while one of
/// them buys it, and live again whatever becomes of the purchase.
/// </summary>
/// <param name="Uid">Which one it is.</param>
/// <param name="Price">As the player reads it.</param>
/// <param name="Rewards">What it brings.</param>
/// <param name="Package">The same, opened by the purchase.</param>
/// <param name="Pay">Buys it; true when its goods are there.</param>
internal sealed record SOffer(string Uid, string Price, List<SReward> Rewards, Func<SRewardPackage> Package, Func<Task<bool>> Pay)
{
    public static SOffer NoAds => new("noAdEvent", SNoAdEvent.Inst.Config.PriceString, SNoAdEvent.Inst.Config.Rewards,
        static () => SNoAdEvent.Inst.RewardPackage, Flow.ActivateNoAdEvent);

    public static SOffer VipPass => new("vipPassEvent", SVipPassEvent.Inst.Config.PriceString, SVipPassEvent.Inst.Config.Rewards,
        static () => SVipPassEvent.Inst.RewardPackage, Flow.ActivateVipPassEvent);

    /// <summary>Whether the pack that ends the ads is worth offering: a running pass keeps them away already.</summary>
    public static bool IsNoAdsOnSale
    {
        get
        {
            var pass = SVipPassEvent.Inst;
            return (!pass.IsActivated() || pass.IsAllClaimed()) && SNoAdEvent.Inst.CheckConditions(true) && !SNoAdEvent.Inst.IsActivated();
        }
    }

    public int Coins => SReward.CoinsIn(Rewards);

    public IEnumerable<SReward> Goods => Rewards.Where(static reward => !reward.IsCoin);

    private static SViewCtl Flow => SViewCtl.Inst;

    public static SOffer Of(SPurchase aPurchase) => new(aPurchase.Uid, aPurchase.Config.PriceString, aPurchase.Config.Rewards,
        () => aPurchase.RewardPackage, () => Flow.PurchaseGoods(aPurchase, false, 0));

    /// <summary>For a button that sells it.</summary>
    /// <param name="aBought">Shows the player what has come; without it that happens over everything.</param>
    public UiCommand NewCommand(Func<SRewardPackage, Task>? aBought = null) => new(async () =>
    {
        if (!Flow.GetIsConnected(true) || !await Pay()) return;
        Flow.RefreshOffers();
        (aBought ?? SPurchaseClaimView.Open)(Package()).Forget();
    }, Flow.GateOf(Uid));
}
