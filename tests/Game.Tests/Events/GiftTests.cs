using tern.Game;
using Tern.Engine.Ui;

namespace Tern.Tests;

public sealed class GiftTests
{
    [Fact]
    public void The_gift_of_the_day_is_taken_once_and_the_next_comes_at_midnight() => Play(9, static play =>
    {
        var gifts = SSignInEvent.Inst;
        play.Driver.Tap("buttonSignIn");
        play.Driver.Pass(1);
        play.Save("signin");
        var coins = SPlayer.Inst.Coins;
        // A gift to come only tells what it holds.
        play.Driver.Tap("SignInDay7View");
        play.Driver.Pass(0.3);
        play.Save("signin_preview");
        Assert.Equal(coins, SPlayer.Inst.Coins);
        play.Driver.Tap("SignInDay2View");
        play.Driver.Pass(0.1);
        play.Driver.Tap("SignInDay1View");
        play.Driver.Pass(0.3);
        play.Save("signin_claim");
        play.Driver.Pass(0.6);
        Assert.Equal((coins + 40, true), (SPlayer.Inst.Coins, SViewCtl.Inst.uiClaimChest.Active));
        SViewCtl.Inst.uiClaimChest.Hide();
        play.Driver.Pass(0.5);
        play.Save("signin_done");
        Assert.Equal(["done", "next", "later"], new[] { 1, 2, 3 }.Select(State));
        play.Test.Clock.Shift(TimeSpan.FromDays(1));
        play.Driver.Pass(1.1);
        play.Save("signin_next");
        Assert.Equal(["done", "due", "next"], new[] { 1, 2, 3 }.Select(State));
    });

    [Fact]
    public void Gifts_that_begin_anew_before_the_players_eyes_wait_to_be_taken() => Play(9, static play =>
    {
        SSignInEvent.Inst.Claim();
        play.Driver.Tap("buttonSignIn");
        play.Driver.Pass(1);
        Assert.Equal("done", State(1));
        play.Test.Clock.Shift(TimeSpan.FromDays(2));
        play.Driver.Pass(1.1);
        Assert.Equal("due", State(1));
    });

    [Fact]
    public void The_hunt_begins_with_its_help_and_pays_each_reward_once() => Play(30, static play =>
    {
        var hunt = SItemCollectEvent.Inst;
        play.Driver.WaitFor(() => hunt.IsTaking, "the first round");
        hunt.AddProgress(12);
        play.Driver.Tap("buttonItemCollect");
        Assert.True(SViewCtl.Inst.uiConnectedTip.Active);
        SViewCtl.Inst.uiConnectedTip.Hide();
        SClientCfg.Inst.GuideState[EGuideType.ItemCollect] = false;
        SViewCtl.Inst.uiItemCollectEvent.Show();
        play.Driver.Pass(1.5);
        play.Save("hunt_help");
        play.Driver.Tap(new System.Numerics.Vector2(540, 1000));
        play.Driver.Pass(1);
        play.Save("hunt");
        Assert.Equal("3/9", ((UiProgressBar)UiRoot.Current.Find("sliderValue")!).Text);
        play.Driver.Tap("buttonGain");
        play.Driver.Pass(2);
        play.Save("hunt_claimed");
        Assert.Equal(1, hunt.GainCount);
        hunt.AddProgress(100);
        play.Driver.Tap("buttonClose");
        SViewCtl.Inst.uiItemCollectEvent.Show();
        play.Driver.Pass(1);
        play.Save("hunt_all");

        // What was earned can be taken after the round; with the last of it the next begins, also before the player's eyes.
        play.Test.Clock.Shift(TimeSpan.FromDays(4));
        play.Driver.Pass(1.1);
        Assert.Equal((112, 7), (hunt.ItemCount, hunt.GainCount));
        for (var i = 7; i > 0; i--) Assert.True(hunt.Claim(8 - i));
        play.Driver.Pass(2.1);
        Assert.Equal((true, "0/3"), (hunt.IsTaking, ((UiProgressBar)UiRoot.Current.Find("sliderValue")!).Text));
    });

    private static string State(int day) => ((UiComponent)UiRoot.Current.Find($"SignInDay{day}View")!).Controller("state").SelectedPage;

    private static void Play(int lv, Action<GamePlay> play) => GamePlay.Run(game =>
    {
        game.EnterHall();
        play(game);
        Assert.Empty(game.Test.Log.Errors);
    }, lv: lv);
}
