namespace tern.Game;

/// <summary>Offers the pack that ends the ads.</summary>
public sealed class SVipLongWindow : SOfferWindow<SVipLongWindow, SUIVipLong>
{
    private const string ShownKey = "no_ad_display_at";

    private protected override SOffer? Offer => SNoAdEvent.Inst.IsActivated() ? null : SOffer.NoAds;

    private protected override SUIPriceButton BuyButton => UI.m_buttonBuy;

    private protected override UiButton CloseButton => UI.m_buttonClose;

    /// <param name="aContinue">The player was on the way somewhere; closing the window goes on there.</param>
    public static Task<EOfferEnd> Open(bool aContinue) => Ask();

    /// <summary>Now and then an ad between levels is preceded by the offer to have none.</summary>
    public static async Task OpenBeforeAd()
    {
        var (shown, now) = (SDefine.CachePreferences, STime.NowAt());
        if (!SAdFlow.MeetsAds || SPlayer.Inst.IsExemptAd() || !SOffer.IsNoAdsOnSale) return;
        if (now - shown.GetInt(ShownKey) is >= 0 and var quiet && quiet < SServerConfig.Inst.NoAdDisplayCd) return;
        shown.SetInt(ShownKey, (int)now);
        shown.Save();
        // The coins of the win shall not fly over it.
        await SViewCtl.gainItemManage.Landed();
        await Open(true);
    }

    private protected override void Fill(SOffer offer) => SGainItemView.Fill(UI.m_rewardList, offer.Rewards);
}
