/*
 * Checks online time, unique ids and timers on a TestHost, whose clock moves only when a test
 * moves it, so durations can be compared exactly.
 */
using Quill.Common;
using Tern.Tests;

namespace Tern.Kit.Tests;

public sealed class DeviceTests
{
    /// <summary>
    /// Each pause ends a stretch and reports it: 10 seconds, then 5. The 60 seconds in between
    /// belong to neither.
    /// </summary>
    [Fact]
    public void Time_in_the_background_is_not_time_online()
    {
        using var host = new TestHost();
        var tracker = STracker.Inst;
        host.Pass(10);
        SApplication.Current.SetPaused(true);
        host.Clock.Shift(TimeSpan.FromSeconds(60));
        SApplication.Current.SetPaused(false);
        host.Pass(5);
        SApplication.Current.SetPaused(true);
        Assert.Equal([10, 5], tracker.events.Select(static online => online.intValues["duration"]));
    }

    [Fact]
    public void Identifiers_never_repeat()
    {
        using var host = new TestHost();
        var worker = new SIdWorker(1);
        var ids = new HashSet<long>();
        for (var i = 0; i < 10000; i++) Assert.True(ids.Add(worker.nextId()));
        // Sets the clock back a minute, into a time for which ids have been given out already.
        host.Clock.Shift(TimeSpan.FromMinutes(-1));
        for (var i = 0; i < 10; i++) Assert.True(ids.Add(worker.nextId()));
    }

    [Fact]
    public void A_manager_tells_the_time_since_its_last_update()
    {
        using var host = new TestHost();
        var manager = STimerMgr.TimerMgr("board");
        Assert.Same(manager, STimerMgr.TimerMgr("board"));
        var passed = new List<float>();
        manager.Sub(passed.Add);
        host.Frames(1, 0.5);
        // Calls nobody, yet the time counts as passed: the next update reports 0.25 and not 0.75.
        manager.DoUpdate(false);
        host.Frames(1, 0.25);
        manager.DoUpdate(true);
        manager.Sub(static _ => throw new InvalidOperationException(), 0.1f);
        manager.Sub(passed.Add, 0.2f);
        host.Frames(1, 1);
        // One subscriber throws, but both others still get their 1 second, and the exception comes
        // out only afterwards. After RemoveAll the last update adds nothing.
        Assert.Throws<InvalidOperationException>(() => manager.DoUpdate(true));
        manager.RemoveAll();
        manager.DoUpdate(true);
        Assert.Equal([0.25f, 1, 1], passed);
    }
}
