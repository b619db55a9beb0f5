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

    public static void Bezier2Ref(ref Vector3 outValue, Vector3 p0, Vector3 p1, Vector3 p2, float t) =>
        outValue = SBezierMath.Bezier2(p0, p1, p2, t);

    public static void Bezier3Ref(ref Vector3 outValue, Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t) =>
        outValue = SBezierMath.Bezier3(p0, p1, p2, p3, t);

    /// <summary>The points of a flight that bends by chance between the two offsets.</summary>
    public static Vector3[] GeneratePath(Vector3 aStartPos, Vector3 aTargetPos, Vector3 aOffsetMin, Vector3 aOffsetMax,
        int aSegments)
    {
        var p1 = aStartPos + Between(aOffsetMin, aOffsetMax);
        var p2 = aTargetPos + Between(aOffsetMin, aOffsetMax);
        var count = Math.Max(0, 3 * aSegments);
        var path = new Vector3[count + 2];
        path[0] = aStartPos;
        for (var i = 0; i < count; i++) path[i + 1] = SBezierMath.Bezier3(aStartPos, p1, p2, aTargetPos, (float)i / count);
        path[^1] = aTargetPos;
        return path;
    }

    private static Vector3 Between(Vector3 min, Vector3 max)
    {
        var x = SRand.Float(min.X, max.X);
        var y = SRand.Float(min.Y, max.Y);
        return new Vector3(x, y, SRand.Float(min.Z, max.Z));
    }
}
