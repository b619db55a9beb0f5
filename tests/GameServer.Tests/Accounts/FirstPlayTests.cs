using tern.Game;
using Tern.Pbs;
using Tern.Tests;

namespace Tern.GameServer.Tests;

public sealed class FirstPlayTests
{
    [Fact]
    public void What_was_bought_and_used_offline_and_online_is_what_the_server_knows()
    {
        using var game = new OnlineGame(player => player.Coins = 500);
        Assert.Equal((1L, 500), ( SPlayer.Inst.AccountId, SPlayer.Inst.Coins));
        var item = SGameConfig.Inst.FindItem(104)!;
        Assert.True(SCommandService.Inst.Do(SLevelCommands.ItemUse, new PbLevelItemUseRequest { ItemId = 104, ItemCount = 1 }));
        game.AssertSame();
        Assert.Equal(item.initCount - 1, SPlayer.Inst.ItemCounts[104]);
    }
}
