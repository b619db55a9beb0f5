/*
 * Takes in what ads have earned and passes it on in two steps. OnAdRevenuePaid runs on a thread of
 * the ad service: it finds the showing, works out the part to report, queues the payment and tells
 * analytics and attribution at once. OnUpdate empties the queue on the main loop, where the
 * banner's listener, the stored sum and the event's listeners get their turn. The queue is what
 * carries a payment between the two threads, so code that touches the game belongs behind it.
 */
using System.Collections.Concurrent;

namespace tern.Game;

/// <param name="aInfo">The impression.</param>
/// <param name="aCode">Its showing, where it is known.</param>
/// <param name="aPushRevenue">The part of its revenue that is reported.</param>
public delegate void AdRevenuePaidMessage(AdInfo aInfo, AdCode? aCode, double aPushRevenue);

// What ads earn. The service tells of it on a thread of its own; the game hears of it in its next frame.
public sealed partial class SMax
{
    /// <summary>
    /// Holds what has been earned since the last event, in the global preferences.
    /// </summary>
    private const string SumKey = "SumAdRevenue";

    /// <summary>The sum that is worth an event.</summary>
    private const double ReportedSum = 0.01;

    /// <summary>
    /// Filled by the service's thread while the main loop empties it, hence a concurrent queue.
    /// </summary>
    private static readonly SPerHost<ConcurrentQueue<CallbackAction>> actions = new(static _ => new());

    /// <summary>
    /// Kept from the creation of this object, because OnAdRevenuePaid comes on a foreign thread and
    /// has to enter the host before it uses anything that hangs on the current one.
    /// </summary>
    private readonly SHost host = SHost.Current;

    /// <summary>Hears of each paid impression.</summary>
    public event AdRevenuePaidMessage? OnAdRevenuePaidMessage;

    public void OnAdRevenuePaid(string aAdUnitId, AdInfo? aInfo)
    {
        if (aInfo == null) return;
        using var scope = host.Enter();
        // An unknown unit doesn't stop the payment: it goes on without a showing, and attribution
        // gets -1 as its type.
        var unit = Units.FirstOrDefault(unit => unit.Id == aAdUnitId);
        // A copy with a new suid, as one showing can be paid several times, for instance a banner
        // that refreshes. The guid stays the same and ties the payments together.
        var code = unit?.Code is { } shown ? shown with { suid = SUtil.GUID() } : null;
        // The server sets the share in thousandths: at 500, a revenue of 0.02 is reported as 0.01.
        var pushed = aInfo.Revenue * SServerConfig.Inst.MaxAdrpPerThousand / 1000;
        logger.DebugFormat("OnAdRevenuePaid: {0} -> PushRevenue: {1}", aInfo, pushed);
        actions.Current.Enqueue(new CallbackAction(aAdUnitId, aInfo, code, pushed));
        Try("Analytics", () => TellAnalytics(aAdUnitId, aInfo, pushed));
        Try("Attribution", () => TellAttribution(aAdUnitId, aInfo, pushed, unit, code));
    }

    protected override void OnUpdate()
    {
        // Goes on until the queue is empty, so a payment that arrives during the loop is taken in
        // the same frame.
        var queue = actions.Current;
        while (queue.TryDequeue(out var paid)) OnAdRevenuePaidMainThread(paid);
    }

    private static void TellAnalytics(string unitId, AdInfo info, double pushed)
    {
        (string, object)[] parameters =
        [
            ("ad_platform", "AppLovin"), ("ad_source", info.NetworkName), ("ad_format", info.AdFormat), ("ad_unit_name", unitId),
            ("currency", "USD"), ("value", pushed), ("adro", info.Revenue),
        ];
        SFirebase.Inst.LogAdEvent("ad_impression", parameters);
        SFirebase.Inst.LogAdEvent("Ad_Impression_Revenue", parameters);
    }

    private void TellAttribution(string unitId, AdInfo info, double pushed, AdUnit? unit, AdCode? code)
    {
        var parameters = new List<(string, object)>
        {
            ("adFormat", info.AdFormat), ("adNetwork", info.NetworkPlacement), ("adRevenue", pushed), ("adro", info.Revenue), ("adUnitId", unitId),
            ("sadType", unit?.Number.ToString(System.Globalization.CultureInfo.InvariantCulture) ?? "-1"), ("sadGuid", code?.guid ?? ""),
        };
        // A known unit without a showing sends an empty sadSuid; for an unknown unit the parameter
        // is missing altogether.
        if (unit != null) parameters.Add(("sadSuid", code?.suid ?? ""));
        parameters.AddRange([("sadPlace", code?.adPlace ?? ""), ("sadUserId", userId), ("sadServerUid", serverId)]);
        SPartners.Current.Attribution?.Log("applovin_max_sdk",
            [("revenue", pushed), ("currency", "USD"), ("network", info.NetworkName), ("unit", unitId), ("placement", info.Placement), .. parameters]);
    }

    /// <summary>Each listener is called once for each impression, whatever another one does.</summary>
    private void OnAdRevenuePaidMainThread(CallbackAction paid)
    {
        // The listener is looked up now, not when the payment came: one still queued when
        // HideBannerAd runs no longer reaches it.
        if (paid.AdUnitId == banner.Id && paid.Code is { } code && onBannerPaidAction is { } banners)
            Try("OnBannerPaid", () => banners(paid.AdUnitId, paid.Info, code));
        Try("SumAdRevenue", () => AddUp(paid.PushRevenue));
        // With no listeners the event is null, and the enumeration is then empty.
        foreach (var listener in Delegate.EnumerateInvocationList(OnAdRevenuePaidMessage))
            Try("OnAdRevenuePaidMessage", () => listener(paid.Info, paid.Code, paid.PushRevenue));
    }

    private static void AddUp(double revenue)
    {
        // Zero and negative amounts are logged and leave the stored sum as it is.
        if (revenue <= 0)
        {
            logger.ErrorFormat("OnAdRevenuePaidMainThread: Revenue={0}", revenue);
            return;
        }
        var preferences = Preferences.GetGlobalPreferences();
        var stored = preferences.GetDouble(SumKey);
        logger.DebugFormat("Total_Ads_Revenue_001: Revenue={0}, SumAdRevenue={1}", revenue, stored);
        var sum = stored + revenue;
        // The whole sum is sent, not just the threshold. With 0.007 stored, a payment of 0.002
        // makes 0.009 and is kept; a further 0.004 makes 0.013, which is sent, and counting starts
        // again at 0.
        if (sum >= ReportedSum)
        {
            SFirebase.Inst.LogAdEvent("Total_Ads_Revenue_001", ("currency", "USD"), ("value", sum));
            sum = 0;
        }
        preferences.SetDouble(SumKey, sum);
        // Saved after each payment, so that a sum below the threshold outlasts the program.
        preferences.Save();
    }

    /// <summary>A paid impression on its way to the main loop.</summary>
    private sealed record CallbackAction(string AdUnitId, AdInfo Info, AdCode? Code, double PushRevenue);
}
