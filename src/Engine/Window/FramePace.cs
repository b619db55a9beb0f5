namespace Tern.Engine;

/// <summary>
/// How long the window rests after a frame. Not every display or driver holds frames back, and without a rest they
/// would take a whole core.
/// </summary>
internal sealed class FramePace
{
    /// <summary>Displays that don't tell their rate say 0 or 1, and one that is slower than this holds frames back by itself.</summary>
    private const int Usual = 60;

    /// <summary>A frame that the display holds back is longer than this part of its time, and rests no more.</summary>
    private const double Part = 0.9;

    private double begun;

    /// <param name="now">Since any moment; also when it leaps, no rest is longer than a frame.</param>
    /// <param name="wished">Pictures a second that the game wishes; from the usual rate on, and with 0 before it has a wish, it follows the display.</param>
    /// <param name="shown">Pictures a second of the display.</param>
    /// <returns>Milliseconds.</returns>
    public double Rest(TimeSpan now, int wished, int shown)
    {
        var time = now.TotalMilliseconds;
        var rate = Math.Max(shown, Usual);
        var picture = 1000.0 / rate;
        // A slower game leaves out whole pictures of the display, the same number each time.
        var left = wished is > 0 and < Usual ? Math.Round((double)rate / wished) - 1 : 0;
        var next = Math.Max(begun + Part * (left + 1) * picture, time + left * picture);
        begun = Math.Clamp(next, time, time + (left + 1) * picture);
        return begun - time;
    }
}
