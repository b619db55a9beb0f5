/*
 * Fills a server's database with many players by copying one. Enter logs a first account in and
 * plays for it through the server's own requests; Make then reads that account's row and save and
 * writes a changed copy for each player, along with a device, season stars and a seat in a union.
 * The sessions it returns carry the same ids and keys as the rows, so that requests can be signed
 * for these players later.
 */
using Google.Protobuf;
using Harbor.Pbs;
using Quill.Common;
using tern.Game;
using Tern.GameServer;
using Tern.Pbs;

namespace Tern.Benchmarks;

/// <summary>A shared world in which many have played for long: all in unions of thirty, all in the ranking of the season.</summary>
internal static class OldWorld
{
    private const int InUnion = 30, Levels = 40;

    /// <summary>After those of the neighbourhood.</summary>
    private const int FirstUnion = 1001;

    /// <summary>Fills a folder with it, and tells the sessions of its players.</summary>
    public static IReadOnlyList<Session> Make(string folder, int players)
    {
        using var server = new WorldServer(new WorldSettings { Folders = new SFolders(PackedContent.Folder, folder), AppSecret = OwnService.Secret });
        var (world, now) = (server.World, server.World.Now);
        // Enter has to run before the row is looked up, because its login is what creates the
        // account.
        var (version, first) = (world.Content.Game.Version.V, Enter(server, now));
        var played = world.Database.Find<AccountRow>(first);
        var save = PbSave.Parser.ParseFrom(played.Save);
        var sessions = new List<Session>();
        world.Database.InOneStep(() =>
        {
            for (var i = 0; i < players; i++)
            {
                // Ids follow on from the pattern account, which is itself neither in a union nor
                // among the sessions.
                var id = first + 1 + i;
                (save.Player.AccountId, save.Player.Uid, save.Player.Name, save.Player.WinLv) = (id, $"u{id}", $"Player {i}", Levels + i % 500);
                // One row and one save serve for all players, so whatever must differ between them
                // has to be set anew on each pass.
                played.Id = id;
                played.Save = save.ToByteArray();
                world.Database.InsertOrReplace(played);
                var key = $"key of {id}";
                world.Database.Insert(new DeviceRow { AccountId = id, Install = key, Key = key });
                var season = Season.At(now);
                // Multiplied first, then wrapped, which keeps the stars between 1 and 3000: player
                // 429 gets 1 + 3003 % 3000 = 4.
                world.Database.Insert(new SeasonStars { Id = $"{season.Uid}:{id}", Season = season.Index, AccountId = id, Stars = 1 + i * 7 % 3000 });
                // Players 0 to 29 share union 1001, and player 30 begins 1002. The first of each
                // thirty founds and leads it, and takes a seat like the others.
                var union = FirstUnion + i / InUnion;
                if (i % InUnion == 0)
                    world.Database.Insert(new UnionRow { Id = union, Name = $"Union {i}", CreatedAt = now - 30 * STime.SEC_PER_DAY, GrownUntil = now, CreatedBy = id, Leader = id, RequireLv = 1 });
                world.Database.Insert(new SeatRow { AccountId = id, UnionId = union, JoinedAt = now - STime.SEC_PER_DAY });
                sessions.Add(new Session(id, key, union, version));
            }
        });
        return sessions;
    }

    /// <summary>Somebody who has won some levels, as a pattern for all others.</summary>
    private static long Enter(WorldServer server, long now)
    {
        var login = new PbInitRequest { ClientRid = 12345678, AdjustUid = "first", ClientAt = now, Content = new PbLoginRequest().ToByteString() };
        var reply = PbInitResponse.Parser.ParseFrom(Post(SSessionCommands.Login.Path, login, OwnService.Secret));
        // The login is signed with the service's secret; what follows is signed with a key made
        // from both sides' numbers, so the reply has to be read first.
        var player = new Session(reply.AccountId, HarborService.MakeKey(login.ClientRid, reply.TokenRid, OwnService.Secret), 0, "");
        for (var i = 0; i < 2 * Levels; i++)
        {
            var (path, request) = player.Play();
            Post(path, player.Wrap(request, now), player.Key);
        }
        return reply.AccountId;

        byte[] Post(string path, IMessage envelope, string key)
        {
            // Serialized once, since the signature must belong to exactly the bytes that are
            // handed over.
            var body = envelope.ToByteArray();
            return server.Handle(path, $"?sign={SHash.GetHmacSha1(body, key)}", body).Body;
        }
    }
}
