using System.Net;
using Google.Protobuf;
using Harbor.Pbs;
using tern.Log;

namespace Tern.GameServer;

/// <param name="Status">Of HTTP.</param>
/// <param name="Body">Empty where the status says all.</param>
public readonly record struct ServerReply(int Status, byte[] Body);

/// <summary>
/// The game server. It answers each request by itself, whoever carries it: a game in the same process, or a service.
/// </summary>
public sealed class WorldServer : IDisposable
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(WorldServer));

    private readonly Lock gate = new();
    private readonly Logins logins;
    private readonly Commands commands;
    private readonly RequestQueue queue;
    private readonly TaskCompletionSource<string> lost = new(TaskCreationOptions.RunContinuationsAsynchronously);

    private bool isFull;
    private long lastAt;

    public WorldServer(WorldSettings settings)
    {
        World = new World(settings);
        try
        {
            foreach (var feature in ServerFeatures.All) feature.Open(World);
        }
        catch (Exception error) when (settings.IsShared && SDatabase.IsDamage(error))
        {
            World.Dispose();
            throw World.Lost(World.Damaged);
        }
        logins = new Logins(World);
        commands = new Commands(World);
        // A full disk keeps no game from its world: there is always another start.
        Keep(World.CorrectMoments);
        queue = new RequestQueue(Handle);
    }

    public World World { get; }

    /// <summary>Ends when a part of the world cannot be read any more, and tells its owner what to do. Games keep what is played.</summary>
    public Task<string> Lost => lost.Task;

    /// <summary>Wakes the account that was here last, so that its login finds everything ready.</summary>
    public void Expect() => Keep(() =>
    {
        var last = World.Accounts.FindLast();
        using var nobody = last == null ? new Account(World, new AccountRow()) : null;
        var account = last ?? nobody!;
        account.Now(() => AccountState.Whole(new ServerCall(World, account, "", ByteString.Empty)).ToByteArray());
    });

    /// <summary>Answers one request at once.</summary>
    public ServerReply Handle(string path, string query, byte[] body) => Handle([new ServerRequest(path, query, body)])[0];

    /// <summary>Answers a request when its turn comes. Whoever waits holds up no thread.</summary>
    public Task<ServerReply> Answer(string path, string query, byte[] body) => queue.Add(new ServerRequest(path, query, body));

    /// <summary>Replaces a configuration while games are connected. Each gets it with its next reply.</summary>
    public void Publish(PbGameConfig? game, PbServerConfig? server = null)
    {
        lock (gate)
        {
            using var scope = World.Host.Loop.Enter();
            World.Content.Publish(game, server);
        }
    }

    public void Dispose()
    {
        queue.Dispose();
        lock (gate) World.Dispose();
    }

    /// <summary>Nobody hears of anything before all of it is on the disk.</summary>
    private ServerReply[] Handle(ServerRequest[] requests)
    {
        ServerReply[] replies = [];
        // By this status games know that what they have asked for is still theirs to keep, and say so.
        return Keep(() => replies = [.. requests.Select(Handle)]) ? replies
            : [.. requests.Select(static _ => new ServerReply((int)HttpStatusCode.InsufficientStorage, []))];
    }

    /// <summary>Does all that a request asks for, or nothing.</summary>
    private ServerReply Handle(ServerRequest request)
    {
        World.Accounts.Begin();
        try
        {
            ServerReply reply = default;
            World.Database.InOneStep(() => reply = Reply(request));
            return reply;
        }
        // With a disk that refuses it no request is to blame.
        catch (Exception error) when (!SDatabase.IsRefusal(error))
        {
            World.Accounts.Undo();
            if (error is InvalidProtocolBufferException) return new ServerReply(400, []);
            if (error is InvalidDataException)
            {
                // No command is given up for it: the game keeps what it has asked for.
                World.IsDamaged = true;
                commands.Forgive();
            }
            if (error is RefusedException refused)
            {
                logger.Warn($"{request.Path} is refused: {error.Message}");
                return new ServerReply(200, new PbResponse { Code = (int)refused.Code, ErrMsg = error.Message, ServerAt = World.Now }.ToByteArray());
            }
            logger.Error($"{request.Path} failed.", error);
            return new ServerReply(500, []);
        }
    }

    /// <summary>Works with the world and keeps what has changed; false when the disk takes nothing, and the world is as it was before.</summary>
    private bool Keep(Action work)
    {
        lock (gate)
        {
            using var scope = World.Host.Loop.Enter();
            try
            {
                var (now, before) = (World.Now, World.Database.Changes);
                World.Database.InOneStep(() =>
                {
                    World.FollowClock();
                    if (now < lastAt - STime.SEC_PER_MIN) World.CorrectMoments();
                    work();
                });
                lastAt = now;
                // What only reads succeeds also on a full disk.
                if (!isFull || World.Database.Changes == before) return true;
                logger.Warn("The world can be stored again.");
                isFull = false;
                return true;
            }
            catch (Exception error)
            {
                if (SDatabase.IsDamage(error))
                {
                    World.IsDamaged = true;
                    lost.TrySetResult(World.Lost(World.Damaged).Message);
                }
                if (!SDatabase.IsRefusal(error)) logger.Error("The world could not be stored.", error);
                // Each request finds it anew: once is enough.
                else if (!isFull) logger.Error($"Nothing can be stored in {World.Settings.Folders.Data}: {error.Message}. Until it can, games keep what is played, and players are told.");
                isFull = true;
                World.Accounts.Clear();
                commands.Forgive();
                return false;
            }
        }
    }

    private ServerReply Reply(ServerRequest request)
    {
        var (path, query, body) = request;
        foreach (var feature in ServerFeatures.All)
            if (feature.Handle(World, path, query, body) is { } own) return own;
        var sign = Read("sign");
        IMessage reply = path == SSessionCommands.Login.Path ? logins.Answer(body, sign, Read(HarborService.DeviceSign)) : commands.Answer(path, body, sign);
        return new ServerReply(200, reply.ToByteArray());

        string Read(string name) =>
            query.TrimStart('?').Split('&').FirstOrDefault(part => part.StartsWith(name + "=", StringComparison.Ordinal))?[(name.Length + 1)..] ?? "";
    }
}
