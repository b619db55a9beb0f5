using Quill.Common;
using tern.Game;

namespace Tern.Tests;

public sealed class ScreenTests
{
    [Fact]
    public void What_a_screen_waits_for_ends_when_it_hides() => GamePlay.Run(static play =>
    {
        play.Driver.WaitFor(static () => SLauncherCtl.Inst != null && SMainCtl.Inst.Prepared, "the hall");
        var screen = SViewCtl.Inst.uiHall.View<SScreen>();
        var (own, others) = (screen.Delay(60_000), STask.Delay(60_000));
        screen.Root.Hide();
        play.Driver.Pass(0.1);
        Assert.Equal((true, false), (own.IsCanceled, others.IsCompleted));
    }, lv: 5);
}
