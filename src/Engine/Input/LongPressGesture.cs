namespace Tern.Engine;

/// <summary>A finger that rests in one place for a while. Once it has begun, the finger may move.</summary>
public sealed class LongPressGesture : Gesture
{
    private Pointer? finger;
    private double held;

    /// <summary>Seconds that the finger must rest.</summary>
    public double MinimumDuration { get; init; } = 0.6;

    /// <summary>With more fingers down it is something else.</summary>
    public int MaximumTouches { get; init; } = 1;

    protected internal override bool IsTrying => base.IsTrying || finger != null;

    public override void Reset()
    {
        finger = null;
        base.Reset();
    }

    protected internal override void Press(Pointer pointer)
    {
        if (Gestures.Current.Pointers.Count(Accepts) > MaximumTouches) Stop();
        else if (finger == null)
        {
            finger = pointer;
            held = 0;
        }
    }

    protected internal override void Move(Pointer pointer)
    {
        if (pointer != finger) return;
        if (IsRunning) Continue(pointer.Point);
        else if (pointer.HasMoved) Fail();
    }

    protected internal override void Release(Pointer pointer)
    {
        if (pointer == finger) Stop();
    }

    protected internal override void Pass(double seconds)
    {
        if (finger == null || IsRunning) return;
        held += seconds;
        if (held >= MinimumDuration) Begin(finger.Point);
    }

    private void Stop()
    {
        finger = null;
        if (IsRunning) End(Focus);
        else Fail();
    }
}
