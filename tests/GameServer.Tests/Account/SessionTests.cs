using Google.Protobuf;
using Harbor.Pbs;
using Quill.Common;
using tern.Game;
using Tern.Pbs;
using Tern.Tests;

namespace Tern.GameServer.Tests;

/// <summary>How a world among strangers tells devices and their commands apart.</summary>
public sealed class SessionTests : IDisposable
{
    private readonly OnlineGame game = new(shared: true);

    private WorldServer Server => game.Server;

    private string Secret => Server.World.Settings.AppSecret;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Keys_survive_lost_replies()
    {
        // The first reply is lost: the device asks again as a new one and is still new.
        Assert.Equal((2, true), Open(0, Secret, 11111111, "d1", out _));
        Assert.Equal((2, true), Open(0, Secret, 12345678, "d1", out var first));
        Assert.Equal(1, Pause(2, first, 1));
        // So is the next one's: both keys hold until the newer one is used.
        Assert.Equal((2, false), Open(2, first, 87654321, "d1", out _));
        Assert.Equal((2, false), Open(2, first, 11111111, "d1", out var second));
        Assert.Equal(1, Pause(2, first, 2));
        Assert.Equal(1, Pause(2, second, 3));
        Assert.Equal(4, Pause(2, first, 4));
        Assert.Equal(5, Pause(77, second, 5));
        // A second device that shares the account has keys and numbers of its own.
        Assert.Equal((3, true), Open(0, Secret, 22222222, "d2", out _));
    }

    [Fact]
    public void The_first_key_proves_a_device_for_good()
    {
        // Two copies of a new game come at once, and one of them plays first.
        Open(0, Secret, 1, "d1", out var one);
        Open(0, Secret, 2, "d1", out var other);
        Assert.Equal(1, Pause(2, other, 1));
        Open(2, other, 3, "d1", out _);
        Assert.Equal((int)ERCode.ErrAuth, Knock(2, one).Code);
        var known = Knock(2, one, proves: true);
        Assert.Equal((1, 2L, true), (known.Code, known.AccountId, known.OfDevice));
    }

    [Fact]
    public void Only_its_own_device_hears_that_an_account_has_ended()
    {
        Open(0, Secret, 1, "d1", out var key);
        Open(0, Secret, 2, "d2", out var other);
        Assert.Equal(1, Ask(2, key, "/api/tern/account/deleteNow", new PbAccountDeleteNowRequest()));
        var told = Knock(2, key);
        Assert.Equal(((int)ERCode.ErrSession, 2L), (told.Code, told.AccountId));
        // A guess tells nobody which accounts there are, nor does the secret that all players have.
        foreach (var (account, guess) in ((long, string)[])[(2, other), (2, Secret), (3, key), (3, Secret), (77, key), (77, Secret)])
        {
            var refused = Knock(account, guess, 3, "d3");
            Assert.Equal(((int)ERCode.ErrAuth, 0L), (refused.Code, refused.AccountId));
        }
        Assert.Null(Server.World.Accounts.Find(4));
    }

    [Fact]
    public void A_command_counts_once_however_often_it_comes()
    {
        Open(0, Secret, 1, "d1", out var key);
        var coins = new PbSetEvaluateRequest { CmdIndex = 23, Evaluate = 4 };
        Assert.Equal(1, Ask(2, key, "/api/tern/account/setEvaluate", coins));
        Assert.Equal(1, Ask(2, key, "/api/tern/account/setEvaluate", coins));
        // A gap is filled, another path with the same bytes is another command, an unknown one is told so.
        Assert.Equal(1, Pause(2, key, 21));
        Assert.Equal(999, Ask(2, key, "/api/tern/none/such", new PbPauseRequest { CmdIndex = 25 }));
        Assert.Equal((int)ECode.FreeLifeNotExist, Ask(2, key, "/api/tern/account/claimFreeLife", new PbClaimFreeLifeRequest { CmdIndex = 24, Key = "f9" }));
        Assert.Equal(400, Server.Handle("/api/tern/account/pause", "?sign=x", [255, 255]).Status);
    }

