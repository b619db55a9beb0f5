using Quill.Common;
using tern.Game;
using Tern.GameServer;
using Tern.Pbs;

namespace Tern.Tests;

/// <summary>A world in which strangers play, without any game: a test speaks to it through <see cref="BareClient"/>.</summary>
public sealed class SharedWorld : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("tern-world-").FullName;

    public SharedWorld(bool sells = true)
    {
        Sells = sells;
        Server = Open();
    }

    /// <summary>What its owner hands out.</summary>
    public static SServerParams Address { get; } = new() { AppSecret = "0123456789abcdef", FeedbackAppSecret = "fedcba9876543210" };

    public SDrivenClock Clock { get; } = new(TestHost.Start);

    public TestLog Log { get; } = new();

    public WorldServer Server { get; private set; }

    /// <summary>Takes receipts, from its next start on.</summary>
    public bool Sells { get; set; }

    /// <summary>Somebody who has just come, or has played for long.</summary>
    public BareClient Enter(string install, Action<PbPlayer>? player = null, long playedFor = 0)
    {
        var client = new BareClient(() => Server, install) { PlayedFor = playedFor };
        client.Login();
        if (player != null) Change(client, player);
        return client;
    }

    /// <summary>Ends the service, and starts it again after something has happened.</summary>
    public void Restart(Action meanwhile)
    {
        Server.Dispose();
        meanwhile();
        Server = Open();
    }

    /// <summary>What lies on the disk at this moment.</summary>
    public string Copy()
    {
        var copy = Directory.CreateTempSubdirectory("tern-copy-").FullName;
        OnlineGame.CopyFolder(folder, copy);
        return copy;
    }

    /// <summary>Ends the world, and goes on with a copy of it.</summary>
    public void Restore(string copy) => Restart(() =>
    {
        Directory.Delete(folder, true);
        Directory.Move(copy, folder);
    });

    public void Dispose()
    {
        Server.Dispose();
        Directory.Delete(folder, true);
    }

    private WorldServer Open() => new(new WorldSettings
    {
        Folders = new SFolders(OnlineGame.Packaged, folder),
        AppSecret = Address.AppSecret,
        Support = new SupportSettings(Address.FeedbackAppId, Address.FeedbackAppSecret, Address.FeedbackPrefix),
        Clock = Clock,
        Log = Log,
        AcceptsSimulatedReceipts = Sells,
    });

    private void Change(BareClient client, Action<PbPlayer> change)
    {
        var (world, account) = (Server.World, Server.World.Accounts.Find(client.AccountId)!);
        account.At(world.Now, world.Now, () =>
        {
            var player = SPlayer.Inst.PbData;
            change(player);
            SPlayer.Inst.Setup(new PbGameData { Player = player }, true);
            world.Accounts.Store(account);
            return true;
        });
    }
}
