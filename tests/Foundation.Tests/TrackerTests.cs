using Quill.Common;
using Tern.Tests;

namespace Tern.Foundation.Tests;

public sealed class TrackerTests
{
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
}
