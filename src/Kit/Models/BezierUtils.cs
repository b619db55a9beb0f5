using System.Numerics;

namespace Quill.Common;

/// <summary>Bezier curves of any degree.</summary>
public static class BezierUtils
{
    public static Vector3 BezierPoint(Vector3 p0, Vector3 p1, float t) => (1 - t) * p0 + t * p1;

    public static Vector3 BezierPoint(Vector3 p0, Vector3 p1, Vector3 p2, float t) => SBezierMath.Bezier2(p0, p1, p2, t);

    public static Vector3 BezierPoint(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t) =>
        SBezierMath.Bezier3(p0, p1, p2, p3, t);

    public static Vector3 BezierPoint(float t, IReadOnlyList<Vector3> p)
    {
        if (p.Count == 0) throw new ArgumentException("A curve needs a point.", nameof(p));
        var points = p.ToArray();
        for (var left = points.Length - 1; left > 0; left--)
            for (var i = 0; i < left; i++)
                points[i] = BezierPoint(points[i], points[i + 1], t);
        return points[0];
    }

    public static Vector3[] GetBeizerPointList(Vector3 startPoint, Vector3 controlPoint, Vector3 endPoint, int segmentNum) =>
        GetBeizerPointList(segmentNum, [startPoint, controlPoint, endPoint]);

    public static Vector3[] GetBeizerPointList(int segmentNum, IReadOnlyList<Vector3> p)
    {
        var points = new Vector3[segmentNum];
        for (var i = 1; i <= segmentNum; i++) points[i - 1] = BezierPoint((float)i / segmentNum, p);
        return points;
    }

    /// <summary>The foot of the perpendicular from c onto the line through a and b, lowered by the last argument.</summary>
    public static Vector3 FindPointD(Vector3 a, Vector3 b, Vector3 c, float aD)
    {
        if (MathF.Abs(a.X - b.X) <= 1e-5f) return new Vector3(float.NaN, float.NaN, 0);
        var along = new Vector2(b.X - a.X, b.Y - a.Y);
        var part = Vector2.Dot(new Vector2(c.X - a.X, c.Y - a.Y), along) / along.LengthSquared();
        return new Vector3(a.X + part * along.X, a.Y + part * along.Y - aD, 0);
    }
}
