using SQLite;
using SQLitePCL;

namespace tern.Game;

/// <summary>
/// A database that a damaged, blocked or full disk never keeps anybody from playing with. What is changed in one step is kept whole or
/// not at all.
/// </summary>
public sealed class SDatabase : SQLiteConnection
{
    private const string Memory = ":memory:";

    private static readonly ILog logger = LogManager.GetLogger(typeof(SDatabase));

    // Steps within steps. The library counts, too, but takes one for ended whose end has failed: SQLite has it still open then, and
    // all that follows would be a part of it and never be kept.
    private int steps;

    private SDatabase(string path) : base(path)
    {
    }

    /// <summary>Nothing could be written: what it holds is gone with the program.</summary>
    public bool IsInMemory => DatabasePath == Memory;

    /// <summary>Counts the rows that were ever changed.</summary>
    public int Changes => raw.sqlite3_total_changes(Handle);

    private bool IsInStep => raw.sqlite3_get_autocommit(Handle) == 0;

    /// <summary>
    /// A file that is no sound database is set aside for a new one; one that is only in use is not. Where nothing can be
    /// written the game is played with a database in memory.
    /// </summary>
    public static SDatabase Open(string path)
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

    /// <summary>The disk has refused something, whatever was to be done: the same may succeed later.</summary>
    public static bool IsRefusal(Exception error) => error is SQLiteException
    {
        Result: SQLite3.Result.Full or SQLite3.Result.IOError or SQLite3.Result.ReadOnly or SQLite3.Result.CannotOpen or SQLite3.Result.NoMem
            or SQLite3.Result.Busy or SQLite3.Result.Locked or SQLite3.Result.Abort or SQLite3.Result.Interrupt,
    };

    /// <summary>
    /// Keeps all that the work changes, or nothing of it when the work or the disk fails. Within another step it is a part that can
    /// fail by itself; the whole is kept with the outermost.
    /// </summary>
    public void InOneStep(Action work)
    {
        // On some failures SQLite gives up the whole at once. What comes after would be kept alone.
        if (steps > 0 && !IsInStep) throw SQLiteException.New(SQLite3.Result.Abort, "The step that this belongs to has failed.");
        var isPart = steps > 0;
        Execute(isPart ? "savepoint part" : "begin");
        steps++;
        try
        {
            work();
            Execute(isPart ? "release part" : "commit");
        }
        catch
        {
            if (IsInStep) Undo(isPart);
            throw;
        }
        finally
        {
            steps--;
        }
    }

    /// <summary>Writes a table anew, after it has refused a row or would not let go of one.</summary>
    public void Rebuild<T>() where T : new() => InOneStep(() =>
    {
        var rows = Table<T>().ToList();
        Clear<T>();
        logger.DebugFormat("Rebuild {0} Count: {1}, Insert Count: {2}", typeof(T).Name, rows.Count, InsertAll(rows, false));
    });

    /// <summary>Forgets a whole table, however damaged it is.</summary>
    public void Clear<T>() where T : new() => InOneStep(() =>
    {
        DropTable<T>();
        CreateTable<T>();
    });

    private void Undo(bool isPart)
    {
        try
        {
            if (!isPart)
            {
                Execute("rollback");
                return;
            }
            Execute("rollback to part");
            Execute("release part");
        }
        catch (SQLiteException error)
        {
            logger.Error("A step could not be undone.", error);
        }
    }

    /// <summary>None when the file is damaged.</summary>
    private static SDatabase? Connect(string path)
    {
        // What it writes beside the file gets the same rights. Players and keys are nobody else's business.
        if (path != Memory) SafeFile.Close(path);
        var connection = new SDatabase(path) { BusyTimeout = TimeSpan.FromSeconds(1) };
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
