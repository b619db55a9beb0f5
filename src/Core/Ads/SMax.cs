/*
 * Runs rewarded, interstitial and banner ads through one IAdNetwork. Init sets the unit ids and
 * starts the service, whose OnSdkInitialized loads the first ads; a load that fails is tried again
 * after a growing pause. Show leaves a TaskCompletionSource in the AdUnit, OnAdEvent notes there
 * how the showing goes, and Hidden or DisplayFailed completes it and loads the next ad. Banners
 * have no such result: they are switched on and off, and their payments go to the callback given
 * with them. Apart from payments, the service calls in on the main loop, so the units are used
 * without locks.
 */
namespace tern.Game;

/// <summary>
/// The way to the ad service: keeps an ad of each kind loaded, shows one when asked, and tells how it went. It lives as long
/// as the program, restarts of the game included.
/// </summary>
public sealed partial class SMax : SBaseSceneSingleton<SMax>, IAdListener
{
    /// <summary>Failed loads of rewarded ads in a row, after which the game stops asking.</summary>
    public const int RetryMaxTimes = 50;

    /// <summary>
    /// The answer of ShowDebugger and AskConsent as long as there is no network.
    /// </summary>
    private const string NotStarted = "The ad service starts with the game.";

    /// <summary>
    /// A later event in this table overwrites an earlier one, and Hidden, which isn't in it, leaves
    /// the outcome alone. Displayed, ReceivedReward, Hidden thus ends as ReceivedReward; Displayed,
    /// Hidden ends as AdDisplayed, which earns nothing.
    /// </summary>
    private readonly AdUnit rewarded = new("Rewarded", 0, new Dictionary<EAdEvent, int>
    {
        [EAdEvent.Displayed] = (int)EShowRewardedAdCode.AdDisplayed,
        [EAdEvent.ReceivedReward] = (int)EShowRewardedAdCode.ReceivedReward,
        [EAdEvent.DisplayFailed] = (int)EShowRewardedAdCode.FailedToDisplay,
    });

    /// <summary>
    /// A click after Displayed turns the result into AdClicked, so callers have to count both codes
    /// as shown.
    /// </summary>
    private readonly AdUnit interstitial = new("Interstitial", 1, new Dictionary<EAdEvent, int>
    {
        [EAdEvent.Displayed] = (int)EShowInterstitialAdCode.AdDisplayed,
        [EAdEvent.Clicked] = (int)EShowInterstitialAdCode.AdClicked,
        [EAdEvent.DisplayFailed] = (int)EShowInterstitialAdCode.FailedToDisplay,
    });

    /// <summary>
    /// With an empty table Take returns false for every event, so a banner gets neither Outcome nor
    /// Info.
    /// </summary>
    private readonly AdUnit banner = new("Banner", 2, new Dictionary<EAdEvent, int>());

    /// <summary>
    /// Null until Init, and afterwards too where the partners bring no ad service.
    /// </summary>
    private IAdNetwork? network;
    /// <summary>
    /// Becomes true once the service has started; until then ShowBannerAd does nothing.
    /// </summary>
    private bool bannerAutoRefresh;
    private Action<string, AdInfo, AdCode>? onBannerPaidAction;

    public string RewardedAdUnitId => rewarded.Id;
    public string InterstitialAdUnitId => interstitial.Id;
    public string BannerAdUnitId => banner.Id;

    public string userId { get; private set; } = "";
    public string serverId { get; private set; } = "";
    public bool IsAgeRestrictedUser { get; private set; }

    public bool bannerShowing { get; private set; }

    /// <summary>
    /// False without a network as well, so whoever has tested this may use network without a null
    /// check.
    /// </summary>
    public bool IsInitialized => network?.IsInitialized == true;

    /// <summary>The room for a banner, in units of the screen; 0 before the service is there.</summary>
    public float AdaptiveBannerHeight => IsInitialized ? network!.BannerHeight : 0;

    public EUserGeography UserGeography => network?.UserGeography ?? EUserGeography.Unknown;

    private IEnumerable<AdUnit> Units => [rewarded, interstitial, banner];

    public void SetIsAgeRestrictedUser(bool aIsRestricted) => IsAgeRestrictedUser = aIsRestricted;

    public void SetServerId(string aServerId) => serverId = aServerId;

