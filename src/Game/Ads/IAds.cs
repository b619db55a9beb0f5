namespace tern.Game;

/// <summary>Whoever shows ads. The game goes on when the ad is gone.</summary>
public interface IAds
{
    Task<ShowRewardedAdResult> ShowRewarded(string aAdPlace);

    /// <summary>True when one was shown.</summary>
    Task<bool> ShowInterstitial(string aAdPlace) => Task.FromResult(false);
}
