using tern.Game;
using Tern.Pbs;
using Tern.Tests;

namespace Tern.GameServer.Tests;

/// <summary>Game and world keep the same player. Whatever one of them has lost, the next start finds it all.</summary>
public sealed class WhomTheWorldBelievesTests
{
    public static TheoryData<string, string, string> Losses => new()
    {
        // What is of an older state, what is gone, and what has one wrong letter.
        { "", "", "" },
        { "", "", "game/preferences.key" },
        { "", "game/preferences.*", "" },
        { "", "game/preferences.* game/s1/harbor.*", "" },
        { "", "game/servers.json*", "" },
        { "", "game/s1/save.*", "" },
        { "", "game/s1/save.* game/s1/game.db*", "" },
        { "", "game/preferences.* game/s1/*", "" },
        { "", "world/*", "" },
        { "", "world/* game/s1/harbor.*", "" },
        { "game", "", "" },
        { "world", "", "" },
        { "world", "game/preferences.*", "" },
        { "game/s1", "game/preferences.*", "" },
    };

    [Theory]
    [MemberData(nameof(Losses))]
    public void What_one_side_has_lost_the_other_brings_back(string older, string gone, string damaged)
    {
        string early, late;
        PbPlayer held;
        using (var game = new OnlineGame(static player => (player.WinLv, player.Lv, player.Coins) = (97, 98, 5000)))
        {
            Buy(1);
            // Twice, so that the world has given out other keys since.
            game.Start();
            early = game.Copy();
            Buy(2);
            game.Send();
            game.Start();
            Buy(1);
            game.Send();
            held = OnlineGame.State().Player;
            late = game.Copy();
        }
        if (older.Length > 0)
        {
            Directory.Delete(Path.Combine(late, older), true);
            Directory.Move(Path.Combine(early, older), Path.Combine(late, older));
        }
        Directory.Delete(early, true);
        foreach (var pattern in gone.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            foreach (var file in Directory.GetFiles(Path.Combine(late, Path.GetDirectoryName(pattern)!), Path.GetFileName(pattern))) File.Delete(file);
        if (damaged.Length > 0)
        {
            var bytes = File.ReadAllBytes(Path.Combine(late, damaged));
            bytes[3] = (byte)(bytes[3] == 'x' ? 'y' : 'x');
            File.WriteAllBytes(Path.Combine(late, damaged), bytes);
        }

        using var next = new OnlineGame(copy: late);
        Assert.True(next.Login.Finished);
        AssertHeld();
        Buy(1);
        held = OnlineGame.State().Player;
        next.Send();
        next.Start();
        AssertHeld();
        next.AssertSame();

        void AssertHeld()
        {
            var player = OnlineGame.State().Player;
            Assert.Equal((held.AccountId, held.WinLv, held.Coins, held.Items), (player.AccountId, player.WinLv, player.Coins, player.Items));
        }
    }

    [Fact]
    public void What_comes_while_a_level_opens_is_there_at_the_next_start()
    {
        using var game = new OnlineGame(static player => player.Coins = 5000);
        var level = SPlayer.Inst.GetNextLevel();
        game.Test.Run(level.Init);
        // The level has taken its picture of the player.
        Buy(1);
        var held = OnlineGame.State().Player;
        SCommandService.Inst.CmdLevelStart(level.LevelCode, [], false);
        game.Send();
        game.Start();
        Assert.Equal((held.Coins, held.Items), (SPlayer.Inst.Coins, OnlineGame.State().Player.Items));
    }

    [Theory]
    [InlineData("")]
    [InlineData("no database")]
    public void What_only_the_world_knows_comes_back_from_its_copy(string wrong)
    {
        string late;
        using (var game = new OnlineGame(static player => (player.WinLv, player.Lv, player.Coins) = (59, 60, 1000)))
        {
            SPassEvent.Inst.Check();
            game.Test.Run(static () => Task.WhenAll(SCommandService.Inst.CmdUnionCreate("Pals", 1, 1), SCommandService.Inst.Tick()));
            game.Send();
            game.RestartServer();
            Buy(1);
            game.Send();
            late = game.Copy();
        }
        File.WriteAllText(Path.Combine(late, "world", "world.db"), wrong);
        File.Delete(Path.Combine(late, "world", "world.db-wal"));
        using var next = new OnlineGame(ready: static game => game.Test.Clock.Shift(TimeSpan.FromHours(1)), copy: late);
        var item = SGameConfig.Inst.FindItem(104)!;
        Assert.Equal(("Pals", true, 1000 - SServerConfig.Inst.UnionCreateExpendCoins - item.price), (SPlayer.Inst.Union?.name, SPassEvent.Inst.Instance?.Uid.Length > 0, SPlayer.Inst.Coins));
        next.AssertSame();
    }

    [Fact]
    public void A_fault_of_the_world_costs_the_player_nothing()
    {
        using var game = new OnlineGame(static player => player.Coins = 500);
        // It has forgotten a win, and answers as if nothing were wrong.
        game.Line.Next(TestLine.Code(1), "itemBuy");
        Buy(1);
        game.Send();
        var held = OnlineGame.State().Player;
        game.Start();
        Assert.Equal((held.Coins, held.Items), (SPlayer.Inst.Coins, OnlineGame.State().Player.Items));
        game.AssertSame();
    }

    private static void Buy(int times)
    {
        var item = SGameConfig.Inst.FindItem(104)!;
        for (; times > 0; times--)
            Assert.True(SCommandService.Inst.CmdLevelItemBuy(null, 104, item.batch, item.price));
    }
}