    public void SetUserId(string aUserId)
    {
        userId = aUserId;
        // Before Init there is no network to tell; the id is then just kept for the attribution
        // reports.
        network?.SetUserId(aUserId);
    }

    /// <summary>Starts the service, once for the program.</summary>
    public void Init(string aRewardedAdUnitId, string aInterstitialAdUnitId, string aBannerAdUnitId)
    {
        if (IsInitialized)
        {
            logger.Debug("Sdk Initialized");
            return;
        }
        (rewarded.Id, interstitial.Id, banner.Id) = (aRewardedAdUnitId, aInterstitialAdUnitId, aBannerAdUnitId);
        rewarded.Retries = 0;
        // The ids must be set by now: OnSdkInitialized loads by them, and OnAdEvent finds its unit
        // through them.
        network = SPartners.Current.Ads;
        network?.Initialize(this);
    }

    /// <summary>Tells testers how the service stands.</summary>
    public string ShowDebugger() => network?.ShowDebugger() ?? NotStarted;

    /// <summary>Asks for consent once more; tells what went wrong, if anything.</summary>
    public Task<string?> AskConsent() => network?.AskConsent() ?? Task.FromResult<string?>(NotStarted);

    public bool IsRewardedAdReady() => IsReady(rewarded);

    public bool IsInterstitialAdReady() => IsReady(interstitial);

    /// <summary>
    /// Doesn't ask the service whether a banner is loaded, just whether it has started.
    /// </summary>
    public bool IsBannerAdReady() => !Destoryed && IsInitialized && bannerAutoRefresh;

    public async Task<ShowRewardedAdResult> ShowRewardedAdAsync(string aGuid, string aPlacement)
    {
        // Show serves both kinds and speaks in plain numbers, so each caller hands in its own
        // AdNotReady, 2 here and 1 for interstitials, and casts the code back to its own enum.
        var (code, info) = await Show(rewarded, aGuid, aPlacement, (int)EShowRewardedAdCode.AdNotReady);
        return new((EShowRewardedAdCode)code, info?.NetworkName ?? "", info?.Revenue ?? 0, info?.RevenuePrecision ?? "");
    }

    public async Task<ShowInterstitialAdResult> ShowInterstitialAdAsync(string aGuid, string aPlacement)
    {
        var (code, info) = await Show(interstitial, aGuid, aPlacement, (int)EShowInterstitialAdCode.AdNotReady);
        return new((EShowInterstitialAdCode)code, info?.NetworkName ?? "", info?.Revenue ?? 0, info?.RevenuePrecision ?? "");
    }

    /// <param name="aGuid">Of the request.</param>
    /// <param name="aPlacement">Where the banner stands.</param>
    /// <param name="aPaid">Hears of each paid impression while the banner shows.</param>
    public void ShowBannerAd(string aGuid, string aPlacement, Action<string, AdInfo, AdCode> aPaid)
    {
        if (!IsBannerAdReady()) return;
        (onBannerPaidAction, bannerShowing) = (aPaid, true);
        // Stays after HideBannerAd, so a late payment can still be reported with its guid and
        // place. A further call replaces it.
        banner.Code = new AdCode(aGuid, banner.Type, aPlacement);
        Try("ShowBannerAd", () => network!.ShowBanner(banner.Id, aPlacement, Custom("ShowBannerAd")));
    }

    public void HideBannerAd()
    {
        if (Destoryed || !IsInitialized || !bannerShowing) return;
        (onBannerPaidAction, bannerShowing) = (null, false);
        network!.HideBanner(banner.Id);
    }

    void IAdListener.OnSdkInitialized()
    {
        logger.Debug("OnSdkInitialized");
        // Load does nothing unless IsInitialized is true, so the network has to say so before it
        // calls this method.
        Load(rewarded);
        Load(interstitial);
        // The service loads and refreshes the banner by itself.
        bannerAutoRefresh = true;
    }

