using System.Numerics;

namespace Tern.Engine;

/// <summary>One finger that goes down and up in the same place, once or several times. Only its end is reported.</summary>
public sealed class TapGesture : Gesture
{
    /// <summary>How long each touch of several taps, and each pause between them, may last.</summary>
    internal const double LongestPause = 0.35;

    /// <summary>How far apart several taps may lie.</summary>
    internal const float Reach = 4 * Gestures.Slack;

    private Pointer? finger;
    private int taps;
    private Vector2 place;
    private double waited;

    /// <summary>How many taps make the gesture.</summary>
    public int Taps { get; init; } = 1;

    protected internal override bool IsTrying =>
        base.IsTrying || (finger == null ? taps > 0 : !finger.HasMoved);

    public override void Reset()
    {
        finger = null;
        taps = 0;
        base.Reset();
    }

    protected internal override void Approach(Pointer pointer)
    {
        if (taps > 0 && Vector2.Distance(place, pointer.Start) > Reach) Fail();
    }

    protected internal override void Press(Pointer pointer)
    {
        if (finger != null || State == GestureState.EndPending) return;
        finger = pointer;
        waited = 0;
    }

    protected internal override void Release(Pointer pointer)
    {
        if (pointer != finger) return;
        finger = null;
        place = pointer.Point;
        waited = 0;
        if (pointer.HasMoved) Fail();
        else if (++taps == Taps)
        {
            taps = 0;
            End(place);
        }
    }

    protected internal override void Cancel(Pointer pointer)
    {
        if (pointer == finger) Fail();
    }

    protected internal override void Pass(double seconds)
    {
        if (Taps == 1 || finger == null && taps == 0) return;
        waited += seconds;
        if (waited > LongestPause) Fail();
    }
}
