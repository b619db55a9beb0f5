using tern.Game;
using Tern.Pbs;

namespace Tern.Core.Tests;

/// <summary>A change and its command reach the disk together, or neither does.</summary>
public sealed class OneStepTests : IDisposable
{
    private static readonly PbLevelItemBuyRequest purchase = new() { ItemId = 101, ItemCount = 3, Price = 30 };

    private readonly PlayerHost host = new();

    private static SPlayer Player => SPlayer.Inst;
    private static SCommandService Service => SCommandService.Inst;
    private static (int Coins, int Items, int Commands) State => (Player.Coins, Player.ItemCounts[EItemId.InitTimeAdd], Service.GetCommands(99).Count);

    public void Dispose() => host.Dispose();

    private static bool Buy() => Service.CmdLevelItemBuy(null, purchase.ItemId, purchase.ItemCount, purchase.Price);

    [Fact]
    public void What_was_bought_survives_a_kill_before_the_save_file_was_written()
    {
        Player.AddCoin(100);
        Player.Save();
        Assert.True(Buy());
        Assert.Equal((70, 5, 1), State);

        host.Start();
        Assert.Equal((70, 5, 1), State);
        Player.Tick();
        host.Start();
        Assert.Equal((70, 5, 1), State);
    }

    [Fact]
    public void What_the_disk_refuses_is_not_bought_but_a_loss_counts_and_is_told_later()
    {
        Player.AddCoin(100);
        Player.Save();
        SServer.Inst.DBGame.Execute("create trigger full before insert on cmds begin select raise(abort, 'disk is full'); end");

        Assert.False(Buy());
        Assert.Equal((100, 2, 0), State);
        Assert.True(Service.CmdLevelLoss(new() { Guid = "a" }, new()));
        Assert.False(Service.CmdLevelLoss(new() { Guid = "a" }, new()));
        Assert.Equal((4, 0), (Player.Life, State.Commands));

        SServer.Inst.DBGame.Execute("drop trigger full");
        Assert.True(Buy());
        Assert.Equal(["/api/tern/level/loss", "/api/tern/level/itemBuy"], Service.GetCommands(9).Select(static row => row.Cmd));
        host.Start();
        Assert.Equal((70, 5, 2, 4), (State.Coins, State.Items, State.Commands, Player.Life));
    }

    [Fact]
    public void A_commit_that_fails_costs_nothing_that_has_happened()
    {
        Player.AddCoin(100);
        SServer.Inst.DBGame.Execute("create trigger full before insert on saveCopy begin select raise(abort, 'disk is full'); end");
        Assert.True(Buy());
        Assert.Equal((70, 5, 0, true), (State.Coins, State.Items, State.Commands, Player.IsUnsaved));

        SServer.Inst.DBGame.Execute("drop trigger full");
        Player.Tick();
        Assert.False(Player.IsUnsaved);
        Assert.Equal((70, 5, 1), State);
    }

    [Fact]
    public void The_game_and_a_server_make_the_same_change()
    {
        Player.AddCoin(100);
        var body = Google.Protobuf.MessageExtensions.ToByteString(purchase);
        Assert.Equal(ECode.Succ, SCommandTable.All["/api/tern/level/itemBuy"].Apply(Player, body));
        Assert.Equal((70, 5, 0), State);
        Player.ConsumeCoin(60);
        Assert.Equal(ECode.CoinNotEnough, SCommandTable.All["/api/tern/level/itemBuy"].Apply(Player, body));
        Assert.Equal((10, 5, 0), State);
    }
}
