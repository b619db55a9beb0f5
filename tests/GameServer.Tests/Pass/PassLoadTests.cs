using tern.Game;
using Tern.Tests;

namespace Tern.GameServer.Tests;

public sealed class PassLoadTests
{
    [Fact]
    public void The_pass_comes_from_the_server_as_it_was_left_and_stays_when_nobody_answers()
    {
        using var game = new OnlineGame(static player => (player.Lv, player.WinLv) = (61, 60));
        SPassEvent.Inst.Check();
        game.Send();
        Wins.Win(2);
        game.Send();
        var (uid, score) = (SPassEvent.Inst.Instance!.Uid, SPassEvent.Inst.Instance.Score);
        Assert.NotEqual(0, score);
        SPassEvent.Inst.Dispose();
        game.Line.Next(TestLine.NoServer, "passEvent/load");
        Assert.Null(game.Test.Run(static () => SCommandService.Inst.LoadPassEvent()));
        Assert.Null(SPassEvent.Inst.Instance);
        Assert.NotNull(game.Test.Run(static () => SCommandService.Inst.LoadPassEvent()));
        Assert.Equal((uid, score), (SPassEvent.Inst.Instance!.Uid, SPassEvent.Inst.Instance.Score));
    }
}
