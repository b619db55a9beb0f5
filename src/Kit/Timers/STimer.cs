namespace Quill.Common;

/// <summary>An interval timer that tells its callbacks how much time has passed.</summary>
public class STimer(float interval, float timeNow)
{
    private readonly STimerEvents<Action<float>> timeEvent = new();
    private float lastTime = timeNow;

    public float intervalTime { get; } = interval;

    public void AddListener(Action<float> action) => timeEvent.Add(action);

    public void RemoveListener(Action<float> action) => timeEvent.Remove(action);

    public void RemoveAllListeners() => timeEvent.Clear();

    public void InvokeEvent(float timeNow, bool aRun)
    {
        var elapsed = timeNow - lastTime;
        if (!(elapsed >= intervalTime)) return;
        lastTime = timeNow;
        if (aRun) timeEvent.Fire(static (action, passed) => action(passed), elapsed);
    }

    /// <summary>Puts the next firing off.</summary>
    public void Skip(float time) => lastTime += time;
}
