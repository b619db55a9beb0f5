using Quill.Common;
using tern.Game;
using Tern.Pbs;

namespace Tern.Tests;

/// <summary>The bars and windows around a running level, in the real game.</summary>
public sealed class LevelScreensTests
{
    [Fact]
    public void A_paused_level_waits_for_the_player() => Play(static play =>
    {
        play.Save("level-bars");
        var left = SGame.Inst.TimeLeft;
        play.Driver.Tap("buttonPause");
        play.Driver.Pass(3);
        play.Save("level-pause");
        Assert.Equal(EPlayStatus.Pause, SGame.Inst.Status);
        Assert.Equal(left, SGame.Inst.TimeLeft);
        play.Driver.Tap("buttonOK");
        Assert.True(SGame.Inst.IsGameing);
        Assert.False(play.Shows("buttonOK"));
    });

    [Fact]
    public void Without_the_clips_of_its_screens_a_level_is_begun_won_and_left()
    {
        string[] gone = ["window", "start", "loading", "ready", "top_bar", "bottom_bar", "card", "match", "win", "win_cell"];
        var folder = Directory.CreateTempSubdirectory("tern-packaged-").FullName;
        var motion = Directory.CreateDirectory(Path.Combine(folder, "motion")).FullName;
        foreach (var path in Directory.EnumerateFileSystemEntries(PackedContent.Folder).Where(static path => Path.GetFileName(path) != "motion"))
            File.CreateSymbolicLink(Path.Combine(folder, Path.GetFileName(path)), path);
        foreach (var path in Directory.EnumerateFiles(Path.Combine(PackedContent.Folder, "motion")))
            if (!gone.Contains(Path.GetFileNameWithoutExtension(path))) File.CreateSymbolicLink(Path.Combine(motion, Path.GetFileName(path)), path);
        try
        {
            GamePlay.Run(static play =>
            {
                SPlayer.Inst.AddWinStreak(2);
                play.EnterLevel();
                play.Save("clipless-level");
                play.Driver.Run(SGame.Inst.ToWin);
                play.Save("clipless-win");
                play.Driver.Tap("buttonHome");
                play.WaitFor("buttonPlay");
            }, lv: 21, packaged: folder);
        }
        finally
        {
            Directory.Delete(folder, true);
        }
    }

    [Fact]
    public void An_item_is_bought_while_the_level_waits_and_then_used_once() => Play(static play =>
    {
        var player = SPlayer.Inst;
        player.AddCoin(5000);
        var (coins, offer) = (player.Coins, SGameConfig.Inst.FindItem(EItemId.GameTimeLock)!);
        // Who thinks it over finds the level waiting the second time, too.
        play.Driver.Tap("buttonItemFrost");
        play.Driver.Pass(1);
        play.Driver.Tap("buttonClose");
        play.Driver.Pass(1);
        Assert.True(SGame.Inst.IsGameing);
        play.Driver.Tap("buttonItemFrost");
        play.WaitFor("buttonBuy");
        play.Driver.Pass(1);
        play.Save("level-offer");
        Assert.Equal(EPlayStatus.Pause, SGame.Inst.Status);
        play.Driver.Tap("buttonBuy");
        play.Driver.Pass(0.1);
        Assert.True(SGame.Inst.IsGameing);
        Assert.Equal((coins - offer.price, offer.batch), (player.Coins, player.ItemCounts[EItemId.GameTimeLock]));
        play.Driver.Tap("buttonItemFrost");
        play.Driver.Pass(1);
        play.Save("level-frozen");
        Assert.True(SGame.Inst.IsTimeLock);
        Assert.Equal(offer.batch - 1, player.ItemCounts[EItemId.GameTimeLock]);
    });

    [Fact]
    public void Who_has_too_few_coins_keeps_them_and_the_offer() => Play(static play =>
    {
        SPlayer.Inst.ConsumeCoin(SPlayer.Inst.Coins);
        play.Driver.Tap("buttonItemFrost");
        play.Driver.Tap("buttonBuy");
        play.Driver.Pass(0.1);
        Assert.Equal((0, 0), (SPlayer.Inst.Coins, SPlayer.Inst.ItemCounts[EItemId.GameTimeLock]));
        Assert.True(play.Shows("buttonBuy"));
    });

