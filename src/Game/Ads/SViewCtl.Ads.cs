namespace tern.Game;

// The one place where the game asks for ads.
public sealed partial class SViewCtl
{
    private SAdFlow AdFlow => field ??= new SAdFlow(this);

    /// <summary>Shows an ad that the player has asked for. Without one to show, the player is told.</summary>
    public Task<ShowRewardedAdResult> ShowRewardedAd(string aAdPlace) => STask.While(AdFlow.ShowRewardedAd(aAdPlace));

    /// <summary>An ad that doubles for a while what is won; false when the player has seen none.</summary>
    public async Task<bool> WatchAdBuff()
    {
        var result = await ShowRewardedAd("adBuff");
        if (result.Code != EShowRewardedAdCode.ReceivedReward) return false;
        SAdBuffEvent.Inst.Activate(result.Revenue);
        return true;
    }

    /// <summary>An ad between two screens, for players who have come far enough and have not paid to be without.</summary>
    /// <param name="aAdPlace">Where it comes up.</param>
    /// <param name="aGuid">The request of a rewarded ad that it stands in for; then everybody sees it.</param>
    public Task<bool> ShowInterstitialAd(string aAdPlace, string aGuid = "") => STask.While(AdFlow.ShowInterstitialAd(aAdPlace, aGuid));

    /// <summary>Makes room for the banner of the level that is about to be seen.</summary>
    public void PrepareBanner() => level.PrepareBanner();

    /// <summary>Shows the banner under the running level, or takes it away, as is due.</summary>
    public void CheckBanner() => level.CheckBanner();
}
