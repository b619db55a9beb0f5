namespace tern.Game;

public enum EShowRewardedAdCode
{
    ReceivedReward = 1,
    AdNotReady = 2,
    FailedToDisplay = 3,

    /// <summary>Closed before its end.</summary>
    AdDisplayed = 4,
}

public enum EShowInterstitialAdCode
{
    AdNotReady = 1,
    FailedToDisplay = 2,
    AdDisplayed = 3,
    AdClicked = 4,
}

/// <summary>How a rewarded ad went. Only <see cref="EShowRewardedAdCode.ReceivedReward"/> earns anything.</summary>
public sealed record ShowRewardedAdResult(EShowRewardedAdCode Code, string Network = "", double Revenue = 0, string RevenuePrecision = "");

public sealed record ShowInterstitialAdResult(EShowInterstitialAdCode Code, string Network = "", double Revenue = 0, string RevenuePrecision = "");
