using System.Numerics;

namespace Tern.Engine;

/// <summary>Straight stretches through given points, run through at an even pace.</summary>
internal sealed class TweenPath(IReadOnlyList<Vector3> points)
{
    private readonly float[] ends = new float[points.Count];
    private Vector3 start;

    public void StartAt(Vector3 place)
    {
        start = place;
        var length = 0f;
        for (var i = 0; i < points.Count; i++)
        {
            length += Vector3.Distance(Corner(i - 1), points[i]);
            ends[i] = length;
        }
    }

    /// <summary>The place at a share of the whole way. Eases that overshoot run on along the last stretch.</summary>
    public Vector3 At(float share)
    {
        if (points.Count == 0) return start;
        var way = share * ends[^1];
        var index = 0;
        while (index < ends.Length - 1 && ends[index] < way) index++;
        var begin = index == 0 ? 0 : ends[index - 1];
        var length = ends[index] - begin;
        return length <= 0 ? points[index] : Vector3.Lerp(Corner(index - 1), points[index], (way - begin) / length);
    }

    private Vector3 Corner(int index) => index < 0 ? start : points[index];
}
