namespace tern.Game;

/// <summary>Decides whether the player sees an ad, and tells the server and the log of it.</summary>
internal sealed class SAdFlow(SViewCtl aScreens)
{
    /// <summary>What a tester's ad is worth, so that it shows among the others.</summary>
    private const double TesterRevenue = -100;

    /// <summary>The player has come far enough for ads that nobody asks for.</summary>
    public static bool MeetsAds => SPlayer.Inst.CheckConditions(SServerConfig.Inst.InterstitialAdConditions);

    private static SMax Network => SMax.Inst;

    private static readonly ILog logger = LogManager.GetLogger(typeof(SAdFlow));

    /// <summary>Shows an ad that the player has asked for. Without one to show, the player is told.</summary>
    public async Task<ShowRewardedAdResult> ShowRewardedAd(string aAdPlace)
    {
        var request = new AdRequest("Rewarded", aAdPlace);
        if (STester.Inst.EnableExemptAd)
        {
            request.Log("adExempt");
            return new ShowRewardedAdResult(EShowRewardedAdCode.ReceivedReward, Revenue: TesterRevenue);
        }
        request.Begin();
        if (!Network.IsRewardedAdReady()) return await FillRewardedAd(request);
        var result = await Network.ShowRewardedAdAsync(request.Guid, aAdPlace);
        if (result.Code == EShowRewardedAdCode.ReceivedReward)
        {
            request.Done(result.Network, result.Revenue, result.RevenuePrecision);
            return result;
        }
        logger.Error("Ad Error: " + result.Code);
        request.Log("adFailed", ("adCode", result.Code));
        return result;
    }

    /// <summary>An ad between two screens, for players who have come far enough and have not paid to be without.</summary>
    /// <param name="aAdPlace">Where it comes up.</param>
    /// <param name="aGuid">The request of a rewarded ad that it stands in for; then everybody sees it.</param>
    public async Task<bool> ShowInterstitialAd(string aAdPlace, string aGuid = "")
    {
        if (aGuid.Length == 0 && !MeetsAds) return false;
        var request = new AdRequest("Interstitial", aAdPlace) { FillGuid = aGuid };
        if (SPlayer.Inst.IsExemptAd() || STester.Inst.EnableExemptAd)
        {
            request.Log("adExempt");
            return true;
        }
        request.Begin();
        if (!Network.IsInterstitialAdReady())
        {
            request.Log("adNotReady");
            return false;
        }
        // The player shall see it arrive.
        await SViewCtl.gainItemManage.Landed();
        var result = await Network.ShowInterstitialAdAsync(request.Guid, aAdPlace);
        if (result.Code < EShowInterstitialAdCode.AdDisplayed)
        {
            request.Log("adFailed", ("adCode", result.Code));
            return false;
        }
        request.Done(result.Network, result.Revenue, result.RevenuePrecision);
        return true;
    }

    /// <summary>No ad is loaded: another kind may stand in.</summary>
    private async Task<ShowRewardedAdResult> FillRewardedAd(AdRequest request)
    {
        request.Log("adNotReady");
        if (SServerConfig.Inst.EnableInterstitialAdFillRewardAd)
        {
            request.Log("interstitialAdFillRewardAd");
            if (await ShowInterstitialAd(request.Place, request.Guid)) return new ShowRewardedAdResult(EShowRewardedAdCode.ReceivedReward);
        }
        aScreens.addTip(SLocalization.Inst.GetText("ad_not_ready"));
        return new ShowRewardedAdResult(EShowRewardedAdCode.AdNotReady);
    }
}
