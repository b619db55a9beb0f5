namespace tern.Game;

public enum EShowRewardedAdCode
{
    ReceivedReward = 1,
    AdNotReady = 2,
    FailedToDisplay = 3,

    /// <summary>Closed before its end.</summary>
    AdDisplayed = 4,
}

/// <summary>How a rewarded ad went. Only <see cref="EShowRewardedAdCode.ReceivedReward"/> earns anything.</summary>
public sealed record ShowRewardedAdResult(EShowRewardedAdCode Code, string Network = "", double Revenue = 0, string RevenuePrecision = "");

/// <summary>Whoever shows ads. The game goes on when the ad is gone.</summary>
public interface IAds
{
    Task<ShowRewardedAdResult> ShowRewarded(string aAdPlace);

    /// <summary>True when one was shown.</summary>
    Task<bool> ShowInterstitial(string aAdPlace) => Task.FromResult(false);
}
