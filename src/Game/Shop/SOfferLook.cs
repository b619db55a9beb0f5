using System.Globalization;

namespace tern.Game;

/// <summary>How offers are named and pictured, wherever they show.</summary>
internal static class SOfferLook
{
    private const string DefaultIcon = "img_pay_1";

    public static string Icon(SPurchaseConfig? aOffer) => $"icons/icons/{(aOffer is { Icon.Length: > 0 } ? aOffer.Icon : DefaultIcon)}";

    /// <summary>What a product is called: by the pass or pack that it is, by its offer, or by the coins that it brings.</summary>
    public static string Name(string aSku)
    {
        var config = SGameConfig.Inst;
        if (aSku == config.NoAdEventConfig.Sku) return Text("viplong.s.shop.info");
        if (aSku == config.VipPassEventConfig.Sku) return Text("vip.s.title");
        var offer = SPurchaseMgr.Inst.FindSku(aSku);
        if (offer is { Config.IsPack: true }) return Text($"pruchase.{offer.Uid}.desc");
        return offer?.Config.Rewards.FirstOrDefault(reward => reward.IsCoin)?.Amount.ToString("N0", CultureInfo.InvariantCulture) ?? "";
    }

    private static string Text(string key) => SLocalization.Inst.GetText(key);
}
