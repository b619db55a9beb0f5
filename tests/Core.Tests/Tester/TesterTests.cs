using tern.Game;
using tern.Log;

namespace Tern.Tests;

public sealed class TesterTests
{
    [Fact]
    public void Only_testers_have_the_switches_and_each_is_kept()
    {
        using var test = new TestHost();
        var tester = STester.Inst;
        Assert.False(tester.IsTester || tester.EnableTester || tester.EnableExemptAd);
        tester.EnableAutoMatch = true;
        Assert.False(tester.EnableAutoMatch);

        // What a player's device has stored counts from the day on which it becomes a tester's.
        tester.IsTester = true;
        Assert.True(tester.EnableAutoMatch && tester.EnableExemptAd);
        // The first "off" after a start is not swallowed.
        tester.Dispose();
        STester.Inst.EnableExemptAd = false;
        STester.Inst.Dispose();
        Assert.False(STester.Inst.EnableExemptAd);
    }

    [Fact]
    public void Players_games_build_no_messages_for_the_log()
    {
        using var test = new TestHost();
        using var host = new Quill.Common.SHost(new() { Folders = test.Host.Folders, Log = new TestLog() });
        using var scope = host.Loop.Enter();
        var log = LogManager.GetLogger("players");
        STester.Inst.Init();
        Assert.False(log.IsErrorEnabled);
        STester.Inst.EnableTester = true;
        Assert.True(log.IsDebugEnabled);
    }
}
