using Quill.Common;
using tern.Game;
using Tern.Engine.Ui;

namespace Tern.Tests;

public sealed class HelpDeskTests
{
    [Fact]
    public void The_hall_tells_of_an_answer_until_it_was_read() => GamePlay.Run(static play =>
    {
        play.EnterHall();
        play.WaitFor("goFeedTip");
        SFeedBackWindow.Open().Forget();
        play.Driver.Pass(1);
        Assert.False(play.Shows("goFeedTip"));
    }, lv: 12, online: true);

    [Fact]
    public void A_message_that_a_restart_overtakes_says_nothing_to_the_next_run() => GamePlay.Run(play =>
    {
        play.EnterHall();
        play.Driver.WaitFor(static () => SFeedback.Inst.Logged, "the help desk");
        SFeedBackWindow.Open().Forget();
        play.Driver.Pass(1);
        ((UiTextInput)UiRoot.Current.Find("inputSend")!).Text = "Hello?";
        var silence = new Silence();
        SHttp.Carrier = silence;
        play.Driver.Tap("buttonSend");
        play.Driver.Run(static () => SLauncherCtl.Inst!.RestartGame());
        silence.Break();
        SHttp.Carrier = null;
        play.EnterHall();
        Assert.Empty(play.Test.Log.Errors);
    }, lv: 12, online: true);
}
