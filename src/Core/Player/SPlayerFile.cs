using Google.Protobuf;
using SQLite;
using Tern.Local;

namespace tern.Game;

/// <summary>Where the player is kept between two runs: on a device in a file, at a server with the account.</summary>
public interface IPlayerStore
{
    /// <summary>The last whole state; none for a new player.</summary>
    PbSave? Load();

    /// <summary>Fails with an <see cref="IOException"/> or <see cref="UnauthorizedAccessException"/> when it cannot be written.</summary>
    void Save(PbSave aSave);

    /// <summary>The same while the game goes on. Who asks <see cref="HasFailed"/> learns how it went.</summary>
    void SaveLater(PbSave aSave) => Save(aSave);

    /// <summary>What was to be saved later could not be written.</summary>
    bool HasFailed => false;

    void Delete();
}

/// <summary>
/// The file "save.dat". Each command leaves a copy of the player beside itself in the database, in the same transaction;
/// the file follows a moment later. At the start the later of both counts.
/// </summary>
public sealed class SPlayerFile : IPlayerStore
{
    private const string SaveName = "save.dat";
    private const string LeftPrefix = "left-";
    private const int LeftKept = 5;
    private static readonly ILog logger = LogManager.GetLogger(typeof(SPlayerFile));
    private static readonly SPerHost<Slot> hosts = new(static _ => new Slot());

    // The digest of what the file holds, once this run has written it.
    private string prevSaveMd5 = "";
    private Task? writing;

    public static IPlayerStore Current
    {
        get => hosts.Current.Store;
        set => hosts.Current.Store = value;
    }

    /// <summary>There was a player, of whom no copy could be read.</summary>
    public static bool IsLost => hosts.Current.IsLost;

    public bool HasFailed => writing is { IsFaulted: true };

    public PbSave? Load()
    {
        FinishWriting();
        prevSaveMd5 = "";
        var file = SStoredMessage.Load(PbSave.Parser, SaveName, IsWhole);
        var copy = SSaveCopy.Load();
        if (copy != null && IsWhole(copy) && (file == null || StampOf(copy).Number > StampOf(file).Number)) return copy;
        // Without the copy nobody knows what the last moment has brought.
        if (copy == null) file?.MergeFrom(new PbSaveStamp { ServerKnowsMore = true }.ToByteArray());
        hosts.Current.IsLost = file == null && SStorage.Inst.IsLost(SaveName);
        return file;
    }

    public void Save(PbSave aSave)
    {
        FinishWriting();
        Write(aSave, static bytes => SStorage.Inst.SaveFile(SaveName, bytes));
    }

    public void SaveLater(PbSave aSave)
    {
        if (HasFailed)
        {
            Save(aSave);
            return;
        }
        var path = SStorage.Inst.GetPath(SaveName);
        Write(aSave, bytes => writing = SHost.Current.Disk.Add(() => SafeFile.Write(path, bytes)));
    }

    public void Delete()
    {
        // A file that comes late would bring the player back.
        FinishWriting();
        SStorage.Inst.DeleteFile(SaveName);
    }

    /// <summary>
    /// Copies all that is the player's at this server into a folder of its own, before another player takes their place: put back, it
    /// makes them the player again. The last few of these stay.
    /// </summary>
    /// <returns>False when the disk refuses the copy.</returns>
    public static bool SetAside() => SetAside(out _);

    /// <param name="folder">With the copy; below the player's own.</param>
    internal static bool SetAside(out string folder)
    {
        SHost.Current.Disk.Finish();
        folder = $"{LeftPrefix}{STime.NowAt():D10}";
        // A second reset at once has nothing left that is worth a copy.
        if (!SStorage.Inst.FileExists(SaveName) || Directory.Exists(SStorage.Inst.GetPath(folder))) return true;
        try
        {
            SStorage.Inst.BackUp(folder, LeftPrefix);
            if (SGlobalStorage.Inst.LoadFile(Preferences.FileName) is { } settings) SStorage.Inst.SaveFile($"{folder}/{Preferences.FileName}", settings);
            foreach (var old in Directory.GetDirectories(SStorage.Inst.GetPath(""), LeftPrefix + "*").Order(StringComparer.Ordinal).SkipLast(LeftKept))
                Directory.Delete(old, true);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            logger.Error("The player who makes room could not be copied.", error);
            DropHalf(SStorage.Inst.GetPath(folder));
            return false;
        }
    }

    /// <summary>Half a copy brings nobody back, and would only keep a full disk full.</summary>
    private static void DropHalf(string folder)
    {
        try
        {
            if (Directory.Exists(folder)) Directory.Delete(folder, true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            logger.Error("Half a copy stays.", error);
        }
    }

    private void Write(PbSave save, Action<byte[]> write)
    {
        var bytes = save.ToByteArray();
        var md5 = SUtil.ToMD5(bytes);
        if (md5 == prevSaveMd5) return;
        write(bytes);
        prevSaveMd5 = md5;
    }

    private void FinishWriting()
    {
        if (writing == null) return;
        SHost.Current.Disk.Finish();
        if (HasFailed) prevSaveMd5 = "";
        writing = null;
    }

    internal static PbSaveStamp StampOf(PbSave aSave) => PbSaveStamp.Parser.ParseFrom(aSave.ToByteArray());

    private static bool IsWhole(PbSave save) => save.Player is { Lv: > 0 };

    private sealed class Slot
    {
        public IPlayerStore Store = new SPlayerFile();
        public bool IsLost;
    }
}

/// <summary>The player as the last stored command left them.</summary>
[Table("saveCopy")]
public sealed class SSaveCopy
{
    /// <summary>There is one.</summary>
    [PrimaryKey]
    public int Id { get; set; } = 1;
    public byte[] Data { get; set; } = [];

    public static PbSave? Load()
    {
        if (!SServer.HasDatabase) return null;
        try
        {
            var database = SServer.Inst.DBGame;
            database.CreateTable<SSaveCopy>();
            return database.Find<SSaveCopy>(1) is { } copy ? PbSave.Parser.ParseFrom(copy.Data) : null;
        }
        catch (Exception error) when (error is SQLiteException or InvalidProtocolBufferException)
        {
            LogManager.GetLogger(typeof(SSaveCopy)).Error("The copy of the player cannot be read.", error);
            return null;
        }
    }
}
