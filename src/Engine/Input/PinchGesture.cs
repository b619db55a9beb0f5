using System.Numerics;

namespace Tern.Engine;

/// <summary>Two fingers, or the wheel of a mouse, that make a picture larger or smaller.</summary>
public sealed class PinchGesture : Gesture
{
    private const float ScaleOfNotch = 0.1f;

    private readonly List<Pointer> fingers = [];
    private float distance;

    /// <summary>Whether the wheel over a point counts.</summary>
    public Func<Vector2, bool> AcceptsWheel { get; set; } = static _ => true;

    /// <summary>The factor since the gesture began.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>The change of <see cref="Scale"/> since the last update.</summary>
    public float ScaleDelta { get; private set; }

    public override void Reset()
    {
        fingers.Clear();
        base.Reset();
    }

    protected internal override void Press(Pointer pointer)
    {
        fingers.Add(pointer);
        if (fingers.Count != 2) return;
        distance = Math.Max(1, Distance);
        Set(1);
        Begin(Middle);
    }

    protected internal override void Move(Pointer pointer)
    {
        if (!IsRunning || fingers.IndexOf(pointer) is < 0 or > 1) return;
        Set(Distance / distance);
        Continue(Middle);
    }

    protected internal override void Release(Pointer pointer)
    {
        var index = fingers.IndexOf(pointer);
        if (index < 0) return;
        fingers.RemoveAt(index);
        if (!IsRunning || index > 1) return;
        ScaleDelta = 0;
        End(Focus);
    }

    protected internal override void Wheel(float notches, Vector2 point)
    {
        if (IsRunning || !AcceptsWheel(point)) return;
        Set(1);
        Begin(point);
        if (!IsRunning) return;
        Set(1 + notches * ScaleOfNotch);
        Continue(point);
        if (!IsRunning) return;
        ScaleDelta = 0;
        End(point);
    }

    private float Distance => Vector2.Distance(fingers[0].Point, fingers[1].Point);

    private Vector2 Middle => (fingers[0].Point + fingers[1].Point) / 2;

    private void Set(float scale)
    {
        ScaleDelta = scale - (IsRunning ? Scale : scale);
        Scale = scale;
    }
}
