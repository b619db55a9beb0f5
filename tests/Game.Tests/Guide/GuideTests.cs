using Quill.Common;
using tern.Game;
using Tern.Engine;

namespace Tern.Tests;

public sealed class GuideTests
{
    [Fact]
    public void The_second_level_shows_the_clock_and_an_event_card_stops_it_once() => GamePlay.Run(play =>
    {
        play.Driver.WaitFor(static () => SMainCtl.Inst.Prepared, "the hall");
        play.EnterLevel();
        play.WaitFor("buttonBack");
        play.Save("second");
        play.Driver.Tap("buttonBack");
        Assert.False(play.Shows("textTip"));

        var guide = SViewCtl.Inst.GuideView;
        guide.GuideEgg();
        play.Driver.Pass(0.2);
        play.Save("egg");
        Assert.Equal((EGuideType.Egg, EPlayStatus.Pause), (guide.GetEGuideType(), SGame.Inst.Status));
        guide.CloseGuideView(EGuideType.SecondLv);
        Assert.True(guide.GetIsGuiding());
        play.Driver.Tap("buttonBack");
        Assert.True(SGame.Inst.IsGameing);
        guide.GuideEgg();
        Assert.False(guide.GetIsGuiding());

        // The next start knows it too.
        SClientCfg.Inst.Dispose();
        SClientCfg.Inst.InitCig();
        Assert.True(SClientCfg.Inst.IsGuided(EGuideType.Egg));
        Assert.False(SClientCfg.Inst.IsGuided(EGuideType.CardRemove));
    }, lv: 2);

    [Fact]
    public void The_hand_of_the_first_level_is_there_again_when_the_hall_needs_it() => GamePlay.Run(static play =>
    {
        play.EnterHall();
        var guide = SViewCtl.Inst.GuideView;
        var ui = (SUIGuide)guide.Node;
        guide.SetData(EGuideType.SignIn);
        ui.CarryHand(new(200, 900), new(800, 900)).Forget();
        play.Driver.Pass(3);
        Assert.Equal((0, 0), (((IClipPart)ui.m_hand).Alpha, ((IClipPart)ui.m_press).Alpha));
        guide.SetData(EGuideType.SignIn);
        play.Driver.Pass(0.5);
        Assert.Equal((1, 1), (((IClipPart)ui.m_hand).Alpha, ((IClipPart)ui.m_press).Alpha));
    }, lv: 12);

    [Theory]
    [InlineData(3, "buttonItemHammer")]
    [InlineData(5, "buttonItemMagic")]
    [InlineData(7, "buttonItemFrost")]
    [InlineData(9, "buttonItemRefresh")]
    public void Each_item_comes_as_a_gift_is_pointed_at_and_does_its_work(int lv, string button) => GamePlay.Run(play =>
    {
        play.EnterLevel();
        play.Driver.Tap("buttonGet");
        play.WaitFor("textTip");
        // It comes with its text, not as an empty bubble before.
        Assert.NotEmpty(((SUIGuide)SViewCtl.Inst.GuideView.Node).m_textTip.Text);
        play.Driver.Pass(0.3);
        play.Save(button);
        play.Driver.Tap(button);
        Assert.False(play.Shows("textTip"));
        play.Driver.WaitFor(static () => !SGame.Inst.IsLock && SGame.Inst.IsGameing, "the item to be done");
        Assert.Empty(play.Test.Log.Errors);
    }, lv: lv);

    [Theory]
    [InlineData(0.3)] // between the gift and its guide
    [InlineData(2)] // while the guide points at the item
    public void Who_looks_away_meets_the_pause_screen_first_and_then_the_guide(double when) => GamePlay.Run(play =>
    {
        play.EnterLevel();
        play.Driver.Tap("buttonGet");
        play.Driver.Pass(when);
        Assert.Null(play.Find("buttonPause"));
        SApplication.Current.SetPaused(true);
        SApplication.Current.SetPaused(false);
        play.Driver.Pass(2);
        Assert.False(play.Shows("textTip"));
        play.Driver.Tap("buttonOK");
        play.WaitFor("textTip");
        play.Driver.Tap("buttonItemHammer");
        play.Driver.WaitFor(static () => SGame.Inst.MatchedCardCount == 3, "the hammer's work");
        Assert.False(play.Shows("textTip"));
    }, lv: 3);
}
