using System.Numerics;

namespace Tern.Engine;

/// <summary>A rectangle in units of the virtual screen, x to the right and y down.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public float Right => X + Width;

    public float Bottom => Y + Height;

    public Vector2 Position => new(X, Y);

    public Vector2 Size => new(Width, Height);

    public Vector2 Center => new(X + Width / 2, Y + Height / 2);

    public bool Contains(Vector2 point) => point.X >= X && point.X < Right && point.Y >= Y && point.Y < Bottom;

    public Rect Grow(in Insets by) =>
        new(X - by.Left, Y - by.Top, Width + by.Left + by.Right, Height + by.Top + by.Bottom);

    public Rect Intersect(in Rect other)
    {
        var x = MathF.Max(X, other.X);
        var y = MathF.Max(Y, other.Y);
        return new Rect(x, y, MathF.Max(0, MathF.Min(Right, other.Right) - x), MathF.Max(0, MathF.Min(Bottom, other.Bottom) - y));
    }

    /// <summary>The upright rectangle around this one after it has been moved and turned.</summary>
    public Rect Around(in Matrix3x2 place)
    {
        var a = Vector2.Transform(Position, place);
        var b = Vector2.Transform(new Vector2(Right, Y), place);
        var c = Vector2.Transform(new Vector2(Right, Bottom), place);
        var d = Vector2.Transform(new Vector2(X, Bottom), place);
        var min = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d));
        var max = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        return new Rect(min.X, min.Y, max.X - min.X, max.Y - min.Y);
    }
}

/// <summary>Distances from the four sides of a rectangle.</summary>
public readonly record struct Insets(float Left, float Top, float Right, float Bottom)
{
    public Insets(float all) : this(all, all, all, all)
    {
    }

    public bool IsEmpty => this == default;

    public Insets Times(float factor) => new(Left * factor, Top * factor, Right * factor, Bottom * factor);
}
