using Tern.Engine;

namespace Quill.UI.Animations;

/// <summary>How a window or panel comes, goes, or gets and loses the lead.</summary>
public interface IAnimation
{
    /// <summary>Adds a callback for the start of the next run.</summary>
    IAnimation OnStart(Action onStart);

    /// <summary>Adds a callback for the end of the next run.</summary>
    IAnimation OnEnd(Action onEnd);

    IAnimation Play(ITweenTarget aComponent);

    /// <summary>Gives the component its look after the end at once.</summary>
    void Reset(ITweenTarget aComponent);

    /// <summary>Ends a run where it is; its end callbacks run now.</summary>
    void Stop()
    {
    }
}

public enum SAnimationType
{
    EnterAnimation,
    ExitAnimation,
}

public abstract class SUIAnimation : IAnimation
{
    private Action? _onStart;
    private Action? _onEnd;
    private int run;
    private bool running;

    public SAnimationType AnimationType { get; set; }

    public virtual IAnimation OnStart(Action onStart)
    {
        _onStart += onStart;
        return this;
    }

    public virtual IAnimation OnEnd(Action onEnd)
    {
        _onEnd += onEnd;
        return this;
    }

    public abstract IAnimation Play(ITweenTarget aComponent);

    public abstract void Reset(ITweenTarget aComponent);

    public void Stop()
    {
        if (!running) return;
        Halt();
        End();
    }

    /// <summary>Ends the motion itself, wherever it is.</summary>
    protected abstract void Halt();

    /// <summary>To be called first by <see cref="Play"/>: a run that is still going on has its end before the next begins.</summary>
    protected void Begin()
    {
        Stop();
        Raise(ref _onStart);
        running = true;
    }

    /// <summary>Ends the run with the motion, also when that is cut short: somebody waits for it.</summary>
    protected void EndWith(Task motion) => Watch(motion, ++run).Forget();

    private async Task Watch(Task motion, int current)
    {
        await motion;
        if (current == run) End();
    }

    private void End()
    {
        running = false;
        run++;
        Raise(ref _onEnd);
    }

    /// <summary>Calls each of them once; one that fails holds up no other and is called again in the next run.</summary>
    private static void Raise(ref Action? callbacks)
    {
        var due = callbacks;
        callbacks = null;
        foreach (var callback in Delegate.EnumerateInvocationList(due))
            try
            {
                callback();
            }
            catch
            {
                callbacks += callback;
            }
    }
}
