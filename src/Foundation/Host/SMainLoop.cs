using System.Collections.Concurrent;

namespace Quill.Common;

/// <summary>The moment of a frame at which a wait is looked at and resumed.</summary>
public enum EFrameTiming
{
    Update,
    LateUpdate,
    EndOfFrame,
}

/// <summary>
/// The one main thread of a host. Awaited work resumes here, in game time; callbacks of other threads arrive through
/// <see cref="Post"/>. Whoever owns the loop calls <see cref="Frame"/> once per frame.
/// </summary>
public sealed class SMainLoop : SynchronizationContext, IDisposable
{
    // Ticks are told in single precision: a leap that falls short by a rounding still moves on.
    private const double ShortestFrame = 0.001;

    private static readonly ILog logger = LogManager.GetLogger(typeof(SMainLoop));
    private readonly SHost host;
    private readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> posted = new();
    private readonly PriorityQueue<Pending, (double Due, long Order)> delays = new();
    private readonly List<Pending>[] polled = [[], [], []];
    private long order;
    private int thread;
    private bool running;

    internal SMainLoop(SHost host) => this.host = host;

    /// <summary>Runs in every frame after the waits of <see cref="EFrameTiming.Update"/>; scenes and timers hang here.</summary>
    public event Action? Updating;

    /// <summary>Seconds of game time since the loop began; it stands still while the game is suspended.</summary>
    public double Time { get; private set; }

    /// <summary>Seconds that the current frame adds to <see cref="Time"/>.</summary>
    public double DeltaTime { get; private set; }

    public long FrameCount { get; private set; }

    public bool IsDisposed { get; private set; }

    /// <summary>Game time at which the next delay ends or the next tick is due; infinity with neither.</summary>
    public double NextDue
    {
        get
        {
            var tick = NextTick?.Invoke() ?? double.PositiveInfinity;
            while (delays.TryPeek(out var wait, out var key))
            {
                if (!wait.Task.IsCompleted) return Math.Min(key.Due, tick);
                delays.Dequeue();
            }
            return tick;
        }
    }

    /// <summary>Tells when the shared ticks are due, so that a leap misses none.</summary>
    internal Func<double>? NextTick { get; set; }

    public override void Post(SendOrPostCallback d, object? state)
    {
        if (!IsDisposed) posted.Enqueue((d, state));
    }

    public override void Send(SendOrPostCallback d, object? state)
    {
        if (Environment.CurrentManagedThreadId == thread) d(state);
        else throw new NotSupportedException("The main loop is never waited for from another thread.");
    }

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Makes the loop and its host current on this thread, outside of a frame too.</summary>
    public LoopScope Enter() => new(this);

    /// <summary>One whole frame without a picture.</summary>
    public void Frame(double deltaSeconds)
    {
        BeginFrame(deltaSeconds);
        EndFrame();
    }

    /// <summary>
    /// One frame that reaches to what is due next, for plays that nobody watches. It is never longer than asked for,
    /// since conditions are looked at once per frame.
    /// </summary>
    public void FrameToNextDue(double longest = 1) => Frame(Math.Clamp(NextDue - Time, Math.Min(ShortestFrame, longest), longest));

    /// <summary>The part of a frame before drawing: time moves, callbacks and due waits run, objects update.</summary>
    public void BeginFrame(double deltaSeconds)
    {
        using var scope = Enter();
        using var step = new Step(this);
        DeltaTime = deltaSeconds;
        Time += deltaSeconds;
        FrameCount++;
        RunPosted();
        RunDelays();
        Poll(EFrameTiming.Update);
        foreach (var update in Delegate.EnumerateInvocationList(Updating)) Try(static call => ((Action)call!)(), update);
        RunPosted();
        Poll(EFrameTiming.LateUpdate);
    }

    /// <summary>The part of a frame after drawing.</summary>
    public void EndFrame()
    {
        using var scope = Enter();
        using var step = new Step(this);
        Poll(EFrameTiming.EndOfFrame);
        RunPosted();
    }

    public Task Delay(double seconds, CancellationToken cancel = default, bool cancelImmediately = true)
    {
        if (cancel.IsCancellationRequested) return Task.FromCanceled(cancel);
        var wait = new Pending(this, null, cancel, cancelImmediately);
        delays.Enqueue(wait, (Time + Math.Max(0, seconds), order++));
        return wait.Task;
    }

