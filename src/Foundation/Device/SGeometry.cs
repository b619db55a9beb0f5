/*
 * Does flat geometry on X and Y with angles in degrees, and holds the replaceable action that ends
 * the program.
 */
using System.Numerics;

namespace Quill.Common;

public static class SUtil
{
    private const float Radians = 3.1415927f / 180;

    /// <summary>The program ends through this; the window sets it.</summary>
    public static Action Quite { get; set; } = static () => Environment.Exit(0);

    /// <summary>The angle from one point to the other in degrees, above -180 and up to 180.</summary>
    public static float Angle360(Vector3 from_, Vector3 to_)
    {
        // The difference runs from to_ back to from_: from (0, 0) to (1, 0) it is (-1, 0), which
        // gives 180, not 0.
        var d = new Vector2(from_.X - to_.X, from_.Y - to_.Y);
        // Acos yields only 0 to 180, so the sign of Y picks the half. The points must differ in X
        // or Y.
        var angle = MathF.Acos(d.X / d.Length()) / Radians;
        return d.Y < 0 ? -angle : angle;
    }

    public static (float X, float Y, float Width, float Height) NewRect(float cx, float cy, Vector2 halfSize) =>
        (cx - halfSize.X, cy - halfSize.Y, 2 * halfSize.X, 2 * halfSize.Y);

    /// <summary>
    /// Here size reaches from the centre to an edge: 2 spans 4 in all, edges included.
    /// </summary>
    public static bool IsInRect(Vector2 target, Vector2 position, Vector2 size) =>
        MathF.Abs(target.X - position.X) <= size.X && MathF.Abs(target.Y - position.Y) <= size.Y;

    public static bool IsInRect2D(Vector3 target, Vector3 position, Vector3 size) =>
        IsInRect(new Vector2(target.X, target.Y), new Vector2(position.X, position.Y), new Vector2(size.X, size.Y));

    /// <summary>
    /// Compares squares, which spares the root; unlike in IsInRect2D, Z counts.
    /// </summary>
    public static bool IsInArc(Vector3 target, Vector3 position, float radius) => Sqrt2(target, position) <= radius * radius;

    /// <summary>The squared distance.</summary>
    public static float Sqrt2(Vector3 p1, Vector3 p2) => Vector3.DistanceSquared(p1, p2);

    /// <summary>
    /// Drops the height: the result has Z 0.
    /// </summary>
    public static Vector3 AnglePosition(Vector3 position, float angle, float radius) =>
        new Vector3(position.X, position.Y, 0) + radius * Angle2Direction(angle);

    public static Vector3 Angle2Direction(float angle) => new(MathF.Cos(angle * Radians), MathF.Sin(angle * Radians), 0);

    public static string GUID() => tern.Game.SUtil.GUID();
}
