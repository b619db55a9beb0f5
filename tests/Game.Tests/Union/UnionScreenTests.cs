using Tern.Engine.Ui;
using tern.Game;

namespace Tern.Tests;

/// <summary>The page of unions and the windows around it, with the server that comes with the game.</summary>
public sealed class UnionScreenTests
{
    private static SPlayer Player => SPlayer.Inst;

    [Fact]
    public void A_player_joins_a_union_asks_for_lives_and_leaves() => Play(static play =>
    {
        play.Driver.WaitFor(() => Row(0) != null, "unions to join");
        play.Save("union_teams");
        play.Driver.Tap(Row(0)!.Find("buttonJion")!.ScreenCenter);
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
        play.Test.Clock.Shift(TimeSpan.FromHours(2));
        play.Driver.Pass(40);
        play.Save("union_given");
        Assert.True(Player.FreeLife > 0);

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
        Assert.Empty(play.Test.Log.Errors);
    });

    [Fact]
    public void A_founder_chooses_a_badge_pays_and_leads() => Play(static play =>
    {
        play.Driver.Tap("toggleCreate");
        play.Driver.Pass(0.3);
        play.Driver.Tap("buttonCreate");
        play.Driver.Pass(0.3);
        play.Save("union_create_tip");
        play.Driver.Tap("buttonBrowse");
        play.Driver.Pass(0.6);
        play.Save("union_badges");
        play.Driver.Tap("buttonClose");
        play.Driver.Pass(0.6);
        Write("inputName", "Spoon & Jar");
        play.Save("union_create");
        play.Driver.Tap("buttonCreate");
        play.Driver.WaitFor(static () => Player.Union != null, "the union");
        Assert.Equal(300, Player.Coins);
        play.Driver.Pass(1);
        play.Save("union_founded");

        play.Driver.Tap("toggleMyTeam");
        play.Driver.Tap("buttonInfo");
        play.Driver.Pass(0.6);
        play.Save("union_info_leader");
        play.Driver.Tap("buttonSetting");
        play.Driver.Pass(0.6);
        play.Save("union_settings");
        play.Driver.Tap("buttonAdd");
        play.Driver.Tap("buttonBrowse");
        play.Driver.Pass(0.6);
        play.Driver.Tap(((UiList)UiRoot.Current.Find("goBadgesItemView")!).ItemAt(6)!.ScreenCenter);
        play.Driver.Pass(0.8);
        play.Save("union_settings_badge");
        play.Driver.Tap("buttonChange");
        play.Driver.Pass(1);
        Assert.Equal((100, 4007, 2), (Player.Coins, Player.Union!.badge, Player.Union.requireLv));
        play.Save("union_info_changed");
        Assert.Empty(play.Test.Log.Errors);
    });

    private static void Play(Action<GamePlay> play) => GamePlay.Run(game =>
    {
        game.WaitFor("buttonPlay");
        foreach (var row in SHallFeatures.All) SClientCfg.Inst.SaveData(row.Guide);
        game.Driver.WaitFor(static () => Player.Connected, "the server");
        game.Driver.Pass(3);
        game.Driver.Tap("toggleGuild");
        game.Driver.Pass(1);
        play(game);
    }, lv: 30, online: true, player: static player => (player.Coins, player.Evaluate) = (500, 5));

    private static void Write(string part, string text) => ((UiTextInput)UiRoot.Current.Find(part)!).Text = text;

    private static UiComponent? Row(int index) => (UiComponent?)((UiList)UiRoot.Current.Find("goTeamsItemView")!).ItemAt(index);
}
