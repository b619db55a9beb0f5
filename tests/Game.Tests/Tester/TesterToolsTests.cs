using Quill.Common;
using tern.Game;
using Tern.Engine;
using Tern.Engine.Ui;

namespace Tern.Tests;

public sealed class TesterToolsTests
{
    [Fact]
    public void A_tester_chooses_the_server_and_has_the_tools_at_hand() => GamePlay.Run(static play =>
    {
        STester.Inst.IsTester = STester.Inst.EnableTester = true;
        // The service is not there yet, and says so.
        foreach (var button in (string[])["DebugGo", "Debug2Go"])
        {
            play.Driver.Tap(button);
            play.Driver.WaitFor(static () => UiRoot.Current.Children.OfType<SUITip>().Any(static tip => tip.m_textTip.Text.StartsWith("The ad service", StringComparison.Ordinal)), "an answer");
        }
        play.Save("tester_start");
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
        play.Save("tester");
        Assert.Contains("13", ((UiButton)UiRoot.Current.Find("buttonPlay")!).Text);
        play.Driver.Tap("btnDisableTester");
        play.Driver.WaitFor(static () => SLauncherCtl.Inst != null && !SLauncherCtl.GameOver && SMainCtl.Inst.Prepared, "the game without tools");
        play.Driver.Hand.Press(InputKey.Tools);
        play.Driver.Pass(1);
        Assert.False(play.Shows("button7"));
        Assert.True(STester.Inst.IsTester);
    }, lv: 12, atStart: true);

    [Fact]
    public void Whom_the_server_knows_becomes_a_tester_by_a_name() => GamePlay.Run(static play =>
    {
        play.EnterHall();
        SServer.Testers.Add(SPlayer.Inst.AccountId);
        play.Driver.Tap("buttonUserInfo");
        play.Driver.Pass(1);
        ((UiTextInput)UiRoot.Current.Find("inputName")!).Text = "#tester";
        play.Driver.Tap("buttonChange");
        play.WaitFor("confirm");
        play.Driver.Pass(1);
        play.Driver.Tap("Debug2Go");
        play.Driver.Pass(0.5);
        play.Save("became_tester");
        play.Driver.Tap("confirm");
        play.EnterHall();
        Assert.Equal((true, ""), (STester.Inst.EnableTester, SPlayer.Inst.Name));
        play.Driver.Tap("buttonSetting");
        play.Driver.Pass(1);
        play.Save("tester_settings");
        Assert.True(play.Shows("buttonDebug"));
    }, lv: 12, online: true);

    [Fact]
    public void Reminders_can_be_tried_by_who_has_never_looked_away() => GamePlay.Run(static play =>
    {
        var notifier = new Notifier();
        SPartners.Current.Notifier = notifier;
        play.Driver.Run(static () => SLauncherCtl.Inst!.RestartGame());
        play.EnterHall();
        play.Driver.Run(STesterTools.TryConsentOrReminders);
        Assert.Equal([(10, 0), (10, 30)], notifier.Sent);
    }, lv: 12);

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
        ((UiComponent)UiRoot.Current.Find("designLevelSelect")!).Find(part)!.ScreenCenter;

    private sealed class Notifier : INotifier
    {
        public List<(int Delay, int Repeat)> Sent { get; } = [];

        public bool HasPermission => true;

        public string? OpenedWith => null;

        public void Init()
        {
        }

        public Task<string> RequestPermission() => Task.FromResult("");

        public void Schedule(int aDelay, int aRepeat, string aTitle, string aBody, string? aData) => Sent.Add((aDelay, aRepeat));

        public void CancelAll()
        {
        }
    }
}
