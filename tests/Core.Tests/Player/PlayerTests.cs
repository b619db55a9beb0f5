/*
 * Pins down the rules of the player's state: lives, coins, items, buffs, days, difficulty, login,
 * and what is kept or dropped on saving and changing accounts. Time is moved with the host's
 * clock, after which Tick or CheckLifeUp brings the player up to date. Load edits the saved
 * message and rereads it, for states that play would hardly reach. Restarting through the host
 * shows what really reached the disk.
 */
using Google.Protobuf.Reflection;
using Quill.Common;
using tern.Game;
using Tern.Pbs;
using Tern.Tests;

namespace Tern.Core.Tests;

public sealed class PlayerTests : IDisposable
{
    private readonly PlayerHost host = new();

    /// <summary>
    /// Fetched on each use, so after a restart, reread or reset it gives the new player, while a
    /// reference kept in a variable stays with the old one.
    /// </summary>
    private static SPlayer Player => SPlayer.Inst;

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_new_player_has_lives_and_the_first_items_and_no_file_until_the_first_save()
    {
        Assert.Equal((5, 0, 2, 0, "a1000"), (Player.Life, Player.Coins, Player.ItemCounts[101], Player.ItemCounts[104], Player.Avatar));
        // Item 104 reads as 0 in ItemCounts without having an entry in Items.
        Assert.Single(Player.Items);
        Assert.False(SStorage.Inst.FileExists("save.dat"));
        Player.Save();
        Assert.True(SStorage.Inst.FileExists("save.dat"));
        var written = File.GetLastWriteTimeUtc(SStorage.Inst.GetPath("save.dat"));
        Player.Save();
        // A save without changes leaves the file untouched, which the unchanged write time shows.
        Assert.Equal(written, File.GetLastWriteTimeUtc(SStorage.Inst.GetPath("save.dat")));
    }

    [Fact]
    public void Tells_of_a_change_once_and_never_spends_what_is_not_there()
    {
        var told = new List<string?>();
        Player.PropertyChanged += (_, change) => told.Add(change.PropertyName);

        Assert.True(Player.AddCoin(10));
        Assert.False(Player.ConsumeCoin(11));
        Assert.False(Player.ConsumeItem(EItemId.InitTimeAdd, 3));
        Assert.False(Player.ConsumeLife(6));
        // 10 + int.MaxValue would overflow; the sum stops at int.MaxValue and the call still
        // succeeds.
        Assert.True(Player.AddCoin(int.MaxValue));

        Assert.Equal((int.MaxValue, 2, 5), (Player.Coins, Player.ItemCounts[101], Player.Life));
        // Only the two additions are told. The three refused payments change nothing, and each
        // leaves one error in the log.
        Assert.Equal(["Coins", "Coins"], told);
        Assert.Equal(3, host.Game.Log.Errors.Count());
    }

    // Lives and seconds to the next one, then the same after a look, and the seconds until all are back.
    [Theory]
    [InlineData(3, -100, 4, 1700, 1700)]
    [InlineData(4, -2000, 5, 1800, 0)]
    [InlineData(3, 600, 3, 600, 2400)]
    [InlineData(0, -100_000, 5, 1800, 0)]
    [InlineData(6, -100, 6, -100, 0)]
    [InlineData(4, 90_000, 4, 1800, 1800)]
    public void Lives_come_back_with_time(int lives, int next, int livesThen, int nextThen, int untilFull)
    {
        Load(player => (player.Life, player.NextLifeAt) = (lives, STime.NowAt() + next));
        // With 3 lives and the next due 100 seconds ago, one comes back and 1800 - 100 = 1700
        // remain for the fifth. With 600 still to go, the full set takes 600 + 1800 = 2400. Lives
        // above the maximum are left alone, and a wait of 90,000 is cut to 1800.
        Player.CheckLifeUp();
        Assert.Equal((livesThen, nextThen, untilFull), (Player.Life, Player.NextLiftDuration, Player.LifeRecoverDuration));
    }

