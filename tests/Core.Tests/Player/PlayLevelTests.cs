/*
 * Covers which level a player gets next, how hard it is, and what is told and recorded about
 * playing it. Most tests set the player's state, take a level from GetNextLevel or
 * SPlayLevel.Create and pass it to Open, which initialises and opens it. Expected values rest on
 * the config in PlayerHost, where the fourth level and some harder layouts have no file. SLevelLog
 * gathers one play, and SLevelRecordMgr adds plays up per level across restarts.
 */
using tern.Game;
using Tern.Pbs;
using Tern.Tests;

namespace Tern.Core.Tests;

public sealed class PlayLevelTests : IDisposable
{
    private readonly PlayerHost host = new();

    private static SPlayer Player => SPlayer.Inst;

    public void Dispose() => host.Dispose();

    // Each level of the road, then the cycle.
    [Theory]
    [InlineData(1, 1, EPlayLevelType.Design, "d1", true)]
    [InlineData(2, 1, EPlayLevelType.Design, "d2v", false)]
    [InlineData(3, 1, EPlayLevelType.Design, "d3n", false)]
    [InlineData(4, 1, EPlayLevelType.Loop, "l1", false)]
    [InlineData(5, 4, EPlayLevelType.Loop, "l2", false)]
    public void The_next_level_is_the_groups_then_the_cycle(int lv, int loop, EPlayLevelType type, string layout, bool tutorial)
    {
        Player.SetLv(lv);
        // The cycle holds l1 and l2, so position 1 gives l1 and position 4 gives l2 (l1, l2, l1,
        // l2).
        Player.SetLoopLv(loop);
        // The group is not in the config, and the level still comes from g0.
        Player.ConfirmGroup("unknown");
        var level = Open(Player.GetNextLevel());
        Assert.Equal((type, layout, tutorial, "g0"), (level.Type, level.LevelNumber, level.Tutorial, level.Group));
        Assert.Equal(layout, level.LevelConfig!.version.V);
    }

    [Fact]
    public void Without_a_cycle_the_last_level_comes_again()
    {
        SGameConfig.Inst.LoopLevelPackage.levels.Clear();
        // Level 9 lies past the road and the cycle is empty. The answer is lv3 rather than lv4,
        // because no layout of lv4 exists.
        Player.SetLv(9);
        Assert.Equal("lv3", Player.GetNextLevel().Uid);
    }

    [Theory]
    [InlineData(0, "d2v")]
    [InlineData(2, "d2v")]
    [InlineData(3, "d2h")]
    [InlineData(6, "d2n")]
    [InlineData(30, "d2n")]
    public void Losses_make_a_level_easier(int losses, string layout)
    {
        Player.SetLv(2);
        // Three losses bring one step down: d2v holds up to 2, d2h comes at 3, d2n at 6. It is the
        // easiest, so 30 losses give it too.
        for (var i = 0; i < losses; i++)
            Player.LossLevel();
        Assert.Equal(layout, Open(Player.GetNextLevel()).LevelNumber);
    }

    [Fact]
    public void Only_levels_past_the_tenth_are_eased_and_each_uses_one_up()
    {
        var config = new SGroupLevelConfig("g0");
        config.Setup(new PbGroupLevelConfig { Id = 11, Diffcs = { "d1", "d1", "d1" } });
        Player.LevelLessDifficultTimes = 1;
        // Opened while one easing is still available: level 1 must neither be eased nor use it up,
        // or the next assertion would fail.
        Assert.False(Open(Player.GetNextLevel()).LessDifficult);
        var level = SPlayLevel.Create(config);
        Assert.True(Open(level).LessDifficult);
        Assert.False(Open(level).LessDifficult);
    }

    [Theory]
    [InlineData(9, 0, "")]
    [InlineData(10, 1, "hard")]
    [InlineData(11, 0, "normal")]
    [InlineData(15, 1, "hard")]
    public void Card_packs_follow_the_shown_difficulty(int shown, int difficulty, string pack)
    {
        SServerConfig.Inst.Setup(new PbServerConfig
        {
            EnableThemeCollectSystem = true,
            HardLevelThemeCardPacakge = "hard",
            HardLevelThemeCardPacakgeLv = 10,
            NormalLevelThemeCardPacakge = "normal",
            NormalLevelThemeCardPacakgeLv = 11,
        });
        Player.SetLv(shown);
        var level = Player.GetNextLevel();
        // Difficulty 1 earns the hard pack from level 10, difficulty 0 the normal one from level
        // 11. Level 9 is below both limits and gets none.
        Assert.Equal((difficulty, pack), (level.ShowDifficulty, level.EnableLevelThemeCollectPackage ? level.LevelThemeCollectPackage : ""));
    }

