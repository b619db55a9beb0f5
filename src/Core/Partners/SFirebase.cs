namespace tern.Game;

/// <summary>The outside analytics: takes named events with parameters, those of the official server only.</summary>
public sealed class SFirebase : SBaseSingleton<SFirebase>
{
    private IAnalyticsSink? service;

    public bool IsInitialized => service != null;

    public bool CanTrack => IsInitialized && SCommon.Inst.IsEnableFirebaseEvent;

    public bool CanAdTrack => IsInitialized;

    public async Task Init()
    {
        if (IsInitialized)
        {
            logger.Debug("Sdk Initialized");
            return;
        }
        if (SPartners.Current.Analytics is not { } found) return;
        if (await found.Start()) service = found;
        else logger.Error("The analytics service is not available on this device.");
    }

    public void LogEvent(string aName, params IReadOnlyList<(string Key, object Value)> aParameters)
    {
        if (CanTrack) service!.Log(aName, aParameters);
        logger.DebugFormat("LogEvent: {0}", aName);
    }

    /// <summary>What ads earn is told of every server.</summary>
    public void LogAdEvent(string aName, params IReadOnlyList<(string Key, object Value)> aParameters)
    {
        service?.Log(aName, aParameters);
        logger.DebugFormat("LogAdEvent: {0}", aName);
    }

    public void LogPurchase(float aAmount)
    {
        if (CanTrack) service!.Log("spurchase", [("amount", (double)aAmount)]);
    }

    public void SetAccount(string aAccountUid) => SetUserProperty("userId", aAccountUid);

    public void SetAdjust(string aAdid) => SetUserProperty("adjustUid", aAdid);

    public void SetUserProperty(string aKey, string aValue)
    {
        if (CanTrack) service!.SetUserProperty(aKey, aValue);
    }
}
