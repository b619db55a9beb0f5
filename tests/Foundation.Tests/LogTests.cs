using tern.Log;
using Tern.Tests;

namespace Tern.Foundation.Tests;

public sealed class LogTests
{
    [Fact]
    public void A_line_tells_time_level_class_and_failure()
    {
        using var host = new TestHost();
        var log = LogManager.GetLogger(typeof(Named<int>));
        Assert.Same(log, LogManager.GetLogger(typeof(Named<int>)));
        log.WarnFormat("{0:0.0} left", 1.5);
        log.Fatal("stop", new InvalidOperationException("why"));
        Assert.Equal((Level.WARN, "2026-03-04 12:00:00.000 [WARN] Named - 1.5 left"), host.Log.Lines[0]);
        Assert.EndsWith("[FATAL] Named - stop Exception:System.InvalidOperationException: why", Assert.Single(host.Log.Errors));
    }

    [Fact]
    public void The_threshold_answers_questions_and_drops_no_line()
    {
        using var host = new TestHost();
        var factory = new DefaultLogFactory { Level = Level.WARN };
        var log = factory.GetLogger("own");
        Assert.Equal([false, false, true, true, true],
            new[] { log.IsDebugEnabled, log.IsInfoEnabled, log.IsWarnEnabled, log.IsErrorEnabled, log.IsFatalEnabled });
        factory.Level = Level.OFF;
        Assert.False(log.IsFatalEnabled);
        log.Debug("still written");
        Assert.Single(host.Log.Lines);
    }

    private sealed class Named<T>;
}
