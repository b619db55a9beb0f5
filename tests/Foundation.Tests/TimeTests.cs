/*
 * Checks calendar keys, countdown texts, the server clock and the timers against a clock that the
 * test moves. Shift jumps to a moment, while Pass and Frames let time run in the host. Times are
 * whole seconds since the Unix epoch and stop at the largest int.
 */
using Quill.Common;
using Tern.Tests;

namespace Tern.Foundation.Tests;

public sealed class TimeTests
{
    [Theory]
    [InlineData("2025-03-04", "202510", "2025102", "202502")]
    [InlineData("2021-01-01", "202153", "2021535", "202012")]
    [InlineData("2024-12-31", "202453", "2024532", "202411")]
    [InlineData("2025-03-31", "202514", "2025141", "202502")]
    [InlineData("2025-03-09", "202510", "2025107", "202502")]
    public void Keys_follow_the_calendar(string date, string week, string weekDay, string previousMonth)
    {
        // The week keys join the calendar year to the week number, so the first of January can
        // read as week 53 of its own year. Sunday counts as 7, and the month before the 31st of
        // March is February, although that has no such day.
        using var host = new TestHost();
        host.Clock.Shift(DateTimeOffset.Parse(date + "T08:00:00Z") - TestHost.Start);
        Assert.Equal(week, STime.WeekKey());
        Assert.Equal(weekDay, STime.WeekDayKey());
        Assert.Equal(previousMonth, STime.PrevMonthKey());
        Assert.Equal(date.Replace("-", ""), STime.DayKey());
    }

    /// <summary>
    /// Hours appear only when there are some. 90061 seconds are a day and 01:01:01, and the day is
    /// dropped; exactly one day leaves 00:00, as does a negative rest.
    /// </summary>
    [Theory]
    [InlineData(0, "00:00")]
    [InlineData(59, "00:59")]
    [InlineData(60, "01:00")]
    [InlineData(3723, "01:02:03")]
    [InlineData(86400, "00:00")]
    [InlineData(90061, "01:01:01")]
    [InlineData(-5, "00:00")]
    public void Countdowns_drop_whole_days(long seconds, string text) => Assert.Equal(text, STime.Sec2hms(seconds));

    [Fact]
    public void The_server_clock_is_an_offset_of_the_device_clock()
    {
        using var host = new TestHost();
        STime.SetServerAt(1635724800);
        // The first time given does not take hold, and the server clock stays with the device. The
        // second does, and the 30 seconds that pass on the device are added to it.
        Assert.Equal(STime.NowAt(), STime.ServerNowAt());
        STime.SetServerAt(1900000000);
        host.Pass(30);
        Assert.Equal(1900000030, STime.ServerNowAt());
    }

    [Fact]
    public void After_its_last_second_the_clock_stands_still()
    {
        using var host = new TestHost();
        // One second before the largest int. The 100 seconds that follow may move the clock by
        // just one, and the start of the next day is held at the same limit.
        host.Clock.Shift(new DateTimeOffset(2038, 1, 19, 3, 14, 6, TimeSpan.Zero) - TestHost.Start);
        var last = STime.NowAt();
        host.Pass(100);
        Assert.Equal((int.MaxValue - 1, int.MaxValue, int.MaxValue), (last, STime.NowAt(), STime.NextDayBeginAt()));
        STime.SetServerAt(long.MaxValue);
        Assert.Equal(int.MaxValue, STime.ServerNowAt());
    }

    [Fact]
    public void Ticks_come_once_when_late_and_reach_everybody_behind_a_failure()
    {
        using var host = new TestHost();
        var order = new List<string>();
        var timers = STimerCtl.Inst;
        // Subscribed first, so the one behind it is reached only if a failure does not end the
        // round.
        timers.Timer1s!.Sub(() => throw new InvalidOperationException());
        timers.Timer1s.Sub(() => order.Add("1s"));
        timers.Timer1m!.Sub(() => order.Add("1m"));
        // One frame of 60 seconds: the timer of one second ticks once and not 60 times, so the
        // failing subscriber logs a single error.
        host.Frames(1, 60);
        host.Frames(1, 0.5);
        Assert.Equal(["1s", "1m"], order);
        timers.Dispose();
        // Long enough for both timers, so the unchanged count shows that disposing has stopped
        // them.
        host.Frames(1, 60);
        Assert.Equal(2, order.Count);
        Assert.Single(host.Log.Errors);
    }
}