    [Theory]
    [InlineData(int.MinValue)]
    [InlineData(int.MaxValue)]
    public void Whoever_comes_from_a_wild_save_can_play_on(int wild)
    {
        Load(player =>
        {
            foreach (var field in PbPlayer.Descriptor.Fields.InDeclarationOrder())
                if (field is { FieldType: FieldType.Int32, IsRepeated: false, IsMap: false }) field.Accessor.SetValue(player, wild);
            // The remainder is taken before Abs, because Abs of int.MinValue throws. The results
            // are 2 for the smallest and 1 for the largest int.
            player.Lv = Math.Abs(wild % 9);
            // Three such scores add up to more than an int holds, which is what the read of
            // LevelRecentScore at the end tries out.
            player.LevelRecentScores.AddRange([wild, wild, wild]);
            // Widened to long before multiplying; the square is at most 2^62 and still fits.
            player.NextLifeAt = (long)wild * wild * Math.Sign(wild);
            player.Items["i101"] = wild;
        });
        // Longer than the 5 x 1800 = 9000 seconds that a full set of lives needs.
        host.Game.Clock.Shift(TimeSpan.FromSeconds(20_000));
        Player.Tick();
        Player.AddItem(101, 1);
        Player.AddCoin(1);
        Player.WinLevel(1);
        Assert.True(Player is { Life: >= 5, Coins: > 0, Lv: > 1, ShowLv: > 1, LifeRecoverDuration: 0 } && Player.ItemCounts[101] > 0);
        _ = Player.LevelRecentScore;
    }

    [Fact]
    public void A_lost_life_starts_the_clock_that_a_second_one_leaves_alone()
    {
        Player.GainLife(1);
        Player.ConsumeLife(1);
        // The sixth life was above the maximum, so losing it leaves 5 and starts no clock.
        Assert.Equal((5, 0), (Player.Life, Player.NextLifeAt));
        Player.ConsumeLife(1);
        host.Game.Clock.Shift(TimeSpan.FromSeconds(100));
        Player.ConsumeLife(1);
        // The second loss came 100 seconds into the wait and did not restart it, so 1700 remain.
        Assert.Equal((3, PlayerHost.Recover - 100), (Player.Life, Player.NextLiftDuration));

        Player.ActivateBuff(EBuffId.LifeMax8, 100_000);
        // From 3 to 8 lives takes at most 5 x 1800 = 9000 seconds, and the buff outlasts the
        // shift, so the raised maximum is reached.
        host.Game.Clock.Shift(TimeSpan.FromSeconds(20_000));
        Player.Tick();
        Assert.Equal(8, Player.Life);
    }

    [Fact]
    public void A_running_buff_grows_and_ends_after_its_last_second()
    {
        Player.ActivateBuff(EBuffId.SettleX2, 100);
        Player.ActivateBuff(EBuffId.SettleX2, 50);
        // Adding 0 seconds must not cut the buff short: 100 + 50 + 0 = 150.
        Player.ActivateBuff(EBuffId.SettleX2, 0);
        host.Game.Clock.Shift(TimeSpan.FromSeconds(150));
        Assert.True(Player.IsBuffActivate(EBuffId.SettleX2));
        host.Game.Clock.Shift(TimeSpan.FromSeconds(1));
        Assert.False(Player.IsBuffActivate(EBuffId.SettleX2));
        Assert.Equal(0, Player.LevelPlayer.Buffs[2008]);
        Player.ActivateBuff(EBuffId.SettleX2, 50);
        // A buff that has ended starts from now, with 50 seconds and nothing of its old end.
        Assert.Equal(50, Player.LevelPlayer.Buffs[2008]);
    }

