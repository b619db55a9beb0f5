namespace Tern.GameServer.People;

/// <summary>When contests run: windows begin on an evening at 20:00 UTC, weekly ones on Sundays. Times are Unix seconds.</summary>
public static class Windows
{
    public const int Hour = STime.SEC_PER_HOUR, Day = STime.SEC_PER_DAY;
    private const long Anchor = 3 * Day + 20 * Hour; // Sunday, 4 January 1970, 20:00

    /// <summary>The window that began last. After its end comes a pause of <paramref name="interval"/> seconds.</summary>
    public static (long Begin, long End) At(long now, long duration, long interval = 0)
    {
        var begin = now - (now - Anchor) % (duration + interval);
        return (begin, begin + duration);
    }

    /// <summary>The first 20:00 UTC of somebody's day.</summary>
    internal static long Evening(long midnight) => At(midnight + 3 * Hour, Day).End;
}
