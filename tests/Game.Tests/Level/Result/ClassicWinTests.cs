using tern.Game;
using Tern.Pbs;

namespace Tern.Tests;

public sealed class ClassicWinTests
{
    [Fact]
    public void An_ad_doubles_all_that_a_classic_win_has_brought_once() => GamePlay.Run(static play =>
    {
        SLocalServices.Use();
        play.WaitFor("buttonPlay");
        play.Driver.WaitFor(static () => SMainCtl.Inst.Prepared, "the hall");
        SServerConfig.Inst.Update(new PbServerConfig { Version = "classic", SettleType = 0, SettleCoins = { 5, 10, 15 } });
        play.EnterLevel();
        var (coins, stars) = (SPlayer.Inst.Coins, SPlayer.Inst.Stars);
        play.Driver.Run(SGame.Inst.ToWin);
        play.WaitFor("buttonAd");
        play.Driver.Pass(3);
        var (wonCoins, wonStars) = (SPlayer.Inst.Coins - coins, SPlayer.Inst.Stars - stars);
        play.Driver.Tap("buttonAd");
        play.Driver.WaitFor(() => SPlayer.Inst.Coins == coins + 2 * wonCoins, "the doubled coins");
        Assert.Equal(stars + 2 * wonStars, SPlayer.Inst.Stars);
        play.Driver.Pass(1);
        Assert.Null(play.Find("buttonAd"));
        play.Driver.Tap("buttonClose");
        play.Driver.WaitFor(static () => !SViewCtl.Inst.uiGameWin.Active, "the way on");
        Assert.Equal(coins + 2 * wonCoins, SPlayer.Inst.Coins);
    }, lv: 12);
}
