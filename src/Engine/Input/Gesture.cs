using System.Numerics;

namespace Tern.Engine;

/// <summary>Where a gesture is. All but <see cref="Possible"/> and <see cref="Failed"/> are reported.</summary>
public enum GestureState
{
    Possible,
    Began,
    Executing,
    Ended,

    /// <summary>Complete, but another gesture that goes before it may still come of the same touches.</summary>
    EndPending,

    /// <summary>Nothing comes of the last touches; the next one makes it possible again.</summary>
    Failed,
}

/// <summary>A movement of fingers that means something. Add it to <see cref="Gestures"/> to hear of it.</summary>
public abstract class Gesture
{
    private readonly HashSet<Gesture> companions = [];
    private Gesture? after;
    private bool isHeldBack;

    /// <summary>Called at each change of state and at each movement.</summary>
    public event Action<Gesture>? Updated;

    public GestureState State { get; private set; }

    /// <summary>Where the gesture is now, in units of the virtual screen.</summary>
    public Vector2 Focus { get; protected set; }

    /// <summary>The movement of the focus since the last update.</summary>
    public Vector2 Delta { get; private set; }

    /// <summary>Which touches it looks at; without a rule, those that the interface left alone.</summary>
    public Func<Pointer, bool> Accepts { get; set; } = static pointer => pointer.Target == null;

    /// <summary>Only once this one has failed is the gesture recognised. Add this one to the gestures first.</summary>
    public Gesture? After
    {
        get => after;
        set
        {
            if (value == this || value?.ComesAfter(this) == true)
                throw new ArgumentException("Two gestures cannot wait for each other.", nameof(value));
            after = value;
        }
    }

    /// <summary>Of the exclusive gestures only one runs at a time, but for those that <see cref="AllowWith"/> pairs.</summary>
    public bool IsExclusive { get; set; }

    internal Gestures? Owner { get; set; }

    /// <summary>Whether the touches so far are this gesture or may still become it.</summary>
    protected internal virtual bool IsTrying => IsRunning || State == GestureState.EndPending;

    /// <summary>Whether it has begun, even if <see cref="After"/> still keeps that from being reported.</summary>
    protected bool IsRunning => isHeldBack || IsReported;

    private bool IsReported => State is GestureState.Began or GestureState.Executing;

    private bool MustWait => after is { IsTrying: true };

    /// <summary>Lets the two run at the same time although both are exclusive.</summary>
    public void AllowWith(Gesture other)
    {
        companions.Add(other);
        other.companions.Add(this);
    }

    /// <summary>Lets go: no further update comes of the touches that are down now.</summary>
    public virtual void Reset()
    {
        isHeldBack = false;
        State = GestureState.Possible;
    }

    public override string ToString() => $"{GetType().Name} {State} at {Focus}";

    internal void Touch(Pointer pointer)
    {
        if (State == GestureState.Failed) State = GestureState.Possible;
        Press(pointer);
    }

    /// <summary>Reports what was kept back, once the gesture that goes before has failed.</summary>
    internal void Settle()
    {
        if (MustWait) return;
        if (isHeldBack) Start();
        else if (State == GestureState.EndPending) Finish(Focus);
    }

    internal bool Excludes(Gesture other) =>
        IsReported && IsExclusive && other.IsExclusive && other != this && !companions.Contains(other);

    /// <summary>Another gesture was recognised: fails if that leaves nothing to hope for.</summary>
    internal void YieldTo(Gesture winner)
    {
        if (IsReported) return;
        if (ComesAfter(winner) || State != GestureState.EndPending && winner.Excludes(this)) Fail();
    }

    /// <summary>A touch is about to be heard; what it makes impossible fails now.</summary>
    protected internal virtual void Approach(Pointer pointer)
    {
    }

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

    /// <summary>Time goes by, with or without a touch.</summary>
    protected internal virtual void Pass(double seconds)
    {
    }

    protected void Begin(Vector2 focus)
    {
        Focus = focus;
        isHeldBack = MustWait;
        if (!isHeldBack) Start();
    }

    protected void Continue(Vector2 focus)
    {
        if (isHeldBack) Focus = focus;
        else Report(GestureState.Executing, focus);
    }

    /// <summary>Ends what runs. A gesture that never began is recognised as a whole.</summary>
    protected void End(Vector2 focus)
    {
        if (IsReported) Finish(focus);
        else if (isHeldBack || Owner?.IsFreeFor(this) == false) Fail();
        else
        {
            Owner?.Recognise(this);
            if (MustWait) Report(GestureState.EndPending, focus);
            else Finish(focus);
        }
    }

    protected void Fail()
    {
        Reset();
        State = GestureState.Failed;
    }

    private void Start()
    {
        isHeldBack = false;
        if (Owner?.IsFreeFor(this) == false)
        {
            Fail();
            return;
        }
        State = GestureState.Began;
        Owner?.Recognise(this);
        Report(GestureState.Began, Focus);
    }

    private void Finish(Vector2 focus)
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

    private bool ComesAfter(Gesture other)
    {
        for (var earlier = after; earlier != null; earlier = earlier.after)
            if (earlier == other) return true;
        return false;
    }
}
