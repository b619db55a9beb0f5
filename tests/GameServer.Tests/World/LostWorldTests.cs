/*
 * Damages the SQLite file of a server's world in several ways and checks that neither the world
 * nor a command still under way is silently lost. Each test runs with a shared server, and two of
 * them also with the server of a single game. The server has to be closed, or its accounts cleared
 * from memory, before damage shows, because what is in memory is not read again. A command the
 * server could not carry out stays in the game's queue and is carried out after a restart with a
 * sound world.
 */
using tern.Game;
using Tern.Tests;

namespace Tern.GameServer.Tests;

/// <summary>A world that cannot be read. That of a game comes back from its copy; a shared one waits for its owner.</summary>
public sealed class LostWorldTests
{
    /// <summary>
    /// Size of a database page in bytes. The damage is done in whole pages so that it hits known
    /// places.
    /// </summary>
    private const int Page = 4096;

    /// <summary>
    /// The first text must occur in the error, the second chooses the damage.
    /// </summary>
    public static TheoryData<string, string> Damages => new()
    {
        { "world.db is damaged", "a page" },
        { "world.db is damaged", "the end" },
        { "world.db is damaged", "everything" },
        { "world.db is missing", "the file" },
    };

    [Theory]
    [MemberData(nameof(Damages))]
    public void A_shared_world_never_begins_anew_in_place_of_one_that_is_lost(string told, string lost)
    {
        using var game = new OnlineGame(shared: true);
        game.Server.Dispose();
        var settings = game.Server.World.Settings;
        var (folder, file) = (settings.Folders.Data, Path.Combine(settings.Folders.Data, "world.db"));
        File.WriteAllText(Path.Combine(folder, SServerList.FileName), "{}");
        var bytes = File.ReadAllBytes(file);
        // "a page" blanks the fourth page, bytes 12288 to 16383. "the file" falls to the last case
        // and leaves an empty file, which has to be reported as missing.
        bytes = lost switch
        {
            "a page" => [.. bytes[..(3 * Page)], .. new byte[Page], .. bytes[(4 * Page)..]],
            "the end" => bytes[..(bytes.Length / 2)],
            "everything" => new byte[bytes.Length],
            _ => [],
        };
        File.WriteAllBytes(file, bytes);
        // Starts twice, since a first failed start that put a new world in place would let the
        // second one succeed.
        for (var start = 0; start < 2; start++) Assert.Contains(told, Assert.Throws<IOException>(() => new WorldServer(settings)).Message);
        Assert.Equal(bytes, File.ReadAllBytes(file));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_account_that_cannot_be_read_takes_no_command_for_done(bool isShared)
    {
        using var game = new OnlineGame(static player => player.Coins = 5000, shared: isShared);
        game.RestartServer();
        game.Start();
        var copy = isShared ? game.Copy() : null;
        // Keeps the length of each save but fills it with zeros, so the database itself stays
        // readable and only the accounts do not.
        game.Server.World.Database.Execute("update accounts set Save = zeroblob(length(Save))");
        game.Server.World.Accounts.Clear();
        Buy();
        game.Pass(60);
        // After a minute the purchase still waits in the queue. Counted as done, it would be
        // missing after the restart.
        Assert.Equal(1, SCommandService.Inst.CommandCount());
        game.RestartServer(copy);
        game.Start();
        game.AssertSame();
        Assert.Equal(5000 - SGameConfig.Inst.FindItem(104)!.price, SPlayer.Inst.Coins);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_page_that_goes_bad_later_costs_nobody_what_they_have_played(bool isShared)
    {
        using var game = new OnlineGame(static player => player.Coins = 5000, shared: isShared);
        game.Send();
        game.RestartServer();
        game.Start();
        var world = game.Server.World;
        Assert.False(game.Server.Lost.IsCompleted);
        // What it has in memory is not read again.
        world.Database.Execute("PRAGMA cache_size = 0");
        // Moves the write-ahead log into the main file and empties it. Otherwise pages could still
        // be read from the log and the damage would go unnoticed.
        world.Database.ExecuteScalar<int>("PRAGMA wal_checkpoint(TRUNCATE)");
        using (var file = File.OpenWrite(Path.Combine(world.Settings.Folders.Data, "world.db")))
        {
            // Spares the first page and blanks the rest, so the file can still be opened but its
            // contents cannot be read.
            file.Position = Page;
            file.Write(new byte[file.Length - Page]);
        }
        world.Accounts.Clear();
        Buy();
        game.Pass(30);
        Assert.Equal((1, true), (SCommandService.Inst.CommandCount(), game.Server.Lost.IsCompleted));
        if (isShared) return;
        var coins = SPlayer.Inst.Coins;
        game.RestartServer();
        game.Start();
        game.AssertSame();
        Assert.Equal(coins, SPlayer.Inst.Coins);
    }

    private static void Buy() =>
        Assert.True(SCommandService.Inst.CmdLevelItemBuy(null, 104, SGameConfig.Inst.FindItem(104)!.batch, SGameConfig.Inst.FindItem(104)!.price));
}
