using Google.Protobuf;
using Harbor.Pbs;
using Quill.Common;
using tern.Game;
using Tern.Pbs;
using Tern.Tests;

namespace Tern.GameServer.Tests;

public sealed class LoginTests : IDisposable
{
    private readonly OnlineGame game = new();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Analytics_hears_once_of_a_new_player_who_is_no_tester(bool isTester)
    {
        var sink = new Sink();
        using var fresh = new OnlineGame(ready: start =>
        {
            SPartners.Current.Analytics = sink;
            start.Test.Run(SFirebase.Inst.Init);
            STester.Inst.IsTester = isTester;
        });
        fresh.Start();
        Assert.Equal(isTester ? 0 : 1, sink.Events.Count(static name => name == "sign_up"));
    }

    [Fact]
    public void An_answer_after_ten_seconds_connects_the_game_that_runs_already()
    {
        var items = SPlayer.Inst.ItemCounts[104];
        game.Line.Next(TestLine.Late(15), "login");
        game.Start();
        Assert.False(game.Login.Completed);
        Assert.True(Use());
        game.Test.Run(() => STask.WaitUntil(() => game.Login.Finished));
        game.AssertSame();
        Assert.Equal(items - 1, SPlayer.Inst.ItemCounts[104]);
    }

    [Fact]
    public void Settings_count_also_where_the_login_that_brings_them_is_refused()
    {
        game.Line.Next(TestLine.ChangedLogin(static reply =>
        {
            reply.Code = (int)ERCode.HardUpdated;
            reply.Common = new PbCommonResponse { ServerConfig = new() { Version = "last words", UnionCreateExpendCoins = 7 } }.ToByteString();
        }), "login");
        game.Start();
        Assert.Equal((ELoginResult.HardUpdate, 7), (game.Login.Result, SServerConfig.Inst.UnionCreateExpendCoins));
    }

    [Fact]
    public void An_answer_to_the_login_before_a_restart_comes_too_late()
    {
        game.Line.Next(TestLine.Late(15), "login");
        game.Start();
        game.Start();
        // The session of the present login is in use when the other's answer comes.
        Assert.True(Use());
        game.Pass(10);
        game.Start();
        Assert.Equal(ELoginResult.Connected, game.Login.Result);
        Assert.Empty(game.Test.Log.Errors);
    }

    [Fact]
    public void Days_that_wait_at_a_login_are_not_undone()
    {
        Visit(1);
        game.Send();
        // The clock is set back, so that the server knows of a newer day than the game.
        Visit(-1);
        Visit(-1);
        game.Start();
        game.AssertSame();
        Assert.Equal(4, SPlayer.Inst.ActiveDays);

        void Visit(int days)
        {
            game.Test.Clock.Shift(TimeSpan.FromDays(days));
            SPlayer.Inst.Tick();
            SCommandService.Inst.CmdResume();
        }
    }

    [Fact]
    public void Days_without_a_line_or_any_play_count_at_the_server_too()
    {
        game.Line.Next(TestLine.NoServer, times: 1000);
        for (var day = 0; day < 2; day++)
        {
            game.Test.Clock.Shift(TimeSpan.FromDays(1));
            game.Start();
            game.Pass(2);
        }
        game.Line.Clear();
        game.Start();
        // On another device, only the server knows of them.
        game.Start(SPlayer.Reset);
        Assert.Equal(3, SPlayer.Inst.ActiveDays);
    }

    [Fact]
    public void Commands_that_wait_at_a_login_are_not_undone()
    {
        game.Line.Next(TestLine.NoServer, times: 3);
        Assert.True(Use());
        game.Pass(1);
        game.Line.Clear();
        var held = OnlineGame.State();
        game.Start();
        Assert.Equal(held.Player.Items, OnlineGame.State().Player.Items);
        game.AssertSame();
    }

    [Fact]
    public void A_device_that_lost_its_session_gets_its_account_back()
    {
        Assert.True(Use());
        game.Send();
        SStorage.Inst.DeleteFile("harbor.dat");
        game.Start();
        Assert.Equal((ELoginResult.Connected, 1L), (game.Login.Result, SPlayer.Inst.AccountId));
        game.AssertSame();
    }

    [Fact]
    public void A_login_that_cannot_be_read_is_asked_for_again()
    {
        game.Line.Next(TestLine.ChangedLogin(static reply => reply.Content = ByteString.CopyFrom(255, 255)), "login");
        game.Start();
        Assert.Equal((true, ELoginResult.Connected), (game.Login.Finished, game.Login.Result));
    }

