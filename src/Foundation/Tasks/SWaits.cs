/*
 * Holds an owner's cancellation source, made on first use, and offers two waits built on the
 * host's loop. Being a struct, it must be used in place, since a copy would go its own way.
 */
namespace Quill.Common;

/// <summary>
/// The waits of one owner, all ended by its <see cref="Cancel"/>. The owner stays usable: the next wait begins a fresh
/// cancellation source.
/// </summary>
internal struct SWaits
{
    private static readonly Lock Locker = new();
    private CancellationTokenSource? cts;

    public CancellationTokenSource Source
    {
        get
        {
            if (cts is { } held) return held;
            // Looks again under the lock, so that two threads asking at once get the same source.
            lock (Locker) return cts ??= new CancellationTokenSource();
        }
    }

    public void Cancel()
    {
        var held = cts;
        if (held == null) return;
        // Cleared first, because Cancel runs callbacks at once and a wait begun in one needs a
        // fresh source.
        cts = null;
        held.Cancel();
        held.Dispose();
    }

    public static Task Delay(int milliseconds, EFrameTiming timing, CancellationToken cancel, bool cancelImmediately)
    {
        var loop = SHost.Current.Loop;
        if (timing == EFrameTiming.Update) return loop.Delay(milliseconds / 1000.0, cancel, cancelImmediately);
        // The tiny slack keeps rounding from costing another frame: 500 ms from time 2 falls due
        // just under 2.5.
        var due = loop.Time + milliseconds / 1000.0 - 1e-9;
        return loop.WaitUntil(() => loop.Time >= due, timing, cancel, cancelImmediately);
    }

    public static async Task<TValue> ValueChanged<TTarget, TValue>(TTarget target, Func<TTarget, TValue> predicate,
        EFrameTiming timing, CancellationToken cancel, bool cancelImmediately)
    {
        var before = predicate(target);
        var now = before;
        await SHost.Current.Loop.WaitUntil(
            () => !EqualityComparer<TValue>.Default.Equals(now = predicate(target), before),
            timing, cancel, cancelImmediately);
        // The value that ended the wait, not a new reading.
        return now;
    }
}