    [Fact]
    public void What_cannot_be_taken_is_refused_and_touches_nobody_else()
    {
        Open(0, Secret, 1, "d1", out var key);
        Open(0, Secret, 2, "d2", out _);
        var neighbour = Server.World.Accounts.Find(3);
        (string Path, IMessage Request, int Code)[] asked =
        [
            ("level/win", new PbLevelWinRequest { CmdIndex = 1, LevelLog = new PbLevelLog { Stars = 3 } }, (int)ECode.ConditionNotMet),
            ("setting/setString", new PbSettingSetStringRequest { CmdIndex = 3, Key = "a", Value = "fits" }, HarborService.Succeeded),
            ("setting/setString", new PbSettingSetStringRequest { CmdIndex = 4, Key = "b", Value = new string('b', 60_000) }, HarborService.Succeeded),
            ("setting/setString", new PbSettingSetStringRequest { CmdIndex = 5, Key = "c", Value = new string('c', 60_000) }, (int)ERCode.ErrParams),
            ("setting/setString", new PbSettingSetStringRequest { CmdIndex = 6, Key = "b", Value = "less" }, HarborService.Succeeded),
        ];
        foreach (var (path, request, code) in asked) Assert.Equal(code, Ask(2, key, "/api/tern/" + path, request));
        var kept = Server.World.Accounts.Find(2)!.At(STime.NowAt(), STime.NowAt(), static () => SRemoteSetting.Inst.PbData.Strings.Clone());
        Assert.Equal(("fits", "less", 2), (kept["a"], kept["b"], kept.Count));
        Assert.Same(neighbour, Server.World.Accounts.Find(3));
    }

    [Fact]
    public void A_crowd_is_answered_together_and_who_fails_spoils_nothing_for_the_others()
    {
        const int crowd = 40, faulty = 7;
        var keys = Enumerable.Range(0, crowd).Select(number =>
        {
            Open(0, Secret, number + 1, $"d{number}", out var key);
            return key;
        }).ToArray();
        var replies = new int[crowd];
        game.Test.Read(Task.WhenAll(keys.Select(async (key, number) =>
        {
            var body = Envelope(number + 2, number == faulty ? ByteString.CopyFrom(255, 255) : new PbSetEvaluateRequest { CmdIndex = 1, Evaluate = 5 }.ToByteString());
            replies[number] = (await Server.Answer("/api/tern/account/setEvaluate", "?sign=" + SHash.GetHmacSha1(body, key), body)).Status;
        })));
        game.RestartServer();
        for (var i = 0; i < crowd; i++)
        {
            var stars = Server.World.Accounts.Find(i + 2)!.At(STime.NowAt(), STime.NowAt(), static () => SPlayer.Inst.Evaluate);
            Assert.Equal(i == faulty ? (400, 0) : (200, 5), (replies[i], stars));
        }
    }

    private (int Account, bool IsNew) Open(long account, string key, int rid, string install, out string next)
    {
        var reply = Knock(account, key, rid, install);
        Assert.Equal(1, reply.Code);
        next = HarborService.MakeKey(rid, reply.TokenRid, Secret);
        return ((int)reply.AccountId, PbLoginResponse.Parser.ParseFrom(reply.Content).NewUser);
    }

    /// <param name="account">The one that is asked for.</param>
    /// <param name="key">Signs the request.</param>
    /// <param name="rid">Of the game.</param>
    /// <param name="install">The identity of the installation.</param>
    /// <param name="proves">The key is the device's secret, too.</param>
    private PbInitResponse Knock(long account, string key, int rid = 1, string install = "", bool proves = false)
    {
        var body = new PbInitRequest { AccountId = account, ClientRid = rid, AdjustUid = install, ClientAt = STime.NowAt() }.ToByteArray();
        var sign = SHash.GetHmacSha1(body, key);
        return PbInitResponse.Parser.ParseFrom(Server.Handle("/api/tern/root/login", $"?sign={sign}{(proves ? $"&{HarborService.DeviceSign}={sign}" : "")}", body).Body);
    }

    private int Pause(long account, string key, long index) => Ask(account, key, "/api/tern/account/pause", new PbPauseRequest { CmdIndex = index });

    private int Ask(long account, string key, string path, IMessage request)
    {
        var body = Envelope(account, request.ToByteString());
        return PbResponse.Parser.ParseFrom(Server.Handle(path, "?sign=" + SHash.GetHmacSha1(body, key), body).Body).Code;
    }

    private static byte[] Envelope(long account, ByteString request) =>
        new PbRequest { AccountId = account, ActionAt = STime.NowAt(), PushAt = STime.NowAt(), Content = request }.ToByteArray();
}
