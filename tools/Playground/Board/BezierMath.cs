using System.Numerics;

namespace Tern.Playground;

/// <summary>Points of quadratic and cubic curves, by repeated division of their legs.</summary>
public static class BezierMath
{
    private const int Steps = 30;
    private const float Seconds = 3;

    public static Vector3 Bezier_2(Vector3 p0, Vector3 p1, Vector3 p2, float t)
    {
        var a = 1 - t;
        return (p2 * t + a * p1) * t + a * (a * p0 + p1 * t);
    }

    public static void Bezier_2ref(ref Vector3 outValue, Vector3 p0, Vector3 p1, Vector3 p2, float t) => outValue = Bezier_2(p0, p1, p2, t);

    public static Vector3 Bezier_3(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t)
    {
        var a = 1 - t;
        var b = a * p1 + t * p2;
        return ((p3 * t + a * p2) * t + a * b) * t + a * (b * t + a * (a * p0 + p1 * t));
    }

    public static void Bezier_3ref(ref Vector3 outValue, Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t) => outValue = Bezier_3(p0, p1, p2, p3, t);

    /// <summary>Moves a thing along the curve of three others.</summary>
    public static async Task test(SceneObject p0, SceneObject p1, SceneObject p2, SceneObject mover)
    {
        var way = new Vector3[Steps];
        for (var i = 0; i < Steps; i++) way[i] = Bezier_2(p0.WorldPosition, p1.WorldPosition, p2.WorldPosition, (float)i / Steps);
        await Tweens.Path(mover, way, Seconds, world: true);
    }
}