    [Theory]
    [InlineData(1, 2, 2)]
    [InlineData(2, 2, 1)]
    public void A_new_day_starts_its_counters_over(int days, int active, int inARow)
    {
        Player.AddGameStartAd();
        Player.AddLevelDoubleSettleTimes();
        // Marks today as the first active day before the clock moves; on the same day it must not
        // clear the counters.
        Player.Tick();
        Assert.Equal((1, 1), (Player.DailyGameStartAdTimes, Player.DayDoubleSettleTimes));
        host.Game.Clock.Shift(TimeSpan.FromDays(days));
        Player.Tick();
        Assert.Equal((0, 0), (Player.DailyGameStartAdTimes, Player.DayDoubleSettleTimes));
        // Days count when the player is there: after two days the second visit still makes 2, but
        // the gap sets the row back to 1.
        Assert.Equal((active, inARow), (Player.ActiveDays, Player.CtActiveDays));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_login_that_knows_of_a_newer_day_ends_the_counts_of_the_old_one(bool whole)
    {
        Player.AddGameStartAd();
        Player.AddLevelDoubleSettleTimes();
        host.Game.Clock.Shift(TimeSpan.FromDays(1));
        // The player has been here today already, on another device.
        var data = new PbGameData { Player = new() { ActiveDayKey = STime.DayKey(), ActiveDays = 2 } };
        if (whole) Player.Setup(data, false);
        else Player.Connect(data);
        // The day from the server already equals today, so Tick sees no change of day; the
        // counters of yesterday must have ended with the login itself.
        Player.Tick();
        Assert.Equal((0, 0, 2), (Player.DailyGameStartAdTimes, Player.DayDoubleSettleTimes, Player.ActiveDays));
    }

    [Theory]
    [InlineData(28800, 0)]
    [InlineData(28801, 2)]
    public void A_long_absence_earns_easier_levels(int seconds, int levels)
    {
        // Measured from ActiveAt, so exactly the given seconds have passed: 28800 (eight hours)
        // earns nothing, one more second earns 2.
        host.Game.Clock.Shift(TimeSpan.FromSeconds(Player.ActiveAt + seconds - STime.NowAt()));
        Player.Tick();
        Assert.Equal(levels, Player.LevelLessDifficultTimes);
    }

    [Fact]
    public void Difficulty_steps_with_a_full_window_of_scores()
    {
        foreach (var score in (int[])[4, 9, 7])
        {
            // Asked with 0, 1 and 2 scores in the window; until it holds 3, no step is allowed in
            // either direction.
            Assert.False(Player.UpLevelDifficulty());
            Assert.False(Player.DownLevelDifficulty(false));
            Player.WinLevel(score);
        }
        Player.WinLevel(2);
        // The fourth score pushes out the oldest, the 4, and (9 + 7 + 2) / 3 = 6.
        Assert.Equal([9, 7, 2], Player.LevelRecentScores);
        Assert.Equal(6, Player.LevelRecentScore);

        Assert.True(Player.UpLevelDifficulty());
        // A step empties the window, so scores won at the old difficulty do not count for the next
        // one.
        Assert.Empty(Player.LevelRecentScores);
        Player.LossLevel();
        Assert.True(Player.DownLevelDifficulty(true));
        Player.LossLevel();
        Assert.False(Player.DownLevelDifficulty(true));
        Assert.Equal((0, 0, 2), (Player.LevelAutoDifficulty, Player.LevelDifficultyPlayTimes, Player.LevelPlayTimes));
    }

    [Fact]
    public void A_login_takes_the_servers_state_and_keeps_what_only_this_device_has()
    {
        SNetwork.Status = ENetworkStatus.ViaLocalAreaNetwork;
        Player.LevelLessDifficultTimes = 2;
        var data = new PbGameData
        {
            Player = new()
            {
                Uid = "u7",
                AccountId = 7,
                Lv = 2,
                WinLv = 4,
                Life = 6,
                Items = { ["i104"] = 9 },
                LevelLessDifficultTimes = 1,
                CmdIndex = 40,
                LevelRecentScores = { 5, 6 },
                Status = 1,
                DeleteAt = STime.ServerNowAt(),
            },
            Union = new() { UnionId = 3, Appeals = { ["a7"] = new() { CreateAt = STime.ServerNowAt() } } },
        };
        Player.Setup(data, false);

        // The shown level is WinLv + 1 = 5, and a sixth life is kept although the maximum is 5.
        Assert.Equal(("u7", 2, 5, 6, 40), (Player.Uid, Player.Lv, Player.ShowLv, Player.Life, Player.CmdIndex));
        // The server names only item 104, so the 2 of item 101 stay; of the easings the device's 2
        // stay against the server's 1.
        Assert.Equal((2, 9, 2), (Player.ItemCounts[101], Player.ItemCounts[104], Player.LevelLessDifficultTimes));
        Assert.Equal(("a1001", true, true, 3), (Player.Avatar, Player.GroupConfirmed, Player.Connected, Player.Union!.unionId));
        // The time of deletion has been reached, so the account counts as deleted and no longer as
        // deleting.
        Assert.Equal((false, true), (Player.IsDeleting, Player.IsDeleted));

        data.Player.Coins = 99;
        data.Player.Name = "Ann";
        Player.Connect(data);
        // Unlike Setup, Connect leaves the coins of the device alone and takes over the name.
        Assert.Equal((0, "Ann"), (Player.Coins, Player.Name));
        var saved = Player.PbData;
        // No Save is called before the restart, so the login must have reached the disk without
        // one.
        host.Start();
        Assert.Equal(saved, Player.PbData);
    }

    [Fact]
    public void Free_lives_arrive_in_any_order_and_a_claimed_one_never_again()
    {
        var lives = new PbSyncPlayer { FreeLifes = { ["l5"] = new() { Name = "Bo", At = 5 }, ["l3"] = new() { Name = "Cy", At = 3 } } };
        Player.Sync(lives);
        Assert.Equal((2, 5), (Player.FreeLife, Player.FreeLifeMaxIndex));
        Player.ClaimFreeLife("l5");
        Player.Save();
        host.Start();
        // The server sends both again. The claimed l5 is remembered across the restart, while l3
        // still counts although it lies below the highest index of 5.
        Player.Sync(lives);
        Assert.Equal("Cy", Assert.Single(Player.FreeLifes).Value.Name);
    }

    [Fact]
    public void Another_account_finds_nothing_of_the_one_before()
    {
        Player.AddCoin(10);
        Player.ExtendLevelPool.Get(1);
        SCommandService.Inst.CmdLevelUnlockBox(new(), "b");
        SLevelRecordMgr.Inst.Save(new SLevelRecord { Id = "1", Times = 3 });
        SRemoteSetting.Inst.SetBool("seen", true);
        SRemoteSetting.Inst.Save(false);
        SDefine.SettingPreferences.SetString("language", "it");
        SPlayLevel.EnableEvent(EEventId.OnlineStarRanking);
        var left = Player;

        SPlayer.Reset();
        // The old object is still in someone's hands; its late save must not bring the former
        // player's file back.
        left.Save();

        Assert.Equal((0, 0), (Player.Coins, Player.CmdIndex));
        Assert.Empty(SCommandService.Inst.GetCommands(9));
        Assert.Null(SLevelRecordMgr.Inst.Find(1));
        Assert.False(SRemoteSetting.Inst.GetBool("seen", false));
        Assert.Null(SDefine.SettingPreferences.GetString("language"));
        Assert.Empty(SPlayLevel.GetEventIds());
        Assert.False(SStorage.Inst.FileExists("save.dat"));
        // The pool of extra levels is the one thing here that outlasts the change of account.
        Assert.True(SStorage.Inst.FileExists("levelPool.dat"));
    }

    [Fact]
    public void Extra_levels_come_by_difficulty_and_each_once_before_any_again()
    {
        var pool = Player.ExtendLevelPool;
        Assert.Null(pool.Get(19));
        Assert.Null(pool.Get(24));
        var first = pool.Get(1)!;
        // Until it is completed, the same level is handed out again, also when asked for with
        // another number of the same kind.
        Assert.Same(first, pool.Get(20));
        pool.Complete(1);
        Player.Save();
        host.Start();
        // Sorted, because either level may come first. The third one in the config has no layout
        // and does not turn up.
        Assert.Equal(["l1", "l2"], new[] { first.LevelNumber, Player.ExtendLevelPool.Get(2)!.LevelNumber }.Order());
    }

    [Fact]
    public void An_avatar_may_be_chosen_when_it_is_owned_and_earned()
    {
        Load(player => player.WinLv = 2);
        // IsAvatarLock answers true when the avatar may be chosen. Two levels won make the shown
        // level 3, which meets the condition, but the avatar is not owned yet.
        Assert.False(Player.IsAvatarLock(1005));
        Load(player => player.Avatars["a1005"] = 1);
        Assert.True(Player.IsAvatarLock(1005));
        // Brings the shown level down to 2, below the 3 that the avatar asks for.
        Player.SetLv(2);
        Assert.False(Player.IsAvatarLock(1005));
    }

    [Fact]
    public void Sounds_stay_as_the_player_left_them()
    {
        (SSoundSetting.Inst.BgmVolume, SSoundSetting.Inst.SoundMute) = (30, true);
        // The sound settings have no save call of their own here; they must travel with the
        // player's.
        Player.Save();
        host.Start();
        Assert.Equal((5, 30, true), (Player.Life, SSoundSetting.Inst.BgmVolume, SSoundSetting.Inst.SoundMute));
    }

    /// <summary>
    /// Starts from the current player, so a second call keeps what the first one changed. Writing
    /// the file and rereading it sends the change through the same checks as a real save.
    /// </summary>
    private void Load(Action<PbPlayer> change)
    {
        var player = Player.PbData;
        change(player);
        ContentHost.Store("save.dat", new PbSave { Player = player });
        PlayerHost.Reread();
    }
}
