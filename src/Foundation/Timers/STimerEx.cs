using System.Runtime.ExceptionServices;

namespace Quill.Common;

/// <summary>
/// Runs its callbacks when its interval has passed since it last did. It reads no clock: its owner tells it the time
/// once per frame. Missed intervals are not caught up.
/// </summary>
public class STimerEx(float interval = 0)
{
    private readonly STimerEvents<Action> timeEvent = new();
    private float lastTime;

    public float intervalTime { get; } = interval;

    /// <summary>When the next call runs something; infinity without subscribers.</summary>
    internal double NextDue => timeEvent.IsEmpty ? double.PositiveInfinity : (double)lastTime + intervalTime;

    public void Sub(Action action) => timeEvent.Add(action);

    public void Unsub(Action action) => timeEvent.Remove(action);

    public void UnsubAll() => timeEvent.Clear();

    public void Invoke(float aNowTime)
    {
        if (aNowTime - lastTime >= intervalTime) InvokeNow(aNowTime);
    }

    public void InvokeNow(float aNowTime)
    {
        lastTime = aNowTime;
        timeEvent.Fire(static (action, _) => action(), 0f);
    }
}

/// <summary>
/// The subscribers of a timer. A firing runs the list as it stood when it began; one that fails does not starve the
/// others: the first failure is reported after all have run.
/// </summary>
internal sealed class STimerEvents<T> where T : Delegate
{
    // Replaced at every change, so that a running firing keeps its own list.
    private T[] actions = [];

    public bool IsEmpty => actions.Length == 0;

    public void Add(T action) => actions = [.. actions, action];

    public void Remove(T action)
    {
        if (Array.IndexOf(actions, action) >= 0) actions = Array.FindAll(actions, other => !other.Equals(action));
    }

    public void Clear() => actions = [];

    public void Fire(Action<T, float> call, float argument)
    {
        Exception? first = null;
        foreach (var action in actions)
        {
            if (action.Target is SceneComponent { IsDestroyed: true } or SceneObject { IsDestroyed: true }) continue;
            try
            {
                call(action, argument);
            }
            catch (Exception e)
            {
                first ??= e;
            }
        }
        if (first != null) ExceptionDispatchInfo.Throw(first);
    }
}
