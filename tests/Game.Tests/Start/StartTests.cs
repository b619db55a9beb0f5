using Quill.Common;
using tern.Game;
using Tern.Engine.Ui;

namespace Tern.Tests;

public sealed class StartTests
{
    [Fact]
    public void A_newcomer_agrees_learns_the_first_move_and_wins() => GamePlay.Run(play =>
    {
        play.WaitFor("btn_accept");
        play.Driver.Pass(1);
        play.Save("consent");
        Assert.False(SGame.Exist());
        foreach (var (link, page) in new[] { ("btn_privacy", "privacy"), ("btn_agreement", "agreement") })
        {
            play.Driver.Tap(link);
            play.WaitFor("buttonClose");
            play.Driver.Pass(0.5);
            play.Save(page);
            Assert.Equal(page, SPolicyWindow.Inst.Page);
            play.Driver.Tap("buttonClose");
            play.Driver.Pass(0.5);
        }
        play.Driver.Tap("btn_accept");
        play.WaitFor("LoadingSlider");
        play.Driver.Pass(0.3);
        play.Save("loading");
        play.WaitForLevel();
        Assert.Equal(1, SGame.Inst.Lv);
        Assert.False(play.Shows("LoadingSlider"));
        play.Driver.Pass(1.5);
        play.Save("level");
        Assert.True(play.Shows("goFristHand"));

        // As the hand shows it; then the other row.
        play.Move("box3_2", 1, "box3_3", 2);
        Assert.False(play.Shows("textTip"));
        play.Move("box3_2", 0, "box3_1", 2);
        play.WaitFor("buttonClose");
        play.Driver.Tap("buttonClose");
        play.WaitForLevel();
        Assert.Equal(2, SPlayer.Inst.ShowLv);
        Assert.True(SPlayer.Inst.Coins > 0);
        Assert.Empty(play.Test.Log.Errors);
    });

    [Fact]
    public void Who_has_played_before_comes_into_the_hall_and_goes_on_from_there() => GamePlay.Run(play =>
    {
        play.WaitFor("buttonPlay");
        play.Driver.WaitFor(() => SMainCtl.Inst.Prepared, "the hall");
        play.Driver.Pass(0.5);
        play.Driver.Tap("buttonPlay");
        play.Driver.Tap("btn_start");
        play.Driver.Pass(0.7);
        play.Save("doors");
        play.WaitForLevel();
        Assert.Equal(7, SGame.Inst.Lv);
        play.Driver.Pass(1);
        play.Save("level7");
        Assert.False(play.Shows("buttonPlay"));
        Assert.Empty(play.Test.Log.Errors);
    }, lv: 7);

    [Theory]
    [InlineData("game.dat")]
    [InlineData("levels")]
    public void What_fails_on_the_way_is_told_and_can_be_tried_again(string missing)
    {
        RunWithout(missing, (play, bring) =>
        {
            play.Driver.WaitFor(() => play.Shows("btn_accept") || play.Shows("btn_retry"), "a panel");
            if (play.Shows("btn_accept")) play.Driver.Tap("btn_accept");
            play.WaitFor("btn_retry");
            play.Driver.Pass(0.5);
            play.Save("failed " + missing);
            Assert.False(play.Shows("LoadingSlider"));
            bring();
            play.Driver.Tap("btn_retry");
            play.Driver.WaitFor(() => play.Shows("btn_accept") || play.Shows("LoadingSlider"), "the road to go on");
            if (play.Shows("btn_accept")) play.Driver.Tap("btn_accept");
            play.WaitForLevel();
            Assert.Equal(1, SGame.Inst.Lv);
        });
    }

    [Fact]
    public void Without_levels_a_press_on_play_is_answered() => RunWithout("levels", (play, _) =>
    {
        play.WaitFor("buttonPlay");
        play.Driver.WaitFor(static () => SMainCtl.Inst.Prepared, "the hall");
        play.Driver.Tap("buttonPlay");
        WaitForWord(play, "launcher.broken");
        Assert.NotNull(play.Find("buttonPlay"));
    }, lv: 5);

    [Fact]
    public void Without_layouts_the_game_ends_with_a_message_instead_of_a_window_that_stands_still() => RunWithout("Vellum", (play, _) =>
    {
        play.Driver.WaitFor(static () => SApplication.Current.IsQuitting, "the end");
        Assert.Contains("install the game again", SApplication.Current.Failure);
    });

    [Fact]
    public void A_restart_begins_once_and_leaves_nothing_of_the_run_before() => GamePlay.Run(play =>
    {
        play.Driver.Tap("btn_accept");
        play.WaitForLevel();
        var (launcher, game, flow) = (SLauncherCtl.Inst!, SGame.Inst, SViewCtl.Inst);
        var window = new SGameLoadingWindow();
        play.Driver.Run(async () => await window.Show(false));
        play.Driver.Run(() => Task.WhenAll(launcher.RestartGame(), launcher.RestartGame()));
        Assert.NotSame(launcher, SLauncherCtl.Inst);
        Assert.False(SLauncherCtl.GameOver);
        Assert.True(game.Closed);
        Assert.True(flow.IsDestroyed);
        Assert.False(window.Visibility);
        play.WaitForLevel();
        play.Driver.Pass(1);
        play.Save("again");
        Assert.NotSame(game, SGame.Inst);
        SLauncherCtl.Inst!.QuitGame();
        Assert.True(SApplication.Current.IsQuitting);
        Assert.Empty(play.Test.Log.Errors);
    });

    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    [InlineData(8)]
    [InlineData(12)]
    [InlineData(20)]
    [InlineData(40)]
    [InlineData(2, true)]
    public void A_start_that_a_restart_overtakes_ends_quietly(int frames, bool isFirst = false) => GamePlay.Run(play =>
    {
        if (!isFirst)
        {
            play.WaitFor("buttonPlay");
            play.Driver.Run(static () => SLauncherCtl.Inst!.RestartGame());
        }
        for (var again = 0; again < 2; again++)
        {
            play.Test.Frames(frames);
            play.Driver.Run(static () => SLauncherCtl.Inst!.RestartGame());
        }
        play.Driver.WaitFor(() => play.Find("buttonPlay") != null && SMainCtl.Inst.Prepared, "the hall");
        Assert.Empty(play.Test.Log.Errors);
    }, lv: 7);