    public Task WaitUntil(Func<bool> predicate, EFrameTiming timing = EFrameTiming.Update,
        CancellationToken cancel = default, bool cancelImmediately = true)
    {
        if (cancel.IsCancellationRequested) return Task.FromCanceled(cancel);
        var wait = new Pending(this, predicate, cancel, cancelImmediately);
        polled[(int)timing].Add(wait);
        return wait.Task;
    }

    public Task DelayFrame(int frames, EFrameTiming timing = EFrameTiming.Update,
        CancellationToken cancel = default, bool cancelImmediately = true)
    {
        var due = FrameCount + Math.Max(0, frames);
        return WaitUntil(() => FrameCount >= due, timing, cancel, cancelImmediately);
    }

    public void Dispose()
    {
        IsDisposed = true;
        posted.Clear();
        delays.Clear();
        foreach (var list in polled) list.Clear();
        Updating = null;
        NextTick = null;
    }

    // What fails in a frame is logged; the frame and the game go on.
    private static void Try(SendOrPostCallback call, object? state)
    {
        try
        {
            call(state);
        }
        catch (Exception e)
        {
            logger.Error("A step of the frame failed.", e);
        }
    }

    private void RunPosted()
    {
        // Only what was there at the beginning: work that posts itself again must not hold up the frame.
        for (var left = posted.Count; left > 0 && posted.TryDequeue(out var item); left--) Try(item.Call, item.State);
    }

    private void RunDelays()
    {
        // A delay begun in this round is due in the next frame at the earliest.
        var end = order;
        while (delays.TryPeek(out var wait, out var key) && key.Due <= Time + 1e-9 && key.Order < end)
        {
            delays.Dequeue();
            wait.Finish();
        }
    }

    private void Poll(EFrameTiming timing)
    {
        var list = polled[(int)timing];
        var count = list.Count;
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            var wait = list[i];
            if (!wait.Check()) list[kept++] = wait;
        }
        // Waits that began during this round stand behind the old ones.
        if (kept < count) list.RemoveRange(kept, count - kept);
    }

    private sealed class Pending : TaskCompletionSource
    {
        private readonly SMainLoop loop;
        private readonly Func<bool>? predicate;
        private readonly CancellationToken cancel;
        private readonly CancellationTokenRegistration registration;

        public Pending(SMainLoop loop, Func<bool>? predicate, CancellationToken cancel, bool cancelImmediately)
        {
            this.loop = loop;
            this.predicate = predicate;
            this.cancel = cancel;
            if (!cancel.CanBeCanceled) return;
            if (cancelImmediately) registration = cancel.Register(static wait => ((Pending)wait!).Cancel(), this);
            // Nobody looks at a delay before it is due, so its end is told to the next frame.
            else if (predicate == null) registration = cancel.Register(static wait => ((Pending)wait!).CancelInFrame(), this);
        }

        public bool Check()
        {
            if (Task.IsCompleted) return true;
            if (cancel.IsCancellationRequested)
            {
                Cancel();
                return true;
            }
            try
            {
                if (!predicate!()) return false;
            }
            catch (Exception e)
            {
                registration.Dispose();
                TrySetException(e);
                return true;
            }
            Finish();
            return true;
        }

        public void Finish()
        {
            registration.Dispose();
            if (cancel.IsCancellationRequested) TrySetCanceled(cancel);
            else TrySetResult();
        }

        private void Cancel() => TrySetCanceled(cancel);

        private void CancelInFrame() => loop.Post(static wait => ((Pending)wait!).Cancel(), this);
    }

    /// <summary>Keeps a frame from running inside another one, which would mix up the waits of both.</summary>
    private readonly struct Step : IDisposable
    {
        private readonly SMainLoop loop;

        public Step(SMainLoop loop)
        {
            if (loop.running) throw new InvalidOperationException("A frame runs already: await the work instead.");
            this.loop = loop;
            loop.running = true;
        }

        public void Dispose() => loop.running = false;
    }

    public readonly struct LoopScope : IDisposable
    {
        private readonly SHost.Scope scope;
        private readonly SynchronizationContext? before;

        internal LoopScope(SMainLoop loop)
        {
            scope = loop.host.Enter();
            before = Current;
            loop.thread = Environment.CurrentManagedThreadId;
            SetSynchronizationContext(loop);
        }

        public void Dispose()
        {
            SetSynchronizationContext(before);
            scope.Dispose();
        }
    }
}
