using System.Numerics;

namespace Tern.Engine;

/// <summary>Two fingers that turn a picture.</summary>
public sealed class RotateGesture : PairGesture
{
    private float direction;

    /// <summary>The turn since the gesture began, in radians, from the x axis towards the y axis; it counts whole turns.</summary>
    public float Angle { get; private set; }

    /// <summary>The change of <see cref="Angle"/> since the last update.</summary>
    public float AngleDelta { get; private set; }

    protected override void Grip(Vector2 span)
    {
        direction = MathF.Atan2(span.Y, span.X);
        Angle = AngleDelta = 0;
    }

    protected override void Turn(Vector2 span)
    {
        var before = direction;
        direction = MathF.Atan2(span.Y, span.X);
        // The short way round, also where the direction leaps from one half turn to the other.
        AngleDelta = MathF.IEEERemainder(direction - before, MathF.Tau);
        Angle += AngleDelta;
    }

    protected override void Rest() => AngleDelta = 0;
}
