using System.Runtime.ExceptionServices;

namespace Quill.Common;

public interface ITimerMgr
{
    void Sub(Action<float> action, float deltaTime = 0);
    void UnSub(Action<float> action, float deltaTime = 0);
    void DoUpdate(bool aRun);
    void RemoveAll();
}

/// <summary>One timer per interval, all on one clock.</summary>
public abstract class STimerMgrBase : ITimerMgr
{
    private readonly Dictionary<float, STimer> timers = [];
    private readonly List<STimer> inOrder = [];

    protected abstract float Now { get; }

    public void Sub(Action<float> action, float deltaTime = 0)
    {
        if (!timers.TryGetValue(deltaTime, out var timer))
        {
            timers.Add(deltaTime, timer = new STimer(deltaTime, Now));
            inOrder.Add(timer);
        }
        timer.AddListener(action);
    }

    public void UnSub(Action<float> action, float deltaTime = 0)
    {
        if (timers.TryGetValue(deltaTime, out var timer)) timer.RemoveListener(action);
    }

    public void DoUpdate(bool aRun)
    {
        var now = Now;
        // Intervals first asked for during an update begin with the next one.
        Exception? first = null;
        for (int i = 0, count = inOrder.Count; i < count; i++)
        {
            try
            {
                inOrder[i].InvokeEvent(now, aRun);
            }
            catch (Exception e)
            {
                first ??= e;
            }
        }
        if (first != null) ExceptionDispatchInfo.Throw(first);
    }

    public void RemoveAll()
    {
        foreach (var timer in inOrder) timer.RemoveAllListeners();
    }
}

/// <summary>Timers on the game's time.</summary>
public sealed class STimerMgr1 : STimerMgrBase
{
    protected override float Now => (float)SHost.Current.Loop.Time;
}

/// <summary>Timers on the time of the game's fixed steps.</summary>
public sealed class STimerMgr2 : STimerMgrBase
{
    private const double Step = 0.02;

    protected override float Now => (float)(Math.Floor(SHost.Current.Loop.Time / Step) * Step);
}

/// <summary>Timer managers by name.</summary>
public static class STimerMgr
{
    private static readonly SPerHost<Dictionary<string, ITimerMgr>> mgrs = new(static _ => []);
    private static readonly SPerHost<Dictionary<string, ITimerMgr>> fixedmgrs = new(static _ => []);

    public static ITimerMgr TimerMgr(string name) => Get<STimerMgr1>(mgrs.Current, name);

    public static ITimerMgr FixedTimerMgr(string name) => Get<STimerMgr2>(fixedmgrs.Current, name);

    private static ITimerMgr Get<T>(Dictionary<string, ITimerMgr> named, string name) where T : ITimerMgr, new()
    {
        if (!named.TryGetValue(name, out var mgr)) named.Add(name, mgr = new T());
        return mgr;
    }
}
