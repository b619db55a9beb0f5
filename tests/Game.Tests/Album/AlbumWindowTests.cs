using Quill.Common;
using tern.Game;
using Tern.Engine.Ui;

namespace Tern.Tests;

public sealed class AlbumWindowTests
{
    private static SThemeCollectSystem Album => SThemeCollectSystem.Inst;

    [Fact]
    public void The_album_leads_from_the_hall_through_its_sets_to_the_ticket_shop_and_back() => GamePlay.Run(static play =>
    {
        play.WaitFor("buttonPlay");
        SClientCfg.Inst.GuideState[EGuideType.ThemeShow] = false;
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
        // The pages go round, two presses turn two of them, and all sets share the cells of two pages.
        var (pages, list) = (new HashSet<UiNode>(), ((SUIThemeCollectInfo)SThemeCollectInfoWindow.Inst.UI!).m_listTheme);
        foreach (var (way, turns) in new[] { ("btnLeft", 6), ("btnRight", 8) })
            for (var i = 0; i < turns; i++)
            {
                play.Driver.Tap(way);
                if (i % 2 == 1) play.Driver.Pass(0.5);
                pages.UnionWith(list.Children);
            }
        Assert.Equal(2, pages.Count);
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
        Assert.Equal(tickets - SGameConfig.Inst.ThemeCollectConfig.SortBoxs[0].Price, SPlayer.Inst.Tickets);
        play.Save("album_shop_bought");
    }, lv: 30);

    [Fact]
    public void The_album_is_ready_before_anybody_opens_it() => GamePlay.Run(static play =>
    {
        play.WaitFor("buttonPlay");
        play.Driver.WaitFor(static () => Tern.Engine.Assets.Current.HasPixels("album"), "the album's pictures");
    }, lv: 30);

    [Fact]
    public void Another_players_album_can_be_looked_at_but_not_claimed() => GamePlay.Run(static play =>
    {
        play.WaitFor("buttonPlay");
        play.Driver.Pass(3);
        Collect();
        var news = Album.NewsCount;
        SClientCfg.Inst.ShowOtherPlayerThemeCollect(Tern.GameServer.People.Neighbours.All.First(static person => person.Union != null).AccountId).Forget();
        play.WaitFor("goChild1");
        play.Driver.Pass(1);
        play.Save("album_visit");
        play.Driver.Tap("goChild2");
        play.WaitFor("btnRight");
        play.Driver.Pass(0.5);
        play.Save("album_visit_set");
        play.Driver.Tap("btnRight");
        play.Driver.Pass(0.5);
        play.Driver.Tap("btnClose");
        play.WaitFor("goChild1");
        play.Driver.Tap("btnClose");
        play.Driver.Pass(0.5);
        Assert.False(SThemeCollectVisitInfoWindow.Inst.Visibility);
        Assert.Equal(news, Album.NewsCount);

        // Nobody is there: the player is told, and nothing opens.
        SClientCfg.Inst.ShowOtherPlayerThemeCollect(1).Forget();
        play.Driver.Pass(1);
        play.Save("album_visit_nobody");
        Assert.False(SThemeCollectVisitInfoWindow.Inst.Visibility);
    }, lv: 30, online: true);

    private static void Collect()
    {
        var n = 0;
        foreach (var card in Album.Cards.Values)
            if (n++ < 9 || n % 3 != 0) Album.AddCard(new SRewardThemeCard(card.Uid, 1 + n % 5 / 2));
    }
}
