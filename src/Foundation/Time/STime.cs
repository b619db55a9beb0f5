using System.Globalization;

namespace Quill.Common;

/// <summary>
/// Unix seconds, day, week and month keys and duration texts. Keys follow the device's UTC date; the server's clock is
/// an offset set at login. Seconds that an int cannot hold, as from the year 2038 on, stay at the last one that it can.
/// </summary>
public static class STime
{
    public const int HOUR_PER_DAY = 24;
    public const int MIN_PER_HOUR = 60;
    public const int MIN_PER_DAY = 1440;
    public const int SEC_PER_MIN = 60;
    public const int SEC_PER_HOUR = 3600;
    public const int SEC_PER_DAY = 86400;
    public const int Minute1 = 60;
    public const int Hour1 = 3600;
    public const int Day1 = 86400;
    public const int Day7 = 604800;
    public const int Day30 = 2592000;
    public const int TICK_SPER_SEC = 1000000;
    public const int TICK_SPER_MIN = 60000000;
    public const long TICK_SPER_HOUR = 3600000000;
    public const long TICK_SPER_DAY = 86400000000;
    public const int DAY_NUM_MAX = 365242500;
    public const int DAY_NUM_MIN = -365242500;
    public const int DAY_NUM_DEF = 0;

    private const long EarliestServerTime = 1635724800;
    private const string ClockFormat = "yyyy/MM/dd HH:mm:ss";
    private static readonly DateTime UTCDT = new(1970, 1, 1);
    private static readonly Calendar Gregorian = new GregorianCalendar();
    private static readonly SPerHost<ServerClock> Hosts = new(static _ => new ServerClock());

    private static DateTime Today => NowDate().Date;

    public static int NowAt() => Dt2At(NowDate());

    public static int ServerNowAt() => Saturate(NowSeconds() + Hosts.Current.serverTimeDiff);

    /// <summary>Seconds by which something past is dated later than now, after the clock was ahead; else 0.</summary>
    public static long Ahead(long aPastAt, long aNow) => Math.Max(aPastAt - aNow, 0);

    public static void SetServerAt(long aTimeAt)
    {
        if (aTimeAt > EarliestServerTime) Hosts.Current.serverTimeDiff = Math.Min(aTimeAt, int.MaxValue) - NowSeconds();
    }

    public static int Dt2At(DateTime aDt) => Saturate(Seconds(aDt));

    public static DateTime NowDate(bool utc = true)
    {
        var clock = SHost.Current.Clock;
        return utc ? clock.GetUtcNow().UtcDateTime : clock.GetLocalNow().DateTime;
    }

    public static int NowBeginAt(bool utc = true) => Dt2At(NowDate(utc).Date);

    public static int NextDayBeginAt(bool utc = true) => Saturate((long)NowBeginAt(utc) + SEC_PER_DAY);

    public static int ServerNowBeginAt() => NowBeginAt();

    public static int ServerNextDayBeginAt() => NextDayBeginAt();

    public static long St2At(string formattedTime, bool utc = true)
    {
        var time = DateTime.ParseExact(formattedTime, ClockFormat, CultureInfo.InvariantCulture);
        // Also for the hour that a change to summer time leaves out.
        if (!utc) time -= SHost.Current.Clock.LocalTimeZone.GetUtcOffset(time);
        return Seconds(time);
    }

    public static string DayKey() => Key(Today, "yyyyMMdd");

    /// <summary>Whether the key is that of today. Asked once a second, so it writes no text for it.</summary>
    public static bool IsToday(string dayKey)
    {
        Span<char> today = stackalloc char[8];
        return Today.TryFormat(today, out _, "yyyyMMdd", CultureInfo.InvariantCulture) && today.SequenceEqual(dayKey);
    }

    public static string PrevDayKey() => Key(Today.AddDays(-1), "yyyyMMdd");
    public static string NextDayKey() => Key(Today.AddDays(1), "yyyyMMdd");
    public static string MonthKey() => Key(Today, "yyyyMM");
    public static string PrevMonthKey() => Key(Today.AddMonths(-1), "yyyyMM");
    public static string NextMonthKey() => Key(Today.AddMonths(1), "yyyyMM");
    public static string YearKey() => Key(Today, "yyyy");
    public static string PrevYearKey() => Key(Today.AddYears(-1), "yyyy");
    public static string NextYearKey() => Key(Today.AddYears(1), "yyyy");
    public static string WeekKey() => WeekKey(Today);
    public static string PrevWeekKey() => WeekKey(Today.AddDays(-7));
    public static string NextWeekKey() => WeekKey(Today.AddDays(7));
    public static string WeekDayKey() => WeekDayKey(Today);
    public static string PrevWeekDayKey() => WeekDayKey(Today.AddDays(-1));
    public static string NextWeekDayKey() => WeekDayKey(Today.AddDays(1));

    /// <summary>A countdown without its whole days.</summary>
    public static string Sec2hms(long duration)
    {
        var span = TimeSpan.FromSeconds(Saturate(duration));
        if (span.Hours >= 1) return $"{span.Hours:00}:{span.Minutes:00}:{span.Seconds:00}";
        if (span.Minutes >= 1) return $"{span.Minutes:00}:{span.Seconds:00}";
        return span.Seconds >= 1 ? $"00:{span.Seconds:00}" : "00:00";
    }

    public static string ToLocalString(long timestamp)
    {
        var local = TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeSeconds(timestamp), SHost.Current.Clock.LocalTimeZone);
        return local.ToString(ClockFormat, CultureInfo.InvariantCulture);
    }

    public static int MonthDays(int aYear, int aMonth) => aMonth switch
    {
        < 1 or > 12 => 0,
        2 => aYear % 4 == 0 && aYear % 100 != 0 || aYear % 400 == 0 ? 29 : 28,
        4 or 6 or 9 or 11 => 30,
        _ => 31,
    };

    private static int Saturate(long seconds) => (int)Math.Clamp(seconds, int.MinValue, int.MaxValue);

    private static long NowSeconds() => Seconds(NowDate());

    private static long Seconds(DateTime time) => (long)Math.Round((time - UTCDT).TotalSeconds, MidpointRounding.ToEven);

    private static string Key(DateTime date, string format) => date.ToString(format, CultureInfo.InvariantCulture);

    // Week 1 holds the first Thursday, but the year in the key stays the date's own.
    private static string WeekKey(DateTime date) => string.Format(CultureInfo.InvariantCulture, "{0}{1:00}", date.Year,
        Gregorian.GetWeekOfYear(date, CalendarWeekRule.FirstFourDayWeek, DayOfWeek.Monday));

    private static string WeekDayKey(DateTime date) =>
        WeekKey(date) + (date.DayOfWeek == DayOfWeek.Sunday ? 7 : (int)date.DayOfWeek);

    private sealed class ServerClock
    {
        public long serverTimeDiff;
    }
}
