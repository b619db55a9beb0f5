/*
 * Checks how SMax turns the events of an ad network into results, retries and revenue messages.
 * The nested Service takes the network's place: it records what SMax asks for and answers
 * readiness from a field that the tests set. It has to be in SPartners before Ads.Init runs.
 * Events don't come by themselves; the tests send them through Tell, and the game loop must run
 * before a pending result can be read.
 */
using Quill.Common;
using tern.Game;
using tern.Prefs;
using Tern.Pbs;

namespace Tern.Core.Tests;

public sealed class AdTests : IDisposable
{
    private readonly ShopHost host = new();
    private readonly Service service = new();

    public AdTests()
    {
        SPartners.Current.Ads = service;
        Ads.Init("r", "i", "b");
    }

    private static SMax Ads => SMax.Inst;

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_rewarded_ad_tells_how_it_went()
    {
        (EAdEvent[] Events, EShowRewardedAdCode Code)[] ways =
        [
            ([EAdEvent.Displayed, EAdEvent.ReceivedReward, EAdEvent.Hidden], EShowRewardedAdCode.ReceivedReward),
            ([EAdEvent.Displayed, EAdEvent.Hidden, EAdEvent.ReceivedReward], EShowRewardedAdCode.AdDisplayed),
            ([EAdEvent.DisplayFailed], EShowRewardedAdCode.FailedToDisplay),
        ];
        // The order of events decides the code: a reward before Hidden counts, while one after it
        // comes too late and leaves AdDisplayed.
        foreach (var (events, code) in ways)
        {
            service.Ready = true;
            // Not awaited, as the task can end only after the events below have been told.
            var shown = Ads.ShowRewardedAdAsync("guid", "place");
            // A second one is refused, and takes nothing from the first.
            Assert.Equal(EShowRewardedAdCode.AdNotReady, host.Game.Run(() => Ads.ShowRewardedAdAsync("other", "place")).Code);
            foreach (var happened in events) Ads.Tell("r", happened, new AdInfo("r", NetworkName: "net"));
            var result = host.Game.Run(() => shown);
            // Also when it pays nothing.
            Assert.Equal((code, "net"), (result.Code, result.Network));
        }
        service.Ready = false;
        Assert.Equal(EShowRewardedAdCode.AdNotReady, host.Game.Run(() => Ads.ShowRewardedAdAsync("guid", "place")).Code);
        // Only both ends of the JSON are compared, which leaves the value of aId open.
        Assert.StartsWith("""{"appId":1,"storeId":2,"serverId":0,"userId":0,"aId":""", service.CustomData);
        Assert.EndsWith(""","boxSession":"","ver":"1.6.14.270"}""", service.CustomData);
    }

    [Fact]
    public void Failed_loads_are_tried_again_ever_later_until_it_is_enough()
    {
        var waits = new List<double>();
        // Runs once more than the permitted retries, so that the last failure finds none left.
        for (var i = 0; i <= SMax.RetryMaxTimes; i++)
        {
            // The wait is measured from here until Load is called again, or given up after 100
            // seconds.
            var (before, loads) = (host.Game.Host.Loop.Time, service.Loads);
            Ads.Tell("r", EAdEvent.LoadFailed);
            while (service.Loads == loads && host.Game.Host.Loop.Time < before + 100) host.Wait(1);
            waits.Add(Math.Round(host.Game.Host.Loop.Time - before));
        }
        // The waits are the squares from 3 x 3 on, capped at 60: after 49 would come 64.
        Assert.Equal([9, 16, 25, 36, 49, 60, 60], waits.Take(7));
        // The 100 is the limit of the loop above: no further load came after the last failure.
        Assert.Equal((60, 100), (waits[^2], waits[^1]));
    }

    [Fact]
    public void Money_is_told_once_for_each_impression_whatever_a_listener_does()
    {
        // Listeners are told 500 thousandths of the revenue: 0.008 x 500 / 1000 = 0.004.
        var config = new PbServerConfig { MaxAdrpPerThousand = 500 };
        SServerConfig.Inst.Setup(config);
        service.Ready = true;
        // The ad stays open, so the payments for "r" can be matched with its guid.
        Ads.ShowRewardedAdAsync("guid", "place").Forget();
        var heard = new List<(AdCode? Code, double Pushed)>();
        // Added before the listener that records, which would hear nothing if this exception ended
        // the round.
        Ads.OnAdRevenuePaidMessage += (_, _, _) => throw new InvalidOperationException("A listener that fails.");
        Ads.OnAdRevenuePaidMessage += (_, code, pushed) => heard.Add((code, pushed));
        // The instance is fetched on the test's own thread, while the payments arrive on pool
        // threads.
        var ads = Ads;
        var payments = new[] { "r", "r", "unknown" }.Select(unit => Task.Run(() => ads.OnAdRevenuePaid(unit, new AdInfo(unit, Revenue: 0.008)))).ToArray();
        host.Game.Run(() => Task.WhenAll(payments));
        host.Wait(0.1);
        Assert.Equal([0.004, 0.004, 0.004], heard.Select(told => told.Pushed));
        var codes = heard.Select(told => told.Code).OfType<AdCode>().ToArray();
        // The payment of the unknown unit has no code and drops out. The other two belong to the
        // same ad, yet each has its own suid.
        Assert.Equal((2, "guid", 2), (codes.Length, codes[0].guid, codes.DistinctBy(code => code.suid).Count()));
        // The third reached the sum that is worth an event.
        Assert.Equal(0, Preferences.GetGlobalPreferences().GetDouble("SumAdRevenue"));
    }

    private sealed class Service : IAdNetwork
    {
        public bool Ready;
        public int Loads;
        public string CustomData = "";

        public bool IsInitialized { get; private set; }

        public float BannerHeight => 100;

        public void Initialize(IAdListener aListener)
        {
            // Set before the listener is called, so that it already sees an initialized network if
            // it asks during the call.
            IsInitialized = true;
            aListener.OnSdkInitialized();
        }

        public void SetUserId(string aUserId)
        {
        }

        /// <summary>
        /// Counts only. No load ends by itself; a test sets Ready or tells LoadFailed.
        /// </summary>
        public void Load(string aAdUnitId) => Loads++;

        public bool IsReady(string aAdUnitId) => Ready;

        public void Show(string aAdUnitId, string aPlacement, string aCustomData) => CustomData = aCustomData;

        public void ShowBanner(string aAdUnitId, string aPlacement, string aCustomData)
        {
        }

        public void HideBanner(string aAdUnitId)
        {
        }
    }
}

internal static class AdListening
{
    /// <summary>
    /// Goes through the interface, so that a test can send an event to SMax without a cast.
    /// </summary>
    public static void Tell(this IAdListener listener, string unit, EAdEvent happened, AdInfo? info = null) => listener.OnAdEvent(unit, happened, info);
}
