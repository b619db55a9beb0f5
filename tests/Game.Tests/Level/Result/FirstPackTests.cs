using tern.Game;

namespace Tern.Tests;

public sealed class FirstPackTests
{
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Who_wins_their_first_cards_is_told_that_they_will_open(int cards) => GamePlay.Run(play =>
    {
        play.EnterLevel();
        SThemeCollectSystem.Inst.AddCard(new SRewardThemeCard("sea_01", cards));
        play.Driver.Run(SGame.Inst.ToWin);
        play.WaitFor("buttonClose");
        play.Driver.Pass(4);
        Assert.Equal(cards == 0, play.Shows("imagePack"));
    }, lv: 10);

    [Fact]
    public void The_coins_that_an_ad_has_multiplied_land_before_the_cards_open_over_them() => GamePlay.Run(static play =>
    {
        SLocalServices.Use();
        play.EnterLevel();
        play.Driver.Run(SGame.Inst.ToWin);
        play.WaitFor("buttonAd");
        play.Driver.Pass(4);
        var coins = SPlayer.Inst.Coins;
        play.Driver.Tap("buttonAd");
        play.Driver.WaitFor(static () => SThemeCollectOpenPacakgeWindow.Inst.Visibility, "the cards");
        Assert.True(SPlayer.Inst.Coins > coins && !SViewCtl.gainItemManage.IsFlying);
    }, lv: 10);
}