    [Fact]
    public void A_late_login_to_another_account_asks_for_a_new_start()
    {
        game.Line.Next(ask =>
        {
            var reply = PbInitResponse.Parser.ParseFrom(ask().Body);
            var content = PbLoginResponse.Parser.ParseFrom(reply.Content);
            (reply.AccountId, content.GameData.Player.AccountId, content.GameData.Player.Coins) = (8, 8, 77);
            reply.Content = content.ToByteString();
            return TestLine.Late(12)(() => new ServerReply(200, reply.ToByteArray()));
        }, "login");
        game.Start();
        game.Test.Run(() => STask.WaitUntil(() => game.Login.Switched));
        Assert.Equal(1, SPlayer.Inst.AccountId);
        Assert.Contains(game.Test.Log.Lines, static row => row.Line.EndsWith("LocalPlayer=1, LoginPlayer=8, Waiting for Restart.", StringComparison.Ordinal));
        game.Login.Switch();
        Assert.Equal((8L, 77), (SPlayer.Inst.AccountId, SPlayer.Inst.Coins));
    }

    [Fact]
    public void Only_the_world_binds_a_platform()
    {
        SPlayer.Inst.BindPlatform(EAccountPlatform.GooglePlay, "mia");
        Assert.True(Use());
        game.Send();
        SPlayer.Inst.Save();
        game.Start();
        Assert.Equal("", SPlayer.Inst.GooglePlayUid);
    }

    [Fact]
    public void A_lost_world_takes_the_player_back_from_the_device()
    {
        using var test = new TestHost(packaged: game.Test.Host.Folders.Packaged);
        using (EmbeddedServer.Open(test.Host, inline: true))
        {
            Begin(test);
            Assert.True(Use());
            test.Run(SCommandService.Inst.Tick);
            Assert.True(Use());
        }
        Directory.Delete(Path.Combine(test.Folder, "world"), true);
        var held = OnlineGame.State().Player.Items;
        using var server = EmbeddedServer.Open(test.Host, inline: true);
        Begin(test);
        for (var i = 0; i < 3; i++) test.Run(SCommandService.Inst.Tick);
        Assert.Equal(0, SCommandService.Inst.CommandCount());
        SPlayer.Reset();
        Begin(test);
        Assert.Equal(held, OnlineGame.State().Player.Items);
    }

    [Fact]
    public void What_a_world_keeps_is_its_owners_alone()
    {
        if (OperatingSystem.IsWindows()) return;
        var folder = Path.Combine(game.Test.Folder, "new", "world");
        using (new WorldServer(game.Server.World.Settings with { Folders = game.Test.Host.Folders with { Data = folder } })) AssertClosed();
        AssertClosed();
        Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute, File.GetUnixFileMode(folder));
        // An account needs no files: the accounts of the game's own world have left none.
        Assert.Equal(["world.db", "world.db.bak"], Directory.GetFileSystemEntries(folder).Select(Path.GetFileName).Order());

        void AssertClosed()
        {
            foreach (var file in Directory.GetFiles(folder)) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
        }
    }

    [Fact]
    public void Where_nothing_can_be_written_the_world_answers_all_the_same()
    {
        var file = Path.Combine(game.Test.Folder, "file");
        File.WriteAllText(file, "no folder");
        using var test = new TestHost(packaged: game.Test.Host.Folders.Packaged, data: Path.Combine(file, "Tern"));
        using var server = EmbeddedServer.Open(test.Host, inline: true);
        Begin(test);
        SRemoteSetting.Inst.SetInt("mark", 1);
        Assert.True(Use());
        for (var i = 0; i < 5; i++) test.Run(SCommandService.Inst.Tick);
        Assert.Equal((true, 0), (SPlayer.Inst.Connected, SCommandService.Inst.CommandCount()));
    }

    private static void Begin(TestHost test)
    {
        SSingletonManager.DisposeAll();
        test.Read(SServer.Inst.Init());
        SCommandService.Inst.Start();
        var login = new SLoginResult();
        login.Login().Forget();
        test.Run(login.WaitForLogin);
        Assert.True(login.Finished, string.Join("\n", test.Log.Errors));
    }

    private static bool Use() => SCommandService.Inst.CmdLevelItemUse(null!, 104, 1);

    private sealed class Sink : IAnalyticsSink
    {
        public List<string> Events { get; } = [];

        public void Log(string aName, IReadOnlyList<(string Key, object Value)> aParameters) => Events.Add(aName);
    }
}
