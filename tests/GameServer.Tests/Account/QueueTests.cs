using Google.Protobuf;
using Harbor.Pbs;
using tern.Game;
using Tern.Pbs;
using Tern.Tests;

namespace Tern.GameServer.Tests;

public sealed class QueueTests : IDisposable
{
    private readonly OnlineGame game = new(player => player.Coins = 10000);

    private static SCommandService Commands => SCommandService.Inst;

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(6, false)]
    [InlineData(26, false)]
    [InlineData(999, false)]
    [InlineData(1001, false)]
    [InlineData(1013, false)]
    [InlineData(2, true)]
    [InlineData(25, true)]
    [InlineData(1000, true)]
    public void The_servers_code_decides_what_becomes_of_a_command(int code, bool kept)
    {
        Buy();
        game.Line.Next(TestLine.Code(code), "itemBuy");
        game.Pass(1);
        Assert.Equal(kept ? 1 : 0, Commands.CommandCount());
        game.Pass(2);
        Assert.Equal(0, Commands.CommandCount());
    }

    [Fact]
    public void Commands_go_in_their_order_and_wait_longer_after_each_failure()
    {
        for (var i = 0; i < 35; i++) Buy();
        game.Line.Asked.Clear();
        game.Line.Next(TestLine.LostReply, times: 2);
        game.Line.Next(TestLine.Status(500));
        game.Pass(1);
        Assert.Single(game.Line.Asked);
        Assert.Equal(1000, Commands.PushDelay);
        game.Pass(9);
        Assert.Equal((0, 0), (Commands.CommandCount(), Commands.PushDelay));
        game.AssertSame();
    }

    [Theory]
    [InlineData(27)]
    [InlineData(28)]
    [InlineData(29)]
    public void A_server_that_wants_another_version_is_left_alone_until_the_next_start(int code)
    {
        ERCode? asked = null;
        Commands.UpdateAsked += wish => asked = wish;
        Buy();
        var waiting = Commands.CmdAccountSetName("Ada");
        game.Line.Next(TestLine.Code(code));
        game.Pass(5);
        Assert.Equal((code, 2), ((int)asked!, Commands.CommandCount()));
        // Whoever waited is told that nothing is decided in this run.
        Assert.Equal((false, true), (Reply(waiting).Success, Reply(waiting).IsPending));
        game.Start();
        game.AssertSame();
        Assert.Equal("Ada", SPlayer.Inst.Name);
    }

    [Theory]
    [InlineData(4)]
    [InlineData(5)]
    public void A_lost_session_is_opened_anew_and_nothing_is_wiped(int code)
    {
        Buy();
        game.Line.Next(TestLine.Code(code), "itemBuy");
        game.Pass(3);
        Assert.Equal(0, Commands.CommandCount());
        game.AssertSame();
    }

    [Fact]
    public void Each_caller_gets_the_answer_to_its_own_command_however_late()
    {
        var (first, second) = (Commands.CmdAccountSetName("Ada"), Commands.CmdAccountSetName("Bo"));
        game.Line.Next(TestLine.LostReply);
        game.Pass(1);
        Assert.False(first.IsCompleted);
        game.Pass(3);
        Assert.True(Reply(first).Success && Reply(second).Success);
        Assert.True(Reply(first).Cmd.Id < Reply(second).Cmd.Id);

        var told = 0;
        Commands.WaitedLong += () => told++;
        game.Line.Next(TestLine.NoServer, times: 6);
        var late = Commands.CmdAccountSetName("Cy");
        game.Pass(11);
        Assert.Equal((true, false, 1), (Reply(late).IsPending, Reply(late).Success, told));
        game.AssertSame();
        Assert.Equal("Cy", SPlayer.Inst.Name);
    }

    [Fact]
    public void A_reply_that_cannot_be_read_stops_nothing()
    {
        var garbage = ByteString.CopyFrom(255, 255, 255);
        Buy();
        Buy();
        game.Line.Next(TestLine.Changed(reply => (reply.Common, reply.Content) = (garbage, garbage)));
        game.Pass(1);
        Assert.Equal(0, Commands.CommandCount());
        Buy();
        game.Line.Next(_ => Task.FromResult(new ServerReply(200, [255, 255])));
        game.Pass(1);
        Assert.Equal((1, 1000), (Commands.CommandCount(), Commands.PushDelay));
        game.AssertSame();
    }

    [Fact]
    public void A_new_configuration_comes_once_with_the_next_reply()
    {
        var config = game.Server.World.Content.Game.Clone();
        config.Version = new PbVersion { V = "2.0.0", Num = 2 };
        config.Items[104].Price = 77;
        game.Server.Publish(config);
        Commands.CmdPause();
        game.Pass(1);
        Assert.Equal(("2.0.0", 77), (SGameConfig.Inst.Version.V, SGameConfig.Inst.FindItem(104)!.price));
        Commands.CmdResume();
        game.Line.Next(ask =>
        {
            var reply = ask();
            Assert.True(PbResponse.Parser.ParseFrom(reply.Body).Common.IsEmpty);
            return Task.FromResult(reply);
        });
        game.Pass(1);
        Buy();
        game.AssertSame();
        Assert.Equal(9923, SPlayer.Inst.Coins);
    }

    private CmdResponseMessage<PbSetNameResponse> Reply(Task<CmdResponseMessage<PbSetNameResponse>?> wait)
    {
        Assert.True(wait.IsCompleted);
        return game.Test.Run(() => wait)!;
    }

    private static void Buy()
    {
        var item = SGameConfig.Inst.FindItem(104)!;
        Assert.True(Commands.CmdLevelItemBuy(null, 104, item.batch, item.price));
    }
}