    [Fact]
    public void Who_asks_to_leave_a_level_may_still_stay_and_loses_one_life_otherwise() => Play(static play =>
    {
        var (flow, life) = (SViewCtl.Inst, SPlayer.Inst.Life);
        play.Driver.Tap("buttonPause");
        play.Driver.Pass(1);
        Ask();
        play.Save("level-exit");
        play.Driver.Tap("buttonClose");
        play.Driver.Pass(1);
        Assert.Equal((true, false, EPlayStatus.Pause), (flow.uiGamePause.Active, flow.uiGameExitConfirm.Active, SGame.Inst.Status));
        Ask();
        play.Driver.Tap("buttonQuit");
        play.WaitFor("buttonBegin");
        Assert.Equal((life - 1, false), (SPlayer.Inst.Life, flow.uiGameExitConfirm.Active));

        void Ask()
        {
            flow.uiGamePause.Hide();
            flow.uiGameExitConfirm.Show();
            play.Driver.Pass(1);
        }
    });

    [Fact]
    public void The_item_window_sells_batch_after_batch_until_the_coins_are_gone() => Play(static play =>
    {
        var player = SPlayer.Inst;
        var offer = SGameConfig.Inst.FindItem(EItemId.GameTimeLock)!;
        player.ConsumeCoin(player.Coins);
        player.AddCoin(2 * offer.price);
        var heard = 0;
        // The second one finds the level waiting already, and still lets it go on.
        for (var i = 0; i < 2; i++) _ = SItemBuyWindow.Open(EItemId.GameTimeLock, _ => heard++);
        play.Driver.Pass(1);
        play.Save("level-item-window");
        Assert.Equal(EPlayStatus.Pause, SGame.Inst.Status);
        for (var i = 0; i < 3; i++)
        {
            play.Driver.Tap("btn_buy");
            play.Driver.Pass(0.5);
        }
        Assert.Equal((0, 2 * offer.batch, 2), (player.Coins, player.ItemCounts[EItemId.GameTimeLock], heard));
        Assert.True(SViewCtl.Inst.uiShopShow.Active);
        play.Save("level-item-window-shop");
        SViewCtl.Inst.uiShopShow.Hide();
        play.Driver.Pass(1);
        play.Driver.Tap("btn_close");
        play.Driver.Pass(1);
        Assert.Equal((false, true), (play.Shows("btn_buy"), SGame.Inst.IsGameing));
    });

    [Theory]
    [InlineData(false, 30)]
    [InlineData(true, 44)]
    public void The_short_start_lets_only_testers_choose_the_level(bool tester, int lv) => GamePlay.Run(play =>
    {
        play.WaitFor("buttonPlay");
        play.Driver.WaitFor(static () => SMainCtl.Inst.Prepared, "the hall");
        STester.Inst.IsTester = STester.Inst.EnableTester = tester;
        SPlayer.Inst.AddItem(EItemId.InitTimeAdd, 1);
        var root = SViewCtl.Inst.uiGameStart;
        root.Show();
        play.Driver.Pass(1);
        play.Driver.Tap("toggleItemTime");
        ((SUILevelStart)root.View<SGameStartView>().Node).m_inputLv.Text = "44";
        play.Driver.Pass(0.5);
        play.Save($"level-start-{tester}");
        play.Driver.Tap("buttonBegin");
        play.WaitForLevel();
        Assert.Equal((lv, false), (SGame.Inst.PlayLevel!.ShowId, root.Active));
        Assert.Equal([EItemId.InitTimeAdd], SGame.Inst.PlayLevel.InitItems.Keys);
    }, lv: 30);

    [Fact]
    public void The_short_start_explains_a_new_booster_once_and_takes_it_along() => GamePlay.Run(static play =>
    {
        play.EnterHall();
        var root = SViewCtl.Inst.uiGameStart;
        root.Show();
        play.WaitFor("buttonBack");
        play.Driver.Tap("buttonBack");
        play.Driver.Pass(0.5);
        Assert.Equal(EGuideType.StartButton, SViewCtl.Inst.GuideView.GetEGuideType());
        play.Driver.Tap("buttonBegin");
        play.WaitForLevel();
        Assert.Equal([EItemId.InitCardChange], SGame.Inst.PlayLevel!.InitItems.Keys);
        Assert.False(SViewCtl.Inst.GuideView.GetIsGuiding());
        SViewCtl.Inst.CloseGame();
        root.Show();
        play.Driver.Pass(2);
        Assert.False(SViewCtl.Inst.GuideView.GetIsGuiding());
    }, lv: 11);

    private static void Play(Action<GamePlay> test) => GamePlay.Run(play =>
    {
        play.EnterLevel();
        play.Driver.Pass(2);
        SPlayer.Inst.ConsumeItem(EItemId.GameTimeLock, SPlayer.Inst.ItemCounts[EItemId.GameTimeLock]);
        test(play);
        Assert.Empty(play.Test.Log.Errors);
    }, lv: 12);
}
