namespace tern.Game;

/// <summary>
/// Ads for a game without an ad service: a short break with the shop's sign and a bar that fills. Who closes it early earns
/// nothing. It also shows how the screens take an ad that is not ready or fails.
/// </summary>
public sealed class SSimulatedAds : IAds
{
    private const float Seconds = 5;

    /// <summary>What the next ads answer without being shown; none shows them.</summary>
    public EShowRewardedAdCode? Outcome { get; set; }

    public async Task<ShowRewardedAdResult> ShowRewarded(string aAdPlace)
    {
        if (Outcome is { } outcome) return new ShowRewardedAdResult(outcome);
        var ad = SUIAd.CreateInstance()!;
        var left = new TaskCompletionSource<bool>();
        ad.m_buttonClose.Click += () => left.TrySetResult(false);
        ad.Destroyed += () => left.TrySetResult(false);
        UiRoot.Current.AddOnTop(ad);
        try
        {
            Watch(ad, left).Forget();
            var watched = await left.Task;
            return new ShowRewardedAdResult(watched ? EShowRewardedAdCode.ReceivedReward : EShowRewardedAdCode.AdDisplayed);
        }
        finally
        {
            ad.Destroy();
        }
    }

    private static async Task Watch(SUIAd ad, TaskCompletionSource<bool> left)
    {
        await ad.m_time.TweenValue(1, Seconds);
        left.TrySetResult(true);
    }
}
