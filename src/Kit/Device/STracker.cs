namespace Quill.Common;

/// <summary>Named parameters; the first value under a key stays.</summary>
public class SParams
{
    public Dictionary<string, int> intValues { get; } = [];
    public Dictionary<string, double> doubleValues { get; } = [];
    public Dictionary<string, string> strValues { get; } = [];

    public bool AddParam(string key, int value) => intValues.TryAdd(key, value);
    public bool AddParam(string key, double value) => doubleValues.TryAdd(key, value);
    public bool AddParam(string key, string value) => strValues.TryAdd(key, value);
}

public sealed class STrackEvent(string key) : SParams
{
    public string key { get; } = key;
    public int eventAt { get; set; }
    public int sessionAt { get; set; }

    public void Commit() => STracker.Inst.AddEvent(this);
}

/// <summary>Keeps the tracked events of this run in memory.</summary>
public sealed class STracker : SSceneSingleton<STracker>
{
    private const int SessionGap = 4;
    private int sessionAt;
    private int onlineAt;

    public SParams gParams { get; } = new();
    public Queue<STrackEvent> events { get; } = [];

    public void AddGlobalParam(string key, int value) => gParams.AddParam(key, value);
    public void AddGlobalParam(string key, double value) => gParams.AddParam(key, value);
    public void AddGlobalParam(string key, string value) => gParams.AddParam(key, value);

    public void AddEvent(STrackEvent evt)
    {
        foreach (var (key, value) in gParams.intValues) evt.AddParam(key, value);
        foreach (var (key, value) in gParams.doubleValues) evt.AddParam(key, value);
        foreach (var (key, value) in gParams.strValues) evt.AddParam(key, value);
        evt.sessionAt = sessionAt;
        evt.eventAt = STime.NowAt();
        events.Enqueue(evt);
    }

    public void AddOnline()
    {
        var now = STime.NowAt();
        var duration = now - onlineAt;
        if (duration < 1) return;
        var online = new STrackEvent("_online");
        online.AddParam("duration", duration);
        AddEvent(online);
        onlineAt = now;
    }

    /// <summary>The game has gone to the background, or come back.</summary>
    public void OnPause(bool paused)
    {
        if (paused) AddOnline();
        else if (STime.NowAt() - sessionAt > SessionGap) sessionAt = onlineAt = STime.NowAt();
    }

    protected override void onAwake()
    {
        SApplication.Current.PauseChanged += OnPause;
        OnPause(false);
    }

    protected override void onDispose() => SApplication.Current.PauseChanged -= OnPause;
}
