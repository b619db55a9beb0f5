using Quill.Common;
using tern.Game;
using Tern.Pbs;
using Tern.Tests;

namespace Tern.GameServer.Tests;

public sealed class SettledPlayTests : IDisposable
{
    private readonly OnlineGame game = new(static player =>
    {
        (player.Lv, player.WinLv, player.Coins) = (10, 9, 500);
        player.Buffs[SBuffDictionary.Id2Uid(EBuffId.SettleX2)] = STime.NowAt() + STime.SEC_PER_HOUR;
    });

    private static SCommandService Commands => SCommandService.Inst;

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_level_is_worth_the_same_on_both_sides()
    {
        var (code, log) = (Code(10, "first"), new PbLevelLog { Stars = 2, Coins = 12, Score = 5 });
        const uint salt = 553790464;
        Assert.True(Commands.CmdLevelStart(code, new() { [(EItemId)103] = 1 }, false));
        Assert.True(Commands.CmdLevelWin(code, log, salt));
        Assert.True(Commands.CmdLevelAdSettle(code, log, 4));
        Assert.True(Commands.CmdLevelLoss(Code(11, "second"), new()));
        game.AssertSame();
        var player = SPlayer.Inst;
        Assert.Equal((11, 10, 596, 4, 4, 2), (player.Lv, player.WinLv, player.Coins, player.Stars, player.Life, player.ItemCounts[103]));
    }

    [Fact]
    public void A_play_is_settled_once_also_after_the_server_has_forgotten_it()
    {
        var (code, log) = (Code(10, "first"), new PbLevelLog { Stars = 1, Coins = 10 });
        Assert.True(Commands.CmdLevelWin(code, log, 0));
        game.Send();
        game.RestartServer();
        // Another game that shares the account may tell of the same play.
        Assert.True(Commands.AddCommand(99, SCommand.CMD_LEVEL_WIN, new PbLevelWinRequest { CmdIndex = 99, LevelCode = code, LevelLog = log }));
        Assert.True(Commands.CmdLevelDoubleSettle(code, log, 0));
        game.AssertSame();
        Assert.Equal(540, SPlayer.Inst.Coins);
        Assert.Contains(game.Test.Log.Lines, line => line.Line.Contains("GameSettled"));
    }

    /// <summary>The game notices a new day once a second. What it does before that belongs to the new day, too.</summary>
    [Fact]
    public void What_is_counted_right_after_midnight_is_of_the_same_day_on_both_sides()
    {
        var (code, log) = (Code(10, "first"), new PbLevelLog { Stars = 1, Coins = 10 });
        Assert.True(Commands.CmdLevelWin(code, log, 0));
        Assert.True(Commands.CmdLevelUnlockBox(null!, ""));
        game.Test.Clock.Shift(TimeSpan.FromSeconds(STime.NextDayBeginAt() - STime.NowAt()));
        Assert.True(Commands.CmdLevelDoubleSettle(code, log, 0));
        Assert.True(Commands.CmdLevelUnlockBox(null!, ""));
        game.AssertSame();
        Assert.Equal((1, 1), (SPlayer.Inst.DayDoubleSettleTimes, SPlayer.Inst.DailyGameUnlockBoxAdTimes));
    }

    private static PbLevelCode Code(int id, string guid) =>
        new() { Id = id, ShowLv = id, ShowDifficulty = 1, Guid = guid, SettleMultiple = 2, Player = SPlayer.Inst.LevelPlayer };
}
