namespace tern.Game;

/// <summary>The app events of a social network.</summary>
public sealed class SFacebook : SSceneSingleton<SFacebook>
{
    private IAnalyticsSink? service;

    public bool IsInitialized() => service != null;

    public async Task Init()
    {
        if (IsInitialized()) return;
        logger.Debug("Init Begin");
        if (SPartners.Current.Social is not { } found || !await found.Start()) return;
        service = found;
        Activate();
        logger.Debug("Init Success");
    }

    public bool LogEvent(string aName, params IReadOnlyList<(string Key, object Value)> aParameters)
    {
        if (!Log(aName, aParameters, SCommon.Inst.IsEnableFacebookEvent)) return false;
        logger.DebugFormat("Event Success: {0}", aName);
        return true;
    }

    public bool LogEvent(string aName, float aValueToSum, params IReadOnlyList<(string Key, object Value)> aParameters) =>
        Log(aName, [("valueToSum", aValueToSum), .. aParameters], SCommon.Inst.IsEnableFacebookEvent);

    /// <summary>What ads earn is told of every server.</summary>
    public bool LogAdEvent(string aName, float aValueToSum, IReadOnlyList<(string Key, object Value)> aParameters) =>
        Log(aName, [("valueToSum", aValueToSum), .. aParameters], true);

    public bool LogPurchase(float aAmount, IReadOnlyList<(string Key, object Value)> aParameters) =>
        Log("purchase", [("amount", aAmount), ("currency", "USD"), .. aParameters], SCommon.Inst.IsEnableFacebookEvent);

    protected override void onAwake() => SApplication.Current.PauseChanged += OnPause;

    protected override void onDispose() => SApplication.Current.PauseChanged -= OnPause;

    private void OnPause(bool paused)
    {
        if (paused) return;
        if (IsInitialized()) Activate();
        else Init().Forget();
    }

    private void Activate() => service!.Log("activateApp", []);

    private bool Log(string name, IReadOnlyList<(string, object)> parameters, bool allowed)
    {
        if (!IsInitialized() || !allowed) return false;
        service!.Log(name, parameters);
        return true;
    }
}
