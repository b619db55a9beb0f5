/*
 * Binds waits to the object that inherits from it, through one SWaits that holds the cancellation
 * source. Each wait takes the token current at its start and hands it to the loop or to SWaits.
 * CancelTask ends those begun so far, while later ones run on a new source.
 */
namespace Quill.Common;

/// <summary>Base of objects whose waits end when they do.</summary>
public class STaskBase
{
    /// <summary>
    /// Must not become readonly: SWaits is a struct that changes itself, and calls would then work
    /// on a copy and lose the source.
    /// </summary>
    private SWaits waits;

    /// <summary>
    /// Reading it makes a source when there is none. After CancelTask it gives another one, so a
    /// token kept from earlier stays cancelled.
    /// </summary>
    public CancellationTokenSource CancelSource => waits.Source;

    public void CancelTask() => waits.Cancel();

    public Task Delay(int millisecondsDelay, bool ignoreTimeScale = false,
        EFrameTiming delayTiming = EFrameTiming.Update, bool cancelImmediately = true) =>
        SWaits.Delay(millisecondsDelay, delayTiming, CancelSource.Token, cancelImmediately);

    public Task DelayFrame(int delayFrameCount, EFrameTiming delayTiming = EFrameTiming.Update,
        bool cancelImmediately = true) =>
        SHost.Current.Loop.DelayFrame(delayFrameCount, delayTiming, CancelSource.Token, cancelImmediately);

    public Task WaitUntil(Func<bool> predicate, EFrameTiming timing = EFrameTiming.Update,
        bool cancelImmediately = true) =>
        SHost.Current.Loop.WaitUntil(predicate, timing, CancelSource.Token, cancelImmediately);

    public Task<TValue> WaitUntilValueChanged<TTarget, TValue>(TTarget target, Func<TTarget, TValue> predicate,
        EFrameTiming timing = EFrameTiming.Update, bool cancelImmediately = true) =>
        SWaits.ValueChanged(target, predicate, timing, CancelSource.Token, cancelImmediately);

    public Task WaitForEndOfFrame(bool cancelImmediately = true) =>
        SHost.Current.Loop.DelayFrame(0, EFrameTiming.EndOfFrame, CancelSource.Token, cancelImmediately);

    /// <summary>Waits for work that runs on its own. When this ends first, what stands after the wait is dropped.</summary>
    public Task While(Task aWork) => aWork.WaitAsync(CancelSource.Token);

    public Task WhenAll(IEnumerable<Task> tasks) => Task.WhenAll(tasks);
}
