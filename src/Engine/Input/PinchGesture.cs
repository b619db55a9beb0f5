using System.Numerics;

namespace Tern.Engine;

/// <summary>Two fingers, or the wheel of a mouse, that make a picture larger or smaller.</summary>
public sealed class PinchGesture : PairGesture
{
    private const float ScaleOfNotch = 0.1f;

    private float distance;

    /// <summary>Whether the wheel over a point counts.</summary>
    public Func<Vector2, bool> AcceptsWheel { get; set; } = static _ => true;

    /// <summary>The factor since the gesture began.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>The change of <see cref="Scale"/> since the last update.</summary>
    public float ScaleDelta { get; private set; }

    protected internal override void Wheel(float notches, Vector2 point)
    {
        if (IsRunning || !AcceptsWheel(point)) return;
        Set(1);
        Begin(point);
        if (!IsRunning) return;
        Set(1 + notches * ScaleOfNotch);
        Continue(point);
        if (!IsRunning) return;
        Rest();
        End(point);
    }

    protected override void Grip(Vector2 span)
    {
        distance = Math.Max(1, span.Length());
        Set(1);
    }

    protected override void Turn(Vector2 span) => Set(span.Length() / distance);

    protected override void Rest() => ScaleDelta = 0;

    private void Set(float scale)
    {
        ScaleDelta = scale - (IsRunning ? Scale : scale);
        Scale = scale;
    }
}
