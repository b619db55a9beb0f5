using System.Numerics;

namespace Tern.Engine;

/// <summary>Where a gesture is; <see cref="Began"/>, <see cref="Executing"/> and <see cref="Ended"/> are reported.</summary>
public enum GestureState
{
    Possible,
    Began,
    Executing,
    Ended,
}

/// <summary>A movement of fingers that means something. Add it to <see cref="Gestures"/> to hear of it.</summary>
public abstract class Gesture
{
    /// <summary>Called at each change of state and at each movement.</summary>
    public event Action<Gesture>? Updated;

    public GestureState State { get; private set; }

    /// <summary>Where the gesture is now, in units of the virtual screen.</summary>
    public Vector2 Focus { get; private set; }

    /// <summary>The movement of the focus since the last update.</summary>
    public Vector2 Delta { get; private set; }

    /// <summary>Which touches it looks at; without a rule, those that the interface left alone.</summary>
    public Func<Pointer, bool> Accepts { get; set; } = static pointer => pointer.Target == null;

    protected bool IsRunning => State is GestureState.Began or GestureState.Executing;

    /// <summary>Lets go: no further update comes of the touches that are down now.</summary>
    public virtual void Reset() => State = GestureState.Possible;

    protected internal virtual void Press(Pointer pointer)
    {
    }

    protected internal virtual void Move(Pointer pointer)
    {
    }

    protected internal virtual void Release(Pointer pointer)
    {
    }

    protected internal virtual void Cancel(Pointer pointer) => Release(pointer);

    protected internal virtual void Wheel(float notches, Vector2 point)
    {
    }

    protected void Begin(Vector2 focus)
    {
        Focus = focus;
        Report(GestureState.Began, focus);
    }

    protected void Continue(Vector2 focus) => Report(GestureState.Executing, focus);

    protected void End(Vector2 focus)
    {
        Report(GestureState.Ended, focus);
        State = GestureState.Possible;
    }

    private void Report(GestureState state, Vector2 focus)
    {
        State = state;
        Delta = focus - Focus;
        Focus = focus;
        Updated?.Invoke(this);
    }
}
