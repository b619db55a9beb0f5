using Quill.Common;
using Tern.Engine;
using tern.Game;

namespace Tern.Tests;

public sealed class TesterToolsTests
{
    [Fact]
    public void A_tester_chooses_the_server_and_has_the_tools_at_hand() => GamePlay.Run(static play =>
    {
        STester.Inst.IsTester = STester.Inst.EnableTester = true;
        play.Driver.Tap("confirm");
        play.WaitFor("buttonPlay");
        play.Driver.WaitFor(static () => SMainCtl.Inst.Prepared, "the hall");
        Assert.Equal(SServer.Official, SServer.Inst.SelectServerUid);

        play.Driver.Hand.Press(InputKey.Tools);
        play.Driver.Pass(1);
        play.Driver.Tap("button7");
        play.Driver.Pass(1);
        play.Driver.Tap("tgeQualityLevelHigh");
        play.Driver.Tap("btnSave");
        play.Driver.Pass(1);
        Assert.Equal(2, SPerformanceManager.Inst.QualityLevel);

        SDebugWindow.Open().Forget();
        play.Driver.Pass(1);
        Assert.Equal(12, SPlayer.Inst.Lv);
        play.Driver.Tap(LevelStep("next"));
        Assert.Equal(13, SPlayer.Inst.Lv);
        play.Driver.Tap("btnDisableTester");
        play.Driver.WaitFor(static () => SLauncherCtl.Inst != null && !SLauncherCtl.GameOver && SMainCtl.Inst.Prepared, "the game without tools");
        play.Driver.Hand.Press(InputKey.Tools);
        play.Driver.Pass(1);
        Assert.False(play.Shows("button7"));
        Assert.True(STester.Inst.IsTester);
    }, lv: 12, atStart: true);

    [Fact]
    public void Players_never_reach_the_tools() => GamePlay.Run(static play =>
    {
        play.WaitFor("buttonPlay");
        play.Driver.WaitFor(static () => SMainCtl.Inst.Prepared, "the hall");
        play.Driver.Hand.Press(InputKey.Tools);
        SViewCtl.Inst.uiSetting.Show();
        play.Driver.Pass(1);
        Assert.False(play.Shows("button7") || play.Shows("buttonDebug"));
    }, lv: 12);

    private static System.Numerics.Vector2 LevelStep(string part) =>
        ((Tern.Engine.Ui.UiComponent)Tern.Engine.Ui.UiRoot.Current.Find("designLevelSelect")!).Find(part)!.ScreenCenter;
}
