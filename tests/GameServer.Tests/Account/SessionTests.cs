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

    private (int Account, bool IsNew) Open(long account, string key, int rid, string install, out string next)
    {
        var body = new PbInitRequest { AccountId = account, ClientRid = rid, AdjustUid = install, ClientAt = STime.NowAt() }.ToByteArray();
        var reply = PbInitResponse.Parser.ParseFrom(Server.Handle("/api/tern/root/login", "?sign=" + SHash.GetHmacSha1(body, key), body).Body);
        Assert.Equal(1, reply.Code);
        next = HarborService.MakeKey(rid, reply.TokenRid, Secret);
        return ((int)reply.AccountId, PbLoginResponse.Parser.ParseFrom(reply.Content).NewUser);
    }

    private int Pause(long account, string key, long index) => Ask(account, key, "/api/tern/account/pause", new PbPauseRequest { CmdIndex = index });

    private int Ask(long account, string key, string path, IMessage request)
    {
        var now = STime.NowAt();
        var body = new PbRequest { AccountId = account, ActionAt = now, PushAt = now, Content = request.ToByteString() }.ToByteArray();
        return PbResponse.Parser.ParseFrom(Server.Handle(path, "?sign=" + SHash.GetHmacSha1(body, key), body).Body).Code;
    }
}
