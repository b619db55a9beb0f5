namespace tern.Game;

/// <summary>How the next ads go. A test chooses; players get good ones.</summary>
public enum EAdTrial
{
    Good,
    NotReady,
    Fails,

    /// <summary>The player sees it and leaves before its end.</summary>
    ClosedEarly,
}

/// <summary>
/// The ad service that comes with the game: a short break with the shop's own sign. It behaves as services do: it loads its
/// ads, tells of them step by step, and of the money on a thread of its own.
/// </summary>
public sealed class SLocalAds : IAdNetwork
{
    private const float Seconds = 5;
    private const double Worth = 0.01;
    private const string Network = "Tern";

    private readonly HashSet<string> loaded = [];
    private SUIAdBanner? banner;
    private IAdListener listener = null!;

    public EAdTrial Trial { get; set; }

    public bool IsInitialized { get; private set; }

    public float BannerHeight => SMain.MinBannerHeight;

    public void Initialize(IAdListener aListener)
    {
        listener = aListener;
        Begin().Forget();
    }

    public void SetUserId(string aUserId)
    {
    }

    public void Load(string aAdUnitId) => Bring(aAdUnitId).Forget();

    public bool IsReady(string aAdUnitId) => Trial != EAdTrial.NotReady && loaded.Contains(aAdUnitId);

    public void Show(string aAdUnitId, string aPlacement, string aCustomData)
    {
        loaded.Remove(aAdUnitId);
        Play(aAdUnitId, aPlacement).Forget();
    }

    public void ShowBanner(string aAdUnitId, string aPlacement, string aCustomData)
    {
        HideBanner(aAdUnitId);
        banner = SUIAdBanner.CreateInstance()!;
        // Its ground is there at once, for the board has made room already.
        UiRoot.Current.AddOnTop(banner);
        Pay(new AdInfo(aAdUnitId, "BANNER", Network, "", aPlacement, Worth / 10, "exact"));
    }

    public void HideBanner(string aAdUnitId)
    {
        banner?.Destroy();
        banner = null;
    }

    public string ShowDebugger() => $"Ads: {Trial}. Loaded: {string.Join(", ", loaded.Order())}";

    private async Task Begin()
    {
        await SHost.Current.Loop.DelayFrame(1);
        IsInitialized = true;
        listener.OnSdkInitialized();
    }

    private async Task Bring(string unit)
    {
        await SHost.Current.Loop.DelayFrame(1);
        loaded.Add(unit);
        listener.OnAdEvent(unit, EAdEvent.Loaded, new AdInfo(unit));
    }

    private async Task Play(string unit, string placement)
    {
        await SHost.Current.Loop.DelayFrame(1);
        var info = new AdInfo(unit, unit == SMax.Inst.RewardedAdUnitId ? "REWARDED" : "INTER", Network, "", placement, Worth, "exact");
        if (Trial == EAdTrial.Fails)
        {
            listener.OnAdEvent(unit, EAdEvent.DisplayFailed, info, "Nothing could be shown.");
            return;
        }
        listener.OnAdEvent(unit, EAdEvent.Displayed, info);
        Pay(info);
        if (await Watch()) listener.OnAdEvent(unit, EAdEvent.ReceivedReward, info);
        listener.OnAdEvent(unit, EAdEvent.Hidden, info);
    }

    /// <summary>True when the player has seen it to its end.</summary>
    private async Task<bool> Watch()
    {
        if (Trial == EAdTrial.ClosedEarly) return false;
        var ad = SUIAd.CreateInstance()!;
        var left = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        ad.m_buttonClose.Click += () => left.TrySetResult(false);
        ad.Destroyed += () => left.TrySetResult(false);
        await SOnTop.Show(ad);
        try
        {
            Fill(ad, left).Forget();
            return await left.Task;
        }
        finally
        {
            SOnTop.Leave(ad).Forget();
        }
    }

    private static async Task Fill(SUIAd ad, TaskCompletionSource<bool> left)
    {
        await ad.m_time.TweenValue(1, Seconds);
        left.TrySetResult(true);
    }

    private void Pay(AdInfo info) => Task.Run(() => listener.OnAdRevenuePaid(info.AdUnitId, info)).Forget();
}
