using System.Diagnostics;
using System.Globalization;

namespace Tern.Engine;

/// <summary>
/// Shows the window for some seconds and tells on the console how it went: <c>--seconds 5</c>. For machines where
/// nobody looks.
/// </summary>
/// <param name="seconds">After the first frame.</param>
/// <param name="playable">Tells when the player can act, if the window has something to play.</param>
public sealed class TrialRun(double seconds, Func<bool>? playable = null)
{
    private readonly DateTime started = Process.GetCurrentProcess().StartTime.ToUniversalTime();
    private int drawn;
    private double firstFrame;
    private TimeSpan worked;
    private double? played;

    /// <summary>None when the arguments ask for no trial.</summary>
    public static TrialRun? From(string[] arguments, Func<bool>? playable = null)
    {
        var at = Array.IndexOf(arguments, "--seconds");
        return at >= 0 && at + 1 < arguments.Length && double.TryParse(arguments[at + 1], CultureInfo.InvariantCulture, out var length)
            ? new TrialRun(length, playable)
            : null;
    }

    /// <summary>True when that was the last one.</summary>
    /// <param name="height">The window's, in pixels: pictures and letters are as large, and take as much memory.</param>
    public bool CountFrame(int height)
    {
        var running = (TimeProvider.System.GetUtcNow() - started).TotalMilliseconds;
        if (++drawn == 1) (firstFrame, worked) = (running, Process.GetCurrentProcess().TotalProcessorTime);
        if (played == null && playable?.Invoke() == true) played = running;
        if (running < firstFrame + seconds * 1000) return false;
        var process = Process.GetCurrentProcess();
        var (memory, cores) = (process.PeakWorkingSet64 / 1e6, (process.TotalProcessorTime - worked).TotalMilliseconds / (running - firstFrame));
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"first frame {firstFrame:0} ms, peak memory {memory:0} MB at height {height}, frames {drawn}, cores {cores:0.00}")
            + (played is { } at ? string.Create(CultureInfo.InvariantCulture, $", playable {at:0} ms") : ""));
        return true;
    }
}