    [Fact]
    public void A_restart_while_the_doors_close_leaves_no_level_to_come() => GamePlay.Run(static play =>
    {
        play.WaitFor("buttonPlay");
        play.Driver.WaitFor(static () => SMainCtl.Inst.Prepared, "the hall");
        play.Driver.Tap("buttonPlay");
        play.Driver.Tap("btn_start");
        play.Driver.Pass(0.2);
        play.Driver.Run(static () => SLauncherCtl.Inst!.RestartGame());
        play.WaitFor("buttonPlay");
        play.Driver.Pass(3);
        Assert.False(SGame.Exist());
        Assert.Empty(play.Test.Log.Errors);
    }, lv: 7);

    [Fact]
    public void Where_nothing_can_be_written_the_game_is_played_and_says_so()
    {
        var file = Path.GetTempFileName();
        GamePlay.Run(play =>
        {
            play.Driver.Tap("btn_accept");
            play.WaitForLevel();
            SPlayer.Inst.AddCoin(5);
            SPlayer.Inst.Save();
            WaitForWord(play, "tip.notsaved");
        }, data: Path.Combine(file, "Tern"));
        File.Delete(file);
    }

    [Fact]
    public void A_disk_that_was_full_is_told_of_once_and_when_it_is_well_again() => GamePlay.Run(static play =>
    {
        play.Driver.Tap("btn_accept");
        play.WaitForLevel();
        SQLitePCL.raw.sqlite3_commit_hook(SServer.Inst.DBGame.Handle, static _ => 1, null);
        SPlayer.Inst.AddCoin(5);
        SCommandService.Inst.SavePlayer();
        WaitForWord(play, "tip.notsaved");
        play.Driver.WaitFor(static () => !IsSaid("tip.notsaved"), "the end of the tip");
        for (var i = 0; i < 10; i++)
        {
            play.Driver.Pass(1);
            Assert.False(IsSaid("tip.notsaved"));
        }
        SQLitePCL.raw.sqlite3_commit_hook(SServer.Inst.DBGame.Handle, null, null);
        WaitForWord(play, "tip.savedagain");
    });

    [Fact]
    public void A_player_whose_save_is_lost_is_told()
    {
        using var earlier = new TestHost();
        Directory.CreateDirectory(Path.Combine(earlier.Folder, "s1"));
        File.WriteAllText(Path.Combine(earlier.Folder, "s1", "save.dat"), "junk");
        GamePlay.Run(play =>
        {
            play.Driver.Tap("btn_accept");
            WaitForWord(play, "tip.savelost");
        }, data: earlier.Folder);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_level_waits_while_the_player_looks_away(bool minimised) => GamePlay.Run(play =>
    {
        play.Driver.Tap("btn_accept");
        play.WaitForLevel();
        var session = SPlayer.Inst.SessionAt;
        play.Driver.Pass(3);
        Look(false);
        Assert.Equal(EPlayStatus.Pause, SGame.Inst.Status);
        Look(true);
        Assert.True(SGame.Inst.IsGameing);
        Assert.Equal(minimised, SPlayer.Inst.SessionAt > session);

        void Look(bool here)
        {
            SApplication.Current.SetFocus(here);
            if (minimised) SApplication.Current.SetPaused(!here);
        }
    });

    private static void WaitForWord(GamePlay play, string key) => play.Driver.WaitFor(() => IsSaid(key), key);

    private static bool IsSaid(string key) => UiRoot.Current.Children.OfType<SUITip>().Any(tip => tip.Visible && tip.m_textTip.Text == SLocalization.Inst.GetText(key));

    /// <summary>Plays where some of the packaged files are missing, until the play brings them.</summary>
    private static void RunWithout(string missing, Action<GamePlay, Action> play, int lv = 0)
    {
        var folder = Directory.CreateTempSubdirectory("tern-packaged-").FullName;
        try
        {
            Link(name => !IsMissing(name));
            GamePlay.Run(game => play(game, () => Link(IsMissing)), lv, folder);
        }
        finally
        {
            Directory.Delete(folder, true);
        }

        bool IsMissing(string name) => name.StartsWith(missing, StringComparison.OrdinalIgnoreCase);

        void Link(Func<string, bool> which)
        {
            foreach (var path in Directory.EnumerateFileSystemEntries(PackedContent.Folder))
                if (which(Path.GetFileName(path))) File.CreateSymbolicLink(Path.Combine(folder, Path.GetFileName(path)), path);
        }
    }
}
