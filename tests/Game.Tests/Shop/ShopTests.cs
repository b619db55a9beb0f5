using Tern.Engine.Ui;
using tern.Game;

namespace Tern.Tests;

public sealed class ShopTests
{
    /// <summary>Free coins once, then for ads until they run out, and again on the next day.</summary>
    [Fact]
    public void Who_only_takes_what_is_free_gets_it_every_day() => GamePlay.Run(static play =>
    {
        Enter(play);
        SViewCtl.Inst.HallView.ScrollToPage(0, true);
        play.Driver.Pass(1);
        play.Save("shop");
        Take(play, "buttonFree", 30);
        play.Save("shop_ad");
        for (var ads = 1; ads <= 4; ads++)
        {
            Take(play, "buttonAD", 30 * (ads + 1));
            play.Save($"shop_wait{ads}");
            Assert.True(play.Shows("goCD"));
            play.Test.Clock.Shift(TimeSpan.FromMinutes(5));
            play.Driver.Pass(1.2);
        }
        Assert.False(play.Shows("buttonAD") || play.Shows("buttonFree"));
        play.Test.Clock.Shift(TimeSpan.FromHours(23));
        play.Driver.Pass(1.2);
        Take(play, "buttonFree", 180);
    }, online: true);

    private static void Take(GamePlay play, string button, int coins)
    {
        play.Driver.Tap(button);
        play.Driver.WaitFor(static () => SViewCtl.Inst.uiPurchaseClaim.Active, "the coins");
        Assert.Equal(coins, SPlayer.Inst.Coins);
        play.Driver.WaitFor(static () => !SViewCtl.Inst.uiPurchaseClaim.Active, "the coins to be in the purse");
        play.Driver.Pass(1);
        Assert.Equal(coins, SViewCtl.Inst.HallTopView.GetCoin());
    }

    /// <summary>Into the hall as somebody who has come far.</summary>
    private static void Enter(GamePlay play)
    {
        SLocalServices.Use();
        play.Driver.Tap("btn_accept");
        play.WaitForLevel();
        SPlayer.Inst.SetLv(30);
        SPlayer.Inst.SetEvaluate(5);
        SClientCfg.Inst.InitCig();
        foreach (var row in SHallFeatures.All) SClientCfg.Inst.SaveData(row.Guide);
        SViewCtl.Inst.GuideView.CloseFristHand();
        SViewCtl.Inst.CloseGame();
        play.WaitFor("buttonPlay");
        play.Driver.Pass(3);
    }
}
