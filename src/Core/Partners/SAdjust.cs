namespace tern.Game;

/// <summary>An event for the attribution service; its token is known to the service's account.</summary>
public sealed record AttributionEvent(string Token, double Revenue = 0, string Currency = "", string TransactionId = "")
{
    public Dictionary<string, string> Parameters { get; } = [];
}

/// <summary>The service that tells where players come from. It also names the device in every report.</summary>
public sealed class SAdjust : SBaseSingleton<SAdjust>
{
    private IAnalyticsSink? service;

    public bool IsInitialized => service != null;

    public bool CanTrack => IsInitialized && SCommon.Inst.IsEnableAdjustEvent;

    public bool CanAdTrack => IsInitialized;

    public async Task Init()
    {
        if (IsInitialized)
        {
            logger.Debug("Sdk Initialized");
            return;
        }
        logger.Debug("Init Begin");
        if (SPartners.Current.Attribution is { } found && await found.Start()) service = found;
    }

    public string GetAdid() => service?.DeviceId ?? "";

    public void TrackEvent(AttributionEvent aEvent)
    {
        if (CanTrack) Track("event", aEvent);
    }

    /// <summary>What is paid is told of every server.</summary>
    public void TrackAdEvent(AttributionEvent aEvent)
    {
        if (CanAdTrack) Track("ad event", aEvent);
    }

    public void TrackEvent(string aToken, IReadOnlyDictionary<string, string>? aParams = null) => TrackPurchase(aToken, 0, "", "", aParams);

    public void TrackPurchase(string aToken, float aAmount, string aTransactionId, string aCurrency, IReadOnlyDictionary<string, string>? aParams = null)
    {
        var tracked = new AttributionEvent(aToken, aAmount, aCurrency, aTransactionId);
        foreach (var (key, value) in aParams ?? new Dictionary<string, string>()) tracked.Parameters.Add(key, value);
        TrackEvent(tracked);
    }

    private void Track(string kind, AttributionEvent tracked)
    {
        var parameters = new List<(string, object)> { ("token", tracked.Token) };
        if (tracked.Currency.Length > 0) parameters.AddRange([("revenue", tracked.Revenue), ("currency", tracked.Currency)]);
        if (tracked.TransactionId.Length > 0) parameters.Add(("transactionId", tracked.TransactionId));
        parameters.AddRange(tracked.Parameters.Select(pair => (pair.Key, (object)pair.Value)));
        service!.Log("event", parameters);
        logger.DebugFormat("Track {0}", kind);
    }
}
