namespace tern.Game;

// The one place where the game asks for ads.
public sealed partial class SViewCtl
{
    public IAds Ads { get; set; } = new SSimulatedAds();

    /// <summary>Doubles what is won for a while.</summary>
    public IAdBuffOffer AdBuff { get => field ?? SAdBuffEvent.Inst; set; }

    /// <summary>Shows an ad that the player has asked for. Without one to show, the player is told.</summary>
    public async Task<ShowRewardedAdResult> ShowRewardedAd(string aAdPlace)
    {
        logger.DebugFormat("ShowRewardedAd: {0}", aAdPlace);
        var result = await Ads.ShowRewarded(aAdPlace);
        if (result.Revenue > 0) SPlayer.Inst.AddAdRevenue(result.Revenue);
        if (result.Code == EShowRewardedAdCode.AdNotReady) addTip(SLocalization.Inst.GetText("ad_not_ready"));
        return result;
    }

    /// <summary>An ad between two screens, for players who have come far enough and have not paid to be without.</summary>
    public async Task<bool> ShowInterstitialAd(string aAdPlace)
    {
        var player = SPlayer.Inst;
        if (!player.CheckConditions(SServerConfig.Inst.InterstitialAdConditions)) return false;
        return player.IsExemptAd() || await Ads.ShowInterstitial(aAdPlace);
    }
}
