/*
 * Checks when the player's state reaches the disk, and what happens to the game database when it
 * is locked or read-only. The constructor sets the storage folder for the selected server, then a
 * configuration with 5 lives at most and 10 seconds for each to come back. The tests compare files
 * directly, so they rely on that folder.
 */
using Quill.Common;
using SQLite;
using tern.Game;
using Tern.Pbs;
using Tern.Tests;

namespace Tern.Core.Tests;

/// <summary>When the player's files are written, and when they are left alone.</summary>
public sealed class SavingTests : IDisposable
{
    private readonly TestHost host = new();

    public SavingTests()
    {
        SStorage.Inst.SetFolder(SServer.Inst.SelectServerUid);
        var config = ContentHost.Config("a");
        (config.LifeMax, config.LifeRecoverDuration) = (5, 10);
        SGameConfig.Inst.Setup(config);
    }

    public void Dispose() => host.Dispose();

    [Fact]
    public void Waiting_for_a_life_writes_nothing_until_it_is_back()
    {
        var player = SPlayer.Inst;
        player.ConsumeLife(2);
        // Two of five lives are gone and three are left; this content is the baseline for the
        // comparison below.
        var saved = SStorage.Inst.LoadFile("save.dat");

        // Nine ticks stop one second short of the 10 that a life takes, so the tenth must be the
        // first to write.
        for (var second = 1; second < 10; second++)
        {
            host.Pass(1);
            player.Tick();
        }
        Assert.Equal(saved, SStorage.Inst.LoadFile("save.dat"));

        host.Pass(1);
        player.Tick();
        Assert.Equal(4, PbSave.Parser.ParseFrom(SStorage.Inst.LoadFile("save.dat")).Player.Life);
    }

    [Fact]
    public void A_database_in_use_is_not_taken_for_a_damaged_one()
    {
        SCommandService.Inst.Start();
        Assert.True(SCommandService.Inst.CmdLevelUnlockBox(new(), "b"));
        // Closes the server's database, so that the next use of DBGame has to open the file again.
        SServer.Inst.Dispose();

        var path = SStorage.Inst.GetPath("game.db");
        using (var other = new SQLiteConnection(path))
        {
            // In WAL mode an exclusive transaction would still let others read, so the journal
            // mode is changed first.
            other.ExecuteScalar<string>("PRAGMA journal_mode=DELETE");
            other.Execute("BEGIN EXCLUSIVE");
            Assert.Throws<SQLiteException>(() => SServer.Inst.DBGame);
        }

        // The lock went with the other connection. The same file must open now and still hold the
        // command.
        Assert.Single(SCommandService.Inst.GetCommands(10));
        Assert.False(File.Exists(path + ".damaged"));
    }

    [Fact]
    public void A_database_that_can_only_be_read_is_played_without()
    {
        // They write everywhere.
        if (OperatingSystem.IsWindows() || Environment.IsPrivilegedProcess) return;
        SCommandService.Inst.Start();
        var (game, folder) = (SStorage.Inst.GetPath("game.db"), SStorage.Inst.GetPath("read"));
        Directory.CreateDirectory(folder);
        // Recent writes may be in the WAL file alone, so it is copied too.
        foreach (var suffix in (string[])["", "-wal"])
        {
            File.Copy(game + suffix, Path.Combine(folder, "game.db") + suffix);
            File.SetUnixFileMode(Path.Combine(folder, "game.db") + suffix, UnixFileMode.UserRead);
        }
        // Without the execute right the files in the folder could not be reached at all.
        File.SetUnixFileMode(folder, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        try
        {
            using var database = SDatabase.Open(Path.Combine(folder, "game.db"));
            database.CreateTable<SCommand>();
            Assert.Equal(1, database.Insert(new SCommand(1, "a", [])));
        }
        finally
        {
            // Files can be deleted from the folder only when it is writable again.
            File.SetUnixFileMode(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        }
    }
}
