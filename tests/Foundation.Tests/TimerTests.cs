using Quill.Common;

namespace Tern.Foundation.Tests;

public sealed class TimerTests
{
    [Theory]
    [InlineData(1, new[] { 0.99f, 1f, 1.5f, 2f }, new[] { 1f, 2f })]
    [InlineData(1, new[] { 10f, 10.5f, 11f }, new[] { 10f, 11f })]
    [InlineData(0, new[] { 0f, 0f, 3f, 2f }, new[] { 0f, 0f, 3f })]
    [InlineData(1, new[] { float.NaN, 1f }, new[] { 1f })]
    public void A_timer_fires_when_its_interval_has_passed_and_catches_nothing_up(float interval, float[] calls, float[] fired)
    {
        var timer = new STimerEx(interval);
        var seen = new List<float>();
        var now = 0f;
        timer.Sub(() => seen.Add(now));
        foreach (var call in calls) timer.Invoke(now = call);
        Assert.Equal(fired, seen);
    }

    [Fact]
    public void Subscribers_may_come_and_go_while_it_fires()
    {
        var timer = new STimerEx();
        var seen = new List<string>();
        void Late() => seen.Add("late");
        void Twice() => seen.Add("twice");
        void Once()
        {
            seen.Add("once");
            timer.Unsub(Once);
            timer.Unsub(Twice);
            timer.Sub(Late);
        }

        timer.Sub(Once);
        timer.Sub(Twice);
        timer.Sub(Twice);
        timer.InvokeNow(1);
        Assert.Equal(["once", "twice", "twice"], seen);
        timer.InvokeNow(2);
        Assert.Equal("late", seen[^1]);
        Assert.Equal(4, seen.Count);
    }

    [Fact]
    public void The_first_failure_is_reported_after_all_have_run()
    {
        var timer = new STimerEx(1);
        var ran = false;
        timer.Sub(static () => throw new InvalidOperationException("first"));
        timer.Sub(static () => throw new InvalidOperationException("second"));
        timer.Sub(() => ran = true);
        Assert.Equal("first", Assert.Throws<InvalidOperationException>(() => timer.Invoke(1)).Message);
        Assert.True(ran);
        timer.Invoke(1.5f);
    }
}
