using tern.Game;
using Tern.Engine.Ui;
using Tern.Pbs;

namespace Tern.Tests;

/// <summary>The pass from its joining in the hall to its settlement there.</summary>
public sealed class PassTests
{
    private static SPassEvent Event => SPassEvent.Inst;

    [Fact]
    public void A_pass_is_joined_in_the_hall_fills_and_pays_on_each_step() => GamePlay.Run(static play =>
    {
        var driver = play.Driver;
        play.EnterHall(EGuideType.PassEvent);
        driver.WaitFor(static () => Event.Instance is { Uid.Length: > 0 }, "the pass");
        driver.Tap("buttonPass");
        driver.Pass(1.5);
        play.Save("pass-help");
        driver.Tap("buttonClose");
        driver.Pass(0.5);
        play.Save("pass-new");
        driver.Tap("button");
        driver.Pass(1);
        Assert.True(Event.Instance!.Lvs[0].Gift.Received);
        play.Save("pass-claimed");
        driver.Tap("buttonClose");

        Event.Instance.AddScore(7);
        driver.Pass(1);
        driver.Tap("buttonPass");
        driver.Pass(1);
        play.Save("pass-grows");
        driver.Pass(2);
        play.Save("pass-grown");
        driver.Tap("buttonActivite");
        driver.Pass(1);
        play.Save("pass-premium");
        Assert.Empty(play.Test.Log.Errors);
    }, lv: 40, online: true);

    [Fact]
    public void The_piggy_bank_of_a_premium_pass_opens_at_its_end_and_the_next_pass_begins() => GamePlay.Run(static play =>
    {
        var driver = play.Driver;
        play.EnterHall();
        Event.Setup(new PbPassEvent { Open = true, Config = SGameConfig.Inst.PassEventConfig.PbData });
        Event.Check();
        var pass = Event.Instance!;
        pass.AddScore(pass.CompleteScore + 25);
        SViewCtl.Inst.uiPassEvent.Show();
        driver.Pass(1);
        play.Save("pass-full");
        pass.EnablePremium();
        SViewCtl.Inst.PassEventView.UpdateList();
        driver.Pass(0.3);
        play.Save("pass-unlocks");
        driver.Pass(2);
        var rows = (UiScroll)UiRoot.Current.Find("scrollRect")!;
        rows.ScrollTo(rows.MaxOffset, 0);
        driver.Pass(0.5);
        play.Save("pass-bank");
        Assert.False(play.Shows("buttonClaim"));

        play.Test.Clock.Shift(TimeSpan.FromDays(20));
        driver.Pass(1.5);
        play.Save("pass-over");
        // With gifts still waiting it leads to them.
        driver.Tap("buttonClaim");
        driver.Pass(1);
        Assert.Same(pass, Event.Instance);
        Assert.Equal(0, rows.Offset);
        foreach (var lv in pass.Lvs)
        {
            Event.ReceiveRewards(lv.Index);
            if (lv.Index > 1) Event.ReceivePremiumRewards(lv.Index);
        }
        rows.ScrollTo(rows.MaxOffset, 0);
        driver.Pass(0.1);
        var coins = SPlayer.Inst.Coins;
        driver.Tap("buttonClaim");
        driver.Pass(0.5);
        Assert.Equal(coins + 80, SPlayer.Inst.Coins);
        Assert.NotSame(pass, Event.Instance);
        Assert.Equal((0, false), (Event.Instance!.Score, Event.Instance.Premium));
        Assert.Empty(play.Test.Log.Errors);
    }, lv: 40);

    [Fact]
    public void The_window_turns_to_the_next_pass_once_the_last_gift_of_an_ended_one_is_taken() => GamePlay.Run(static play =>
    {
        play.EnterHall(EGuideType.PassEvent);
        play.Driver.WaitFor(static () => Event.Instance is { Uid.Length: > 0 }, "the pass");
        var pass = Event.Instance!;
        pass.AddScore(7);
        SViewCtl.Inst.uiPassEvent.Show();
        play.Driver.Pass(1);
        play.Test.Clock.Shift(TimeSpan.FromDays(20));
        foreach (var lv in pass.Lvs) Event.ReceiveRewards(lv.Index);
        play.Driver.WaitFor(() => Event.Instance != pass && Event.Instance is { Uid.Length: > 0 }, "the next pass");
        play.Driver.Frame();
        Assert.Equal(0, ((UiProgressBar)UiRoot.Current.Find("sliderLvScore")!).Value);
    }, lv: 40, online: true);
}
