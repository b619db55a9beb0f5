namespace tern.Game;

/// <summary>One paid showing of an ad, as the service reports it. It never changes and may cross threads.</summary>
public sealed record AdInfo(string AdUnitId, string AdFormat = "", string NetworkName = "", string NetworkPlacement = "", string Placement = "",
    double Revenue = 0, string RevenuePrecision = "");

/// <summary>What becomes of an ad, in the order in which it is told.</summary>
public enum EAdEvent
{
    Loaded,
    LoadFailed,
    Displayed,
    DisplayFailed,
    Clicked,
    ReceivedReward,
    Hidden,
    Expanded,
    Collapsed,
}

public enum EUserGeography
{
    Unknown = 0,
    GDPR = 1,
    Other = 2,
}

/// <summary>Hears from the ad service on the main loop; only payments come on a thread of the service.</summary>
public interface IAdListener
{
    void OnSdkInitialized();

    void OnAdEvent(string aAdUnitId, EAdEvent aEvent, AdInfo? aInfo, string aError = "");

    void OnAdRevenuePaid(string aAdUnitId, AdInfo? aInfo);
}

/// <summary>A service that has ads to show: one unit for each kind of ad.</summary>
public interface IAdNetwork
{
    bool IsInitialized { get; }

    void Initialize(IAdListener aListener);

    void SetUserId(string aUserId);

    void Load(string aAdUnitId);

    bool IsReady(string aAdUnitId);

    /// <summary>Shows a loaded ad over the game.</summary>
    void Show(string aAdUnitId, string aPlacement, string aCustomData);

    void ShowBanner(string aAdUnitId, string aPlacement, string aCustomData);

    void HideBanner(string aAdUnitId);

    /// <summary>Whether the law where the player lives asks for consent to ads.</summary>
    EUserGeography UserGeography => EUserGeography.Other;

    /// <summary>Asks an existing player for consent once more; tells what went wrong, if anything.</summary>
    Task<string?> AskConsent() => Task.FromResult<string?>(null);

    /// <summary>Shows testers how the service stands, on a page of its own or in the words that come back.</summary>
    string ShowDebugger() => "This ad service has nothing to show.";

    /// <summary>The room that a banner takes, in units of the game's screen.</summary>
    float BannerHeight { get; }
}
