namespace Quill.Common;

/// <summary>
/// The waits that belong to no object: all of a host share one source, which the launcher cancels when the game
/// restarts or quits.
/// </summary>
public sealed class STask
{
    private static readonly SPerHost<Shared> Hosts = new(static _ => new Shared());

    public static CancellationTokenSource CancelSource => Hosts.Current.Waits.Source;

    public static void Init()
    {
    }

    public static void Dispose() => Hosts.Current.Waits.Cancel();

    public static Task Delay(int millisecondsDelay, bool ignoreTimeScale = false,
        EFrameTiming delayTiming = EFrameTiming.Update, bool cancelImmediately = true) =>
        SWaits.Delay(millisecondsDelay, delayTiming, CancelSource.Token, cancelImmediately);

    public static Task DelayFrame(int delayFrameCount, EFrameTiming delayTiming = EFrameTiming.Update,
        bool cancelImmediately = true) =>
        SHost.Current.Loop.DelayFrame(delayFrameCount, delayTiming, CancelSource.Token, cancelImmediately);

    public static Task WaitUntil(Func<bool> predicate, EFrameTiming timing = EFrameTiming.Update,
        bool cancelImmediately = true) =>
        SHost.Current.Loop.WaitUntil(predicate, timing, CancelSource.Token, cancelImmediately);

    public Task<TValue> WaitUntilValueChanged<TTarget, TValue>(TTarget target, Func<TTarget, TValue> predicate,
        EFrameTiming timing = EFrameTiming.Update, bool cancelImmediately = true) =>
        SWaits.ValueChanged(target, predicate, timing, CancelSource.Token, cancelImmediately);

    public static Task WaitForEndOfFrame(bool cancelImmediately = true) =>
        SHost.Current.Loop.DelayFrame(0, EFrameTiming.EndOfFrame, CancelSource.Token, cancelImmediately);

    /// <summary>
    /// Waits for what the player or a server decides. When the run ends first, what stands after the wait is dropped: it must not
    /// go on in the next one.
    /// </summary>
    public static Task While(Task aWork) => aWork.WaitAsync(CancelSource.Token);

    public static Task<T> While<T>(Task<T> aWork) => aWork.WaitAsync(CancelSource.Token);

    public static Task WhenAll(IEnumerable<Task> tasks) => Task.WhenAll(tasks);

    private sealed class Shared
    {
        public SWaits Waits;
    }
}