    [Fact]
    public void The_code_of_a_level_tells_who_plays_it_and_how()
    {
        Player.ActivateBuff(EBuffId.SettleX2, 60);
        Player.ActivateBuff(EBuffId.AdSettleX2, 60);
        Player.ActivateBuff(EBuffId.InitTimeAddLimitless, 60);
        Player.AddCoin(7);
        SPlayLevel.EnableEvent(EEventId.OnlineStarRanking);
        // Enabling the same event again must not list it twice; the code below carries 3302 once.
        SPlayLevel.EnableEvent(EEventId.OnlineStarRanking);
        var level = Open(Player.GetNextLevel());
        var code = level.LevelCode;

        // The multiple of 4 is 2 x 2, as both doubling buffs run at the same time.
        Assert.Equal(("play", "g0", "lv1", "d1", 1, 4), (code.Guid, code.Group, code.Uid, code.Number, code.ShowLv, code.SettleMultiple));
        Assert.Equal([3302], code.EventIds);
        Assert.Equal((7, 5, 2, 60), (code.Player.Coins, code.Player.Life, code.Player.Items[101], code.Player.Buffs[2002]));
        Assert.Equal([3001, 3002, 3003, 3004, 3201, 3202, 3301, 3302, 3401], code.Player.Events.Keys.Order());
        Assert.Equal((true, false), (level.IsItemLimitless(EItemId.InitTimeAdd), level.IsItemLimitless(EItemId.InitCardChange)));
    }

    [Fact]
    public void The_log_scores_the_struggle_and_counts_its_cost()
    {
        Player.LossLevel();
        Player.LossLevel();
        // Makes the item free: it still counts for the score below but not for the cost.
        Player.ActivateBuff(EBuffId.InitCardChangeLimitless, 60);
        var log = new SLevelLog { GUID = "play" };
        log.OnOpen(Open(Player.GetNextLevel()), true);
        log.InitItems[EItemId.InitTimeAdd] = 2;
        log.InitItems[EItemId.InitCardChange] = 1;
        log.InitAdItems[EItemId.InitCardRemove] = 1;
        log.Items[EItemId.GameTimeLock] = 3;
        log.Items[EItemId.GameCardRemove] = 0;
        log.IsContinue = true;
        log.MoveStep = 12;
        log.OnComplete(EPlayStatus.Loss, true);

        var sent = log.PbData;
        // The 2, 1, 1 and 3 are the item counts set above, whether bought, limitless or from an
        // ad; one more point joins them, giving 8 x 5 = 40.
        Assert.Equal(5 * (2 + 1 + 1 + 3 + 1), sent.Score);
        // Price divided by batch: 30 for 3 makes 10 apiece, 20 for 1 makes 20. The limitless item
        // and the one from an ad add nothing, so the cost is 80.
        Assert.Equal(2 * 10 + 3 * 20, sent.Cost);
        Assert.Equal(("play", 12, 2, true, true), (sent.Guid, sent.MoveStep, sent.Result, sent.AdModel, sent.IsContinue));
        // A missing key would throw here, so the entry with a count of 0 is really sent.
        Assert.Equal(0, sent.Items[106]);
    }

    [Fact]
    public void Records_gather_every_play_of_a_level()
    {
        var records = SLevelRecordMgr.Inst;
        var level = Open(Player.GetNextLevel());
        var log = new SLevelLog { IsContinue = true };
        records.LogLevel(level, log, false);
        records.LogLevel(level, log, false);
        records.LogLevel(level, log, true);
        records.LogLevel(level, log, false);
        // The restart makes sure the sums are read back from storage and not from memory.
        host.Start();
        var record = SLevelRecordMgr.Inst.Find(1)!;
        Assert.Equal((4, 3, 15), (record.Times, record.LossTimes, record.Score));
        SLevelRecordMgr.Inst.Save(new SLevelRecord { Id = "5", Score = 4 });
        Player.SetLv(5);
        // (15 + 4) / 2 is 9.5, cut to 9.
        Assert.Equal(9, SLevelRecordMgr.Inst.AverageScore);
        // A level made from a bare layout gets no record, so null comes back.
        Assert.Null(SLevelRecordMgr.Inst.LogLevel(SPlayLevel.Create(level.LevelConfig!), log, true));
    }

    [Fact]
    public void A_bare_layout_is_played_without_server_or_files()
    {
        using var game = new TestHost();
        var layout = new SLevelConfig();
        layout.Setup(ContentHost.Level("a"));
        var level = SPlayLevel.Create(layout);
        // Init is left out on purpose: a bare layout already has its content, and even a thousand
        // plays must leave the folder empty.
        for (var i = 0; i < 1000; i++)
            game.Run(() => level.OnOpen($"play{i}"));
        Assert.Equal((99, "lvd0", "lvd99", "play999"), (level.Id, level.Uid, level.ShowUid, level.GUID));
        Assert.Empty(Directory.GetFileSystemEntries(game.Folder));
    }

    private SPlayLevel Open(SPlayLevel level)
    {
        // Init has to come first, since callers read LevelConfig from the opened level.
        host.Game.Run(level.Init);
        host.Game.Run(() => level.OnOpen("play"));
        return level;
    }
}
