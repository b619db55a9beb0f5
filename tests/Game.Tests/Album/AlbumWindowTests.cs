using Quill.Common;
using tern.Game;

namespace Tern.Tests;

public sealed class AlbumWindowTests
{
    private static SThemeCollectSystem Album => SThemeCollectSystem.Inst;

    [Fact]
    public void The_album_leads_from_the_hall_through_its_sets_to_the_ticket_shop_and_back() => GamePlay.Run(static play =>
    {
        play.WaitFor("buttonPlay");
        play.Driver.Pass(3);
        Collect();
        SThemeCollectMainWindow.Open().Forget();
        // Who sees the album for the first time is told how it works; two presses, for the first ends the animation.
        play.WaitFor("goHelp1");
        play.Driver.Pass(1.5);
        play.Save("album_help");
        play.Driver.Tap("btnClose");
        play.Driver.Pass(0.5);
        Assert.False(SThemeCollectHelpWindow.Inst.Visibility);
        Assert.True(SClientCfg.Inst.IsGuided(EGuideType.ThemeShow));
        play.Save("album");

        SThemeCollectInfoWindow.Open(Album.Themes[0].Childs[4]).Forget();
        play.WaitFor("btnLeft");
        play.Driver.Pass(0.5);
        play.Save("album_set5");
        play.Driver.Tap("btnRight");
        play.Driver.Tap("btnRight");
        play.Driver.Pass(1);
        play.Save("album_set1");
        play.Driver.Tap(new System.Numerics.Vector2(220, 600));
        play.Driver.Pass(1);
        play.Save("album_card");
        play.Driver.Tap("btnCardClose");
        play.Driver.Tap(new System.Numerics.Vector2(826, 1768));
        play.Driver.Pass(0.7);
        play.Save("album_received");
        play.Driver.Pass(3);
        play.Driver.Tap("btnClose");
        play.WaitFor("btnInfo");
        play.Driver.Pass(0.5);
        play.Save("album_hint");
        play.Driver.Tap("btnInfo");
        play.WaitFor("btnAll");
        play.Driver.Pass(0.5);
        play.Save("album_shop");
        play.Driver.Tap("btnAll");
        play.Driver.Pass(0.5);
        play.Save("album_shop_swapped");
        play.Driver.Tap(new System.Numerics.Vector2(492, 1950));
        play.Driver.Pass(0.5);
        play.Save("album_shop_box");
        // The first press closes the bubble. Two quick presses buy one box.
        var tickets = SPlayer.Inst.Tickets;
        play.Driver.Tap(new System.Numerics.Vector2(300, 700));
        play.Driver.Tap(new System.Numerics.Vector2(816, 1272));
        play.Driver.Tap(new System.Numerics.Vector2(816, 1272));
        play.WaitFor("btnCollect");
        Assert.Equal(tickets - SThemeCollectConfig.Config.SortBoxs[0].Price, SPlayer.Inst.Tickets);
        play.Save("album_shop_bought");
    }, lv: 30);

    private static void Collect()
    {
        var n = 0;
        foreach (var card in Album.Cards.Values)
            if (n++ < 9 || n % 3 != 0) Album.AddCard(new SRewardThemeCard(card.Uid, 1 + n % 5 / 2));
    }
}
