using System.Diagnostics;
using System.Globalization;

namespace Tern.Engine;

/// <summary>
/// Shows the window for a number of frames and tells on the console how it went: <c>--frames 120</c>. For machines
/// where nobody looks.
/// </summary>
public sealed class TrialRun(int frames)
{
    private int drawn;
    private double firstFrame;

    /// <summary>None when the arguments ask for no trial.</summary>
    public static TrialRun? From(string[] arguments)
    {
        var at = Array.IndexOf(arguments, "--frames");
        return at >= 0 && at + 1 < arguments.Length && int.TryParse(arguments[at + 1], CultureInfo.InvariantCulture, out var count)
            ? new TrialRun(count)
            : null;
    }

    /// <summary>True when that was the last one.</summary>
    public bool CountFrame()
    {
        if (++drawn == 1) firstFrame = (TimeProvider.System.GetUtcNow() - Process.GetCurrentProcess().StartTime.ToUniversalTime()).TotalMilliseconds;
        if (drawn != frames) return false;
        var memory = Process.GetCurrentProcess().PeakWorkingSet64 / 1e6;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"first frame {firstFrame:0} ms, peak memory {memory:0} MB, frames {drawn}"));
        return true;
    }
}
