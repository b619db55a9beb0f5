using tern.Game;
using Tern.Pbs;

namespace Tern.Core.Tests;

public sealed class CommandTests : IDisposable
{
    private readonly PlayerHost host = new();

    private static SCommandService Service => SCommandService.Inst;

    public void Dispose() => host.Dispose();

    [Fact]
    public void Commands_wait_in_their_order_as_they_were_given()
    {
        var (code, again, log) = (new PbLevelCode { Guid = "a" }, new PbLevelCode { Guid = "b" }, new PbLevelLog { Stars = 3 });
        SPlayer.Inst.AddCoin(100);
        SPlayer.Inst.AddItem(104, 1);
        var items = new SDictionary<EItemId, int> { [EItemId.InitTimeAdd] = 1, [EItemId.InitCardRemove] = 0 };
        var queued = new (string Path, Func<bool> Queue)[]
        {
            ("start", () => Service.CmdLevelStart(code, items, true)),
            ("restart", () => Service.CmdLevelRestart(code, items, true)),
            ("fail", () => Service.CmdLevelFail(code, log, 1)),
            ("win", () => Service.CmdLevelWin(code, log, uint.MaxValue)),
            ("doubleSettle", () => Service.CmdLevelDoubleSettle(code, log, 0.5)),
            ("loss", () => Service.CmdLevelLoss(again, log)),
            ("revive", () => Service.CmdLevelRevive(code, true)),
            ("unimpasse", () => Service.CmdLevelUnimpasse(code, true)),
            ("unlockBox", () => Service.CmdLevelUnlockBox(code, "b")),
            ("itemUse", () => Service.CmdLevelItemUse(code, 104, 1)),
            ("itemBuy", () => Service.CmdLevelItemBuy(null, 104, 1, 20)),
        };
        Assert.All(queued, command => Assert.True(command.Queue()));
        log.Stars = 1;
        host.Start();

        var rows = Service.GetCommands(99);
        Assert.Equal(queued.Select((command, index) => (index + 1L, $"/api/tern/level/{command.Path}")), rows.Select(row => (row.Id, row.Cmd)));
        Assert.Equal(11, SPlayer.Inst.CmdIndex);
        Assert.Equal(rows.Select(row => row.Id), rows.Select(row => PbLevelReviveRequest.Parser.ParseFrom(row.Args).CmdIndex));
        var win = PbLevelWinRequest.Parser.ParseFrom(rows[3].Args);
        Assert.Equal((3, -1), (win.LevelLog.Stars, win.RewardSalt));
        Assert.Equal([101, 102], PbLevelStartRequest.Parser.ParseFrom(rows[0].Args).InitItems.Keys.Order());
        Assert.Equal([2L, 3L], Service.GetCommands(1, 2).Select(row => row.Id));
    }

    [Fact]
    public void A_command_that_cannot_be_kept_is_refused_and_its_number_spent()
    {
        SCommandService.Inst.Dispose();
        Assert.False(Service.CmdLevelUnlockBox(new(), "b"));
        Assert.Equal(1, SPlayer.Inst.CmdIndex);
        Service.Start();
        Assert.True(Service.AddCommand(2, "a", new PbLevelCode()));
        Assert.False(Service.AddCommand(2, "a", new PbLevelCode()));
    }

    [Fact]
    public void Changed_settings_wait_as_one_command()
    {
        SRemoteSetting.Inst.SetFloat("speed", 1.5f);
        SRemoteSetting.Inst.Save(true);
        SRemoteSetting.Inst.Save(true);
        var row = Assert.Single(Service.GetCommands(9));
        Assert.Equal("/api/tern/setting/set", row.Cmd);
        Assert.Equal(1.5f, PbSettingSetRequest.Parser.ParseFrom(row.Args).Floats["speed"]);
    }

    [Fact]
    public void Each_server_has_its_own_player_and_database()
    {
        SPlayer.Inst.AddCoin(5);
        SPlayer.Inst.Save();
        Service.CmdLevelUnlockBox(new(), "b");
        host.Start("s101");
        Assert.Equal((0, false), (SPlayer.Inst.Coins, SServer.Inst.IsOfficial));
        Assert.Empty(Service.GetCommands(9));
        host.Start();
        Assert.Equal((5, true), (SPlayer.Inst.Coins, SServer.Inst.IsOfficial));
        Assert.Single(Service.GetCommands(9));
    }

    [Fact]
    public void The_device_keeps_its_identity()
    {
        var id = SDefine.CUID;
        SPlayer.Reset();
        host.Start("s101");
        Assert.Equal(id, SDefine.CUID);
        Assert.Matches("^[0-9a-f]{32}$", id);
    }
}
