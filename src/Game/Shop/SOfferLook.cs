using System.Globalization;

namespace tern.Game;

/// <summary>How offers are named and pictured, wherever they show.</summary>
internal static class SOfferLook
{
    public const string NoAdsIcon = "icons/icons/img_bundle_no_ads";
    private const string DefaultIcon = "img_pay_1";

    /// <summary>The price of the beginner bundle is said to be low, whatever it is.</summary>
    public static string Discount => SLocalization.Inst.GetFormattedText("mall.off", 80);

    public static string Icon(SPurchaseConfig? aOffer) => $"icons/icons/{(aOffer is { Icon.Length: > 0 } ? aOffer.Icon : DefaultIcon)}";

    /// <summary>What a product is called: by the pass or pack that it is, by its offer, or by the coins that it brings.</summary>
    public static string Name(string aSku)
    {
        var config = SGameConfig.Inst;
        if (aSku == config.NoAdEventConfig.Sku) return Text("viplong.s.shop.info");
        if (aSku == config.VipPassEventConfig.Sku) return Text("vip.s.title");
        if (aSku == config.PassEventConfig.PremiumSku) return Text("passevent.title");
        var offer = SPurchaseMgr.Inst.FindSku(aSku);
        if (offer is { Config.IsPack: true }) return Text($"pruchase.{offer.Uid}.desc");
        return offer?.Config.Rewards.FirstOrDefault(reward => reward.IsCoin)?.Amount.ToString("N0", CultureInfo.InvariantCulture) ?? "";
    }

    /// <summary>How much of a reward: "x3", or for how long.</summary>
    public static string Count(SReward aReward) => aReward.IsBuff ? SViewCtl.GetFormatTime(aReward.Amount) : $"x{aReward.Amount}";

    /// <summary>What is left until a moment of the server's clock: "5:12:40", with whole days before it.</summary>
    public static string Countdown(long aEndAt)
    {
        var left = (int)Math.Max(aEndAt - STime.ServerNowAt(), 0);
        return left < STime.SEC_PER_DAY ? SViewCtl.GetFormatCountDown(left) : SViewCtl.GetFormatBuffTime(left);
    }

    private static string Text(string key) => SLocalization.Inst.GetText(key);
}
