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

    public virtual void Stop()
    {
    }

    protected void RaiseStart() => Raise(ref _onStart);

    protected void RaiseEnd() => Raise(ref _onEnd);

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
