using Quill.Common;
using tern.Game;
using Tern.Engine.Ui;

namespace Tern.Tests;

public sealed class RankingPageTests
{
    [Fact]
    public void Players_of_this_season_and_the_last_one_and_the_best_of_all_are_a_press_away() => GamePlay.Run(static play =>
    {
        Open(play);
        var ui = Ui();
        Assert.Equal(("players", 397), (ui.m_page.SelectedPage, ui.m_goGlobalPlayerList.ItemCount));
        Assert.Equal(("Tess", "400+"), (ui.m_goSelfGlobalItem.m_textName.Text, ui.m_goSelfGlobalItem.m_textRanking.Text));
        play.Save("players");
        ui.m_goGlobalPlayerList.ScrollToItem(40, 0);
        play.Driver.Pass(0.1);
        play.Save("players_scrolled");
        ui.m_goGlobalPlayerList.ScrollTo(0, 0);
        play.Driver.Frame();

        // A portrait leads to its owner's album.
        play.Driver.Tap(ui.m_podium.m_place1.m_avatar.ScreenCenter);
        play.Driver.Pass(1.5);
        Assert.True(SThemeCollectVisitInfoWindow.Inst.Visibility);
        play.Save("album");
        play.Driver.Tap("btnClose");
        play.Driver.Pass(1);

        play.Driver.Tap("buttonTip");
        play.Driver.Pass(0.5);
        Assert.True(play.Shows("textGlobalTime"));
        play.Save("tip");
        play.Driver.Tap("buttonGlobalLast");
        play.Driver.Pass(1);
        Assert.Equal(("last", false), (ui.m_season.SelectedPage, play.Shows("textGlobalTime")));
        play.Save("last");
        play.Driver.Tap("toggleFame");
        play.Driver.Pass(1);
        Assert.Equal(12, ui.m_goFamePlayerList.ItemCount);
        play.Save("fame");
        play.Driver.Tap("toggleTeams");
        play.Driver.Pass(1);
        play.Save("teams");
    }, lv: 30, online: true);

    [Fact]
    public void A_season_may_end_while_the_player_looks_at_it() => GamePlay.Run(static play =>
    {
        Open(play);
        var ranking = play.Test.Run(SPlayerStarRanking.Current);
        var season = ranking.Uid;
        play.Test.Clock.Shift(TimeSpan.FromSeconds(ranking.EndAt - STime.ServerNowAt() - 20));
        play.Driver.Tap("toggleTeams");
        play.Driver.Tap("togglePlayers");
        play.Driver.WaitFor(() => STime.ServerNowAt() > ranking.EndAt + 3, "the end");
        Assert.Equal(season, ranking.Uid);
        // What the game has just asked the server it doesn't ask again at once.
        play.Driver.WaitFor(() => ranking.Uid != season, "the new season", 90);
        Assert.True(play.Shows("textTime"));
    }, lv: 30, online: true);

    [Fact]
    public void Without_a_connection_the_page_says_so_and_stays_alive() => GamePlay.Run(static play =>
    {
        play.WaitFor("buttonPlay");
        SPlayer.Inst.SetEvaluate(5);
        foreach (var row in SHallFeatures.All) SClientCfg.Inst.SaveData(row.Guide);
        play.Driver.Pass(3);
        play.Driver.Tap("toggleRanking");
        play.Driver.Pass(1);
        foreach (var tab in new[] { "toggleFame", "toggleTeams", "togglePlayers" })
        {
            play.Driver.Tap(tab);
            play.Driver.Pass(0.5);
            Assert.Equal("offline", Ui().m_notice.SelectedPage);
        }
        play.Save("offline");
    }, lv: 30);

    private static SUIRanking Ui() => (SUIRanking)SViewCtl.Inst.RankingView.Node;

    private static void Open(GamePlay play)
    {
        play.WaitFor("buttonPlay");
        SPlayer.Inst.SetEvaluate(5);
        foreach (var row in SHallFeatures.All) SClientCfg.Inst.SaveData(row.Guide);
        play.Driver.WaitFor(static () => SPlayer.Inst.Connected, "the server");
        play.Driver.Pass(3);
        play.Driver.Tap("toggleRanking");
        play.Driver.WaitFor(static () => Ui().m_goGlobalPlayerList.ItemCount > 0, "the ranking");
        play.Driver.Pass(1);
        play.Save("rename");
        // Who has no name yet is asked for one, and stands there under it at once.
        ((UiTextInput)SRenameWindow.Inst.Frame.Find("inputName")!).Text = "Tess";
        play.Driver.Tap("buttonContinue");
        play.Driver.Pass(1);
    }
}
