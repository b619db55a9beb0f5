using Quill.Common;
using SQLitePCL;
using tern.Game;
using Tern.Pbs;
using Tern.Tests;

namespace Tern.GameServer.Tests;

/// <summary>A disk that takes nothing for a while: what anybody was told to have is there after it.</summary>
public sealed class FullDiskTests
{
    private const int Wins = 5, Paid = 600;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_world_keeps_all_that_it_has_answered_once_there_is_room_again(bool isShared)
    {
        using var game = new OnlineGame(static player => player.WinLv = 20, shared: isShared);
        Win(game);
        Fill(game.Server.World.Database, true);
        Win(game);
        game.Pass(20);
        Assert.Equal((true, Wins), (HarborService.Inst.IsServerFull, SCommandService.Inst.CommandCount()));
        Fill(game.Server.World.Database, false);
        game.Send();
        Win(game);
        Assert.False(HarborService.Inst.IsServerFull);

        using var killed = new OnlineGame(copy: game.Copy(), shared: isShared);
        Assert.Equal(3 * Wins, killed.Server.World.Database.ExecuteScalar<int>("select count(*) from plays"));
        killed.AssertSame();
    }

    [Fact]
    public void Paid_goods_that_come_to_a_full_disk_come_once()
    {
        using var shop = new ShopGame();
        var (game, own) = (shop.Game, SServer.Inst.DBGame);
        game.Line.Next(ask =>
        {
            Fill(own, true);
            return Task.FromResult(ask());
        }, "/activate");
        Assert.True(shop.Run(() => ShopGame.Buy("noAdEvent")));
        game.Pass(10);
        Assert.Equal((Paid, true), (SPlayer.Inst.Coins, SPlayer.Inst.IsUnsaved));
        using (var killed = new ShopGame(game.Copy()))
        {
            killed.Pass(5);
            Assert.Equal(Paid, SPlayer.Inst.Coins);
        }
        using var scope = game.Test.Host.Loop.Enter();
        Fill(own, false);
        game.Pass(10);
        Assert.Equal((Paid, false, 0), (SPlayer.Inst.Coins, SPlayer.Inst.IsUnsaved, SCommandService.Inst.CommandCount()));
    }

    [Fact]
    public void What_a_refusal_gives_back_comes_once_to_a_full_disk()
    {
        using var game = new OnlineGame(static player => player.Coins = 1000);
        game.Line.Next(ask =>
        {
            Fill(SServer.Inst.DBGame, true);
            return TestLine.Code((int)ECode.NameExist)(ask);
        }, "union/create", 9);
        SCommandService.Inst.CmdUnionCreate("Ada", 0, 0).Forget();
        Assert.True(SPlayer.Inst.Coins < 1000);
        game.Pass(9);
        Assert.Equal(1000, SPlayer.Inst.Coins);
    }

    [Fact]
    public void A_newcomer_whose_session_the_disk_refuses_for_a_while_is_the_same_at_the_next_start()
    {
        using var game = new OnlineGame(shared: true);
        FileStream? full = null;
        game.Start(() =>
        {
            SLoginResult.BeginAnew();
            full = Block("harbor.dat.new");
        });
        Win(game);
        // Another run of the world asks for a new session.
        game.RestartServer();
        Win(game);
        full!.Dispose();
        Win(game);
        var lv = SPlayer.Inst.WinLv;
        game.Start();
        Assert.Equal((2L, lv, false), (SPlayer.Inst.AccountId, SPlayer.Inst.WinLv, game.Login.IsStranger));
    }

    [Fact]
    public void Nobody_leaves_their_player_without_a_copy()
    {
        using var game = new OnlineGame(static player => player.Coins = 77, shared: true);
        game.Pass(2);
        var before = Copies();
        using (Block("anything"))
        {
            Assert.False(SLoginResult.TryBeginAnew());
            Assert.Equal((77, before), (SPlayer.Inst.Coins, Copies()));
        }
        Assert.True(SLoginResult.TryBeginAnew());
        Assert.Equal(before + 1, Copies());

        static int Copies() => Directory.GetDirectories(SStorage.Inst.GetPath(""), "left-*").Length;
    }

    /// <summary>While it is open, nobody else can write or copy this file.</summary>
    private static FileStream Block(string name) => File.Open(SStorage.Inst.GetPath(name), FileMode.Create, FileAccess.Write, FileShare.None);

    private static void Win(OnlineGame game)
    {
        for (var i = 0; i < Wins; i++)
        {
            SCommandService.Inst.CmdLevelWin(new() { Guid = Guid.NewGuid().ToString("N") }, new() { Stars = 3 }, 1);
            game.Pass(30);
        }
    }

    private static void Fill(SDatabase database, bool isFull) => raw.sqlite3_commit_hook(database.Handle, isFull ? static _ => 1 : null, null);
}
