namespace tern.Game;

// How durations are written, from seconds.
public sealed partial class SViewCtl
{
    private const int HoursOfDay = 24;

    /// <summary>"1h 02m 05s"; what is zero is left out.</summary>
    public static string GetFormatTime(int aTime)
    {
        var (hours, minutes, seconds) = Split(aTime);
        var parts = new List<string>();
        if (hours > 0) parts.Add($"{hours}h");
        if (minutes > 0) parts.Add(hours > 0 ? $"{minutes:D2}m" : $"{minutes}m");
        if (seconds > 0) parts.Add(hours > 0 ? $"{seconds:D2}s" : $"{seconds}s");
        return string.Join(' ', parts);
    }

    /// <summary>"01:05", from an hour on "01:00:00".</summary>
    public static string GetFormatCountDown(int aTime)
    {
        var (hours, minutes, seconds) = Split(aTime);
        return hours > 0 ? $"{hours:D2}:{minutes:D2}:{seconds:D2}" : $"{minutes:D2}:{seconds:D2}";
    }

    /// <summary>The two largest units: "1d 1h", "1h 1m", "00:59".</summary>
    public static string GetFormatBuffTime(int aTime)
    {
        var (hours, minutes, seconds) = Split(aTime);
        return hours >= HoursOfDay ? $"{hours / HoursOfDay}d {hours % HoursOfDay}h"
            : hours > 0 ? $"{hours}h {minutes}m"
            : $"{minutes:D2}:{seconds:D2}";
    }

    /// <summary>As <see cref="GetFormatBuffTime"/> until something ends, and that it has ended from then on.</summary>
    public static string GetFormatTimeLeft(long aTime) =>
        aTime > 0 ? GetFormatBuffTime((int)aTime) : SLocalization.Inst.GetText("event.finish");

    private static (int Hours, int Minutes, int Seconds) Split(int seconds)
    {
        seconds = Math.Max(seconds, 0);
        return (seconds / 3600, seconds / 60 % 60, seconds % 60);
    }
}
