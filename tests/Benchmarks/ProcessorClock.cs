using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Tern.Benchmarks;

/// <summary>How long this thread has worked: what else runs on the machine doesn't count.</summary>
internal static partial class ProcessorClock
{
    private const int OfThisThread = 3;

    /// <summary>Where the system doesn't tell, the time that has passed stands in.</summary>
    public static double Milliseconds
    {
        get
        {
            if (!OperatingSystem.IsLinux()) return Stopwatch.GetTimestamp() * 1000.0 / Stopwatch.Frequency;
            _ = Read(OfThisThread, out var time);
            return time.Seconds * 1000.0 + time.Nanoseconds / 1e6;
        }
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int Read(int clock, out Time time);

    private readonly struct Time
    {
        public readonly nint Seconds;
        public readonly nint Nanoseconds;
    }
}
