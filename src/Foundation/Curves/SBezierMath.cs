using System.Numerics;

namespace Quill.Common;

public static class SBezierMath
{
    public static Vector3 Bezier2(Vector3 p0, Vector3 p1, Vector3 p2, float t) =>
        Vector3.Lerp(Vector3.Lerp(p0, p1, t), Vector3.Lerp(p1, p2, t), t);

    public static void Bezier2Ref(ref Vector3 outValue, Vector3 p0, Vector3 p1, Vector3 p2, float t) =>
        outValue = Bezier2(p0, p1, p2, t);

    public static Vector3 Bezier3(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t) =>
        Vector3.Lerp(Bezier2(p0, p1, p2, t), Bezier2(p1, p2, p3, t), t);

    public static void Bezier3Ref(ref Vector3 outValue, Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t) =>
        outValue = Bezier3(p0, p1, p2, p3, t);

    /// <summary>The points of a flight that bends by chance between the two offsets.</summary>
    public static Vector3[] GeneratePath(Vector3 aStartPos, Vector3 aTargetPos, Vector3 aOffsetMin, Vector3 aOffsetMax,
        int aSegments)
    {
        var p1 = aStartPos + Between(aOffsetMin, aOffsetMax);
        var p2 = aTargetPos + Between(aOffsetMin, aOffsetMax);
        var count = Math.Max(0, 3 * aSegments);
        var path = new Vector3[count + 2];
        path[0] = aStartPos;
        for (var i = 0; i < count; i++) path[i + 1] = Bezier3(aStartPos, p1, p2, aTargetPos, (float)i / count);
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