    void IAdListener.OnAdEvent(string aAdUnitId, EAdEvent aEvent, AdInfo? aInfo, string aError)
    {
        // Events for an unknown unit, or after this object is gone, are dropped.
        if (Destoryed || Units.FirstOrDefault(unit => unit.Id == aAdUnitId) is not { } unit) return;
        logger.Debug($"On{unit.Type}Ad{aEvent}: {aInfo}{aError}");
        // A later notice may know less.
        if (unit.Take(aEvent) && aInfo != null && !(unit.Info?.Revenue > aInfo.Revenue)) unit.Info = aInfo;
        // Displayed, Clicked and ReceivedReward have done their part in Take above; whoever waits
        // hears nothing until the ad closes or fails to display.
        switch (aEvent)
        {
            case EAdEvent.Loaded:
                // Makes Retries a count of failures in a row: the pause starts short again, and so
                // does the way to RetryMaxTimes.
                unit.Retries = 0;
                break;
            case EAdEvent.LoadFailed:
                Retry(unit).Forget();
                break;
            case EAdEvent.Hidden or EAdEvent.DisplayFailed:
                // Does nothing when nobody waits, as with a banner.
                unit.End();
                Load(unit);
                break;
        }
    }

    protected override void onDispose()
    {
        // Payments not yet taken by OnUpdate are dropped here; analytics and attribution were told
        // when they came.
        actions.Current.Clear();
        // Whoever still waits for a showing gets the outcome so far; without this the task would
        // never complete.
        foreach (var unit in Units) unit.End();
    }

    private async Task<(int Code, AdInfo? Info)> Show(AdUnit unit, string guid, string placement, int notReady)
    {
        // Whoever waits for the ad that is on now still gets its result.
        if (unit.Waiting != null || !IsReady(unit)) return (notReady, null);
        (unit.Code, unit.Outcome, unit.Info) = (new AdCode(guid, unit.Type, placement), notReady, null);
        // Set before the network is called, since events may come during that call. The waiter's
        // code runs apart from End, not inside it, so OnAdEvent can go on to load the next ad. The
        // local variable is needed because End clears unit.Waiting.
        TaskCompletionSource<(int, AdInfo?)> waiting = unit.Waiting = new(TaskCreationOptions.RunContinuationsAsynchronously);
        try
        {
            network!.Show(unit.Id, placement, Custom($"Show{unit.Type}AdAsync"));
        }
        catch
        {
            // Otherwise the unit would count as busy, and later calls would get notReady.
            unit.Waiting = null;
            throw;
        }
        return await waiting.Task;
    }

    private static string Custom(string show)
    {
        // Built anew for each showing, as the account may have changed since the last one.
        var data = MaxCustom.CustomData;
        logger.Debug($"{show} CustomData: {data}");
        return data;
    }

    private bool IsReady(AdUnit unit)
    {
        // Stays false when the service throws, so an error counts as not ready.
        var ready = false;
        if (!Destoryed && IsInitialized) Try($"Is{unit.Type}AdReady", () => ready = network!.IsReady(unit.Id));
        return ready;
    }

    private void Load(AdUnit unit)
    {
        // The banner is left to the service, and an ad that is ready isn't loaded a second time.
        if (unit != banner && !Destoryed && IsInitialized && !IsReady(unit)) Try($"Load{unit.Type}Ad", () => network!.Load(unit.Id));
    }

    private async Task Retry(AdUnit unit)
    {
        // The limit holds for rewarded ads; interstitials are tried again without end.
        if (unit == rewarded && unit.Retries >= RetryMaxTimes)
        {
            logger.DebugFormat("Rewarded Ad Load Failed {0}/{1} times, but the maximum limit has been exceeded.", unit.Retries, RetryMaxTimes);
            return;
        }
        // Pauses of 9, 16, 25, 36 and 49 seconds, then 60 for each further failure. The call also
        // raises Retries, so the log line below shows 1 after the first failure.
        var seconds = unit.CountFailure();
        logger.DebugFormat("{0} Ad Load Failed {1}{2} times, it will retry in {3} seconds", unit.Type, unit.Retries,
            unit == rewarded ? $"/{RetryMaxTimes}" : "", seconds);
        await this.Delay(seconds * 1000);
        // Load looks at the state again, so nothing happens if the object has gone or an ad has
        // become ready during the pause.
        Load(unit);
    }

    /// <summary>The service is not ours: what fails in it stays there.</summary>
    private static void Try(string what, Action call)
    {
        try
        {
            call();
        }
        catch (Exception e)
        {
            // The caller isn't told of the failure; one that needs to know has to set something
            // inside the call, as IsReady does.
            logger.ErrorFormat("{0} Error: {1}", what, e.Message);
        }
    }
}
