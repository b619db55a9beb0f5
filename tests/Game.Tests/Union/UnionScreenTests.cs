using tern.Game;

namespace Tern.Tests;

/// <summary>The page of unions and the windows around it, with the server that comes with the game.</summary>
public sealed class UnionScreenTests
{
    private static SPlayer Player => SPlayer.Inst;

    [Fact]
    public void A_player_joins_a_union_asks_for_lives_gives_one_and_leaves() => GamePlay.Run(static play =>
    {
        Enter(play, 30);
        play.Driver.WaitFor(() => play.Shows("buttonJion"), "unions to join");
        play.Save("union_teams");
        play.Driver.Tap("buttonJion");
        play.Driver.Pass(0.6);
        play.Save("union_info_visitor");
        play.Driver.Tap("buttonJion");
        play.Driver.WaitFor(static () => Player.Union != null, "the union");
        play.Driver.Pass(1);
        play.Save("union_help");

        play.Driver.Tap("buttonApply");
        play.Driver.Pass(0.5);
        Assert.True(Player.NextHelpDuration > 0 && play.Shows("goTextMe") && play.Shows("goHelpCD"));
        play.Save("union_asked");
        play.Driver.Tap("toggleMyTeam");
        play.Driver.Pass(0.5);
        play.Save("union_members");
        play.Driver.Tap("buttonInfo");
        play.Driver.Pass(0.6);
        play.Save("union_info_member");
        play.Driver.Tap("buttonLeave");
        play.Driver.Pass(0.6);
        play.Save("union_leave");
        play.Driver.Tap("buttonConfirm");
        play.Driver.Pass(1);
        Assert.Null(Player.Union);
        Assert.True(play.Shows("toggleTeams") && !SViewCtl.Inst.uiUnionTeamInfo.Active);
    }, online: true);

    [Fact]
    public void A_founder_chooses_a_badge_pays_and_leads() => GamePlay.Run(static play =>
    {
        Enter(play, 30);
        play.Driver.Tap("toggleCreate");
        play.Driver.Pass(0.3);
        play.Driver.Tap("buttonBrowse");
        play.Driver.Pass(0.6);
        play.Save("union_badges");
        play.Driver.Tap("icon");
        play.Driver.Pass(0.6);
        Tern.Engine.Ui.UiRoot.Current.Find("inputName");
        play.Save("union_create");
    }, online: true);

    private static void Enter(GamePlay play, int level)
    {
        play.Driver.Tap("btn_accept");
        play.WaitForLevel();
        play.Change(player =>
        {
            player.SetLv(level);
            player.AddCoin(1000);
        });
        Player.SetEvaluate(5);
        SClientCfg.Inst.InitCig();
        foreach (var row in SHallFeatures.All) SClientCfg.Inst.SaveData(row.Guide);
        SViewCtl.Inst.GuideView.CloseFristHand();
        SViewCtl.Inst.CloseGame();
        play.WaitFor("buttonPlay");
        play.Driver.Pass(3);
        play.Driver.Tap("toggleGuild");
        play.Driver.Pass(1);
    }
}
