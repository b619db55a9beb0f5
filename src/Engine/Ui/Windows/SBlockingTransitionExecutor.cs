using Tern.Engine.Ui;

namespace Quill.UI;

/// <summary>
/// Runs the transitions of all managers, one at a time. Shows wait while a blocking window is on top, queued popups for
/// their turn; what goes lets by what comes. A transition that fails never holds up the next.
/// </summary>
internal sealed class SBlockingTransitionExecutor
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SBlockingTransitionExecutor));

    private readonly List<STransition> transitions = [];
    private readonly SMainLoop loop;
    private readonly UiWays ways = UiRoot.Current.Ways;
    private CancellationTokenSource? routine;
    private STransition? current;

    public SBlockingTransitionExecutor(SMainLoop loop)
    {
        this.loop = loop;
        ways.IsWindowComing = () => current is SShowTransition || transitions.Exists(next => next is SShowTransition && Check(next));
    }

    public bool IsRunning => routine != null;

    public int Count => transitions.Count;

    public void Execute(STransition transition)
    {
        transitions.Insert(PlaceOf(transition), transition);
        Tick();
    }

    /// <summary>Stops for good: who waits for a transition is released with a cancellation.</summary>
    public void Shutdown()
    {
        routine?.Cancel();
        routine = null;
        STransition[] dropped = current == null ? [.. transitions] : [current, .. transitions];
        transitions.Clear();
        foreach (var transition in dropped) transition.Cancel();
    }

    /// <summary>Queued popups of one manager stand by falling priority, within one by arrival; all others at the end.</summary>
    private int PlaceOf(STransition transition)
    {
        if (!IsQueuedPopup(transition)) return transitions.Count;
        var (window, place) = (transition.Window, transitions.Count);
        for (var i = transitions.Count - 1; i >= 0; i--)
        {
            var other = transitions[i];
            if (!IsQueuedPopup(other) || other.Window.WindowManager != window.WindowManager) continue;
            if (other.Window.WindowPriority >= window.WindowPriority) return i + 1;
            place = i;
        }
        return place;
    }

    private static bool IsQueuedPopup(STransition transition) =>
        transition is SShowTransition && transition.Window.WindowType == SWindowType.QUEUED_POPUP;

    private void Tick()
    {
        if (routine != null) return;
        routine = new CancellationTokenSource();
        DoTask(routine).Forget();
    }

    private async Task DoTask(CancellationTokenSource own)
    {
        try
        {
            // Callers set up their transition after they have queued it.
            await loop.DelayFrame(1, cancel: own.Token);
            while (transitions.Count > 0)
            {
                var next = transitions.Find(Check);
                if (next == null)
                {
                    await loop.DelayFrame(1, cancel: own.Token);
                    continue;
                }
                transitions.Remove(next);
                current = next;
                await Guard(next.TransitionTask());
                current = null;
                if (own.IsCancellationRequested) return;
                await Guard(ActivateTop(next));
            }
        }
        catch (OperationCanceledException)
        {
        }
        finally
        {
            if (routine == own) routine = null;
        }
    }

    private async Task ActivateTop(STransition finished)
    {
        var manager = finished.Window.WindowManager;
        if (manager.Current is not IManageable { Activated: false } top || !manager.Activated) return;
        if (transitions.Exists(other => other.Window.WindowManager == manager)) return;
        await top.Activate(finished.AnimationDisabled);
    }

    private static async Task Guard(Task step)
    {
        try
        {
            await step;
        }
        catch (Exception e)
        {
            logger.Error("A transition failed.", e);
        }
    }

    /// <summary>Whether a transition may run now.</summary>
    private bool Check(STransition transition)
    {
        if (transition is not SShowTransition) return transition.AnimationDisabled || !ways.IsHeldBack(transition.Since);
        // It is shown anew: the end that was asked for before comes first.
        if (transitions.Find(other => other.Window == transition.Window) != transition) return false;
        return transition.Window.WindowManager.Current?.WindowType switch
        {
            SWindowType.DIALOG or SWindowType.PROGRESS => false,
            SWindowType.QUEUED_POPUP => transition.Window.WindowType is SWindowType.DIALOG or SWindowType.PROGRESS,
            _ => true,
        };
    }
}
