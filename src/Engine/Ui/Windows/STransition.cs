/*
 * Carries one request to a window manager from the queue to its end. Callers set it up while it
 * waits; SBlockingTransitionExecutor then calls TransitionTask, which binds to the window's
 * StateChanged, raises the start callbacks, runs the subclass's DoTransition, and at last marks
 * the request done and raises the finish callbacks. The flags running, IsDone and IsCancelled
 * decide which calls still take effect. Cancel is the other way out: it releases those who await
 * but leaves IsDone false.
 */
using Tern.Engine.Ui;

namespace Quill.UI;

/// <summary>The settings, callbacks and frame of a request; the concrete ones say what happens between.</summary>
public abstract class STransition(IManageable window) : ITransition
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(STransition));

    private readonly List<Action> startCallbacks = [];
    private readonly List<Action<IWindow, SWindowState>> stateCallbacks = [];

    // Who awaits the transition stands in the same line as the callbacks, but resumes whatever happens to them.
    private readonly List<(Action Callback, bool Awaits)> finishCallbacks = [];
    private bool running;
    private bool bound;

    public virtual IManageable Window { get; set; } = window;

    public virtual bool IsDone { get; protected set; }

    public virtual bool AnimationDisabled { get; protected set; }

    /// <summary>The place in the stack; 0 is the top.</summary>
    public virtual int Layer { get; protected set; }

    /// <summary>
    /// Null leaves the choice to SShowTransition.Overlay, which dismisses a covered POPUP and
    /// leaves other windows alone.
    /// </summary>
    public virtual Func<IWindow, IWindow, SActionType>? OverlayPolicy { get; protected set; }

    /// <summary>When it was asked for.</summary>
    internal UiWays.Moment Since { get; } = UiRoot.Current.Ways.Now;

    /// <summary>Whether it was dropped before it was done, as when the game ends.</summary>
    public bool IsCancelled { get; private set; }

    public virtual async Task WaitForDone()
    {
        await SHost.Current.Loop.WaitUntil(() => IsDone || IsCancelled);
        if (!IsDone) throw new OperationCanceledException();
    }

    public TransitionAwaiter GetAwaiter() => new(this);

    public ITransition DisableAnimation(bool disabled)
    {
        if (CanSet("DisableAnimation")) AnimationDisabled = disabled;
        return this;
    }

    /// <summary>
    /// SShowTransition reads a negative layer as 0, forces 0 for DIALOG and PROGRESS, and caps the
    /// rest at the visible count: layer 5 with two visible windows becomes 2.
    /// </summary>
    public ITransition AtLayer(int layer)
    {
        if (CanSet("sets the layer")) Layer = layer;
        return this;
    }

    public ITransition Overlay(Func<IWindow, IWindow, SActionType>? policy)
    {
        if (CanSet("sets the policy")) OverlayPolicy = policy;
        return this;
    }

    public ITransition OnStart(Action callback)
    {
        // The flag stays set after the run, so the immediate call below is for a transition that
        // was done without one.
        if (running) logger.Warn("The transition is running.OnStart failed.");
        else if (IsDone) callback();
        else startCallbacks.Add(callback);
        return this;
    }

    public ITransition OnStateChanged(Action<IWindow, SWindowState> callback)
    {
        if (running) logger.Warn("The transition is running.OnStateChanged failed.");
        else if (!IsDone) stateCallbacks.Add(callback);
        return this;
    }

    public ITransition OnFinish(Action callback)
    {
        if (IsDone) callback();
        else finishCallbacks.Add((callback, Awaits: false));
        return this;
    }

    /// <summary>Runs the whole request. It is done afterwards, whatever fails on the way.</summary>
    public async Task TransitionTask()
    {
        running = true;
        try
        {
            OnStart();
            await DoTransition();
        }
        finally
        {
            // A cancel during the run has already unbound the window and released the awaiters;
            // OnEnd would still report the request as done.
            if (!IsCancelled) OnEnd();
        }
    }

    /// <summary>It will never be done: who awaits it hears of that.</summary>
    internal void Cancel()
    {
        if (IsDone || IsCancelled) return;
        IsCancelled = true;
        Unbind();
        // Copied because a resumed caller may call OnFinish, which still adds to the list while
        // IsDone is false.
        foreach (var (callback, awaits) in finishCallbacks.ToArray())
            if (awaits) callback();
    }

    internal void Resume(Action continuation)
    {
        if (IsDone || IsCancelled) continuation();
        else finishCallbacks.Add((continuation, Awaits: true));
    }

    protected abstract Task DoTransition();

    protected virtual void Bind()
    {
        if (bound) return;
        bound = true;
        Window.StateChanged += HandleStateChanged;
    }

    protected virtual void Unbind()
    {
        if (!bound) return;
        bound = false;
        Window.StateChanged -= HandleStateChanged;
    }

    protected virtual void OnStart()
    {
        Bind();
        RaiseStart();
    }

    protected virtual void OnEnd()
    {
        // Set first, so that a finish callback which calls OnFinish is served at once instead of
        // joining a list that was already copied.
        IsDone = true;
        RaiseFinished();
        Unbind();
    }

    /// <summary>
    /// One guard spans the whole loop: a throwing callback skips the start callbacks after it, but
    /// DoTransition still runs.
    /// </summary>
    protected virtual void RaiseStart() => Guard(() =>
    {
        foreach (var callback in startCallbacks) callback();
    });

    protected virtual void RaiseStateChanged(IWindow window, SWindowState state) => Guard(() =>
    {
        foreach (var callback in stateCallbacks) callback(window, state);
    });

    protected virtual void RaiseFinished()
    {
        var failed = false;
        // With callbacks A and B, an awaiter C and a callback D, in that order, a throw in B skips
        // D while C still resumes.
        foreach (var (callback, awaits) in finishCallbacks.ToArray())
            if (awaits || !failed) failed |= !Guard(callback);
    }

    private static bool Guard(Action step)
    {
        try
        {
            step();
            return true;
        }
        catch (Exception e)
        {
            logger.Warn("What follows a window's transition failed.", e);
            return false;
        }
    }

    private bool CanSet(string what)
    {
        if (!running && !IsDone) return true;
        logger.Warn($"The transition is {(running ? "running" : "done")}.{what} failed.");
        return false;
    }

    private void HandleStateChanged(object? sender, SWindowStateEventArgs args) =>
        RaiseStateChanged((IWindow)sender!, args.State);
}

/// <summary>The answer to a request that finds nothing to do.</summary>
public sealed class CompletedTransition : STransition
{
    /// <summary>
    /// Done from construction, so awaiting callers and OnFinish go on at once, and later settings
    /// are refused with a warning.
    /// </summary>
    public CompletedTransition(IManageable window)
        : base(window) => IsDone = true;

    protected override Task DoTransition() => Task.CompletedTask;
}
