using SQLite;

namespace tern.Game;

/// <summary>Opens databases so that a damaged or blocked file never keeps anybody from playing.</summary>
public static class SDatabase
{
    private const string Memory = ":memory:";

    private static readonly ILog logger = LogManager.GetLogger(typeof(SDatabase));

    /// <summary>
    /// A file that is no sound database is set aside for a new one; one that is only in use is not. Where nothing can be
    /// written the game is played with a database in memory.
    /// </summary>
    public static SQLiteConnection Open(string path)
    {
        try
        {
            if (!SafeFile.IsBlocked(path) && Connect(path) is { } sound)
                return sound;
            logger.Error($"{Path.GetFileName(path)} is damaged and set aside.");
            SafeFile.SetAside(path, path);
            foreach (var suffix in (string[])["-journal", "-wal", "-shm"])
                File.Delete(path + suffix);
            return Connect(path) ?? Connect(Memory)!;
        }
        catch (Exception error) when (error is SQLiteException { Result: not SQLite3.Result.Busy } or IOException or UnauthorizedAccessException)
        {
            logger.Error($"{Path.GetFileName(path)} cannot be written: what it holds is kept only until the game ends.", error);
            return Connect(Memory)!;
        }
    }

    /// <summary>Writes a table anew, after it has refused a row or would not let go of one.</summary>
    public static void Rebuild<T>(this SQLiteConnection connection) where T : new() => connection.RunInTransaction(() =>
    {
        var rows = connection.Table<T>().ToList();
        connection.DropTable<T>();
        connection.CreateTable<T>();
        logger.DebugFormat("Rebuild {0} Count: {1}, Insert Count: {2}", typeof(T).Name, rows.Count, connection.InsertAll(rows, false));
    });

    /// <summary>None when the file is damaged.</summary>
    private static SQLiteConnection? Connect(string path)
    {
        // What it writes beside the file gets the same rights. Players and keys are nobody else's business.
        if (path != Memory) SafeFile.Close(path);
        var connection = new SQLiteConnection(path) { BusyTimeout = TimeSpan.FromSeconds(1) };
        try
        {
            // One game has the file for itself. Sharing would take memory from the disk, which a full one refuses.
            connection.ExecuteScalar<string>("PRAGMA locking_mode=EXCLUSIVE");
            if (connection.ExecuteScalar<string>("PRAGMA quick_check(1)") == "ok")
            {
                // Commands are stored in the middle of play: with a write-ahead log each costs one flush instead of several.
                connection.EnableWriteAheadLogging();
                // A file that can only be read is opened all the same, and would refuse the first change.
                connection.Execute("BEGIN IMMEDIATE");
                connection.Execute("COMMIT");
                return connection;
            }
        }
        catch (SQLiteException error)
        {
            connection.Dispose();
            if (error.Result is not (SQLite3.Result.Corrupt or SQLite3.Result.NonDBFile))
                throw;
        }
        connection.Dispose();
        return null;
    }
}
