namespace Quill.Common;

/// <summary>
/// Whole files that survive a crash: the new content is written beside the old, flushed, and put in its place in one
/// step; the old content stays as the one backup, which reading falls back to. What stands in the way is moved aside.
/// </summary>
public static class SafeFile
{
    private const string NewSuffix = ".new";

    /// <summary>Ends the name of the backup.</summary>
    public const string BackupSuffix = ".bak";

    private const string DamagedSuffix = ".damaged";
    private const UnixFileMode OwnersFile = UnixFileMode.UserRead | UnixFileMode.UserWrite;
    private static readonly ILog logger = LogManager.GetLogger(typeof(SafeFile));
    private static readonly SPerHost<HashSet<string>> lost = new(static _ => []);

    /// <param name="path">The file.</param>
    /// <param name="bytes">Its new content.</param>
    /// <param name="secret">Only the player can read it. Much else is worth nothing without it, so its first version has a backup, too.</param>
    public static void Write(string path, ReadOnlySpan<byte> bytes, bool secret = false)
    {
        MakeFolder(Path.GetDirectoryName(Path.GetFullPath(path))!);
        foreach (var suffix in (string[])["", NewSuffix, BackupSuffix])
            if (IsBlocked(path + suffix)) SetAside(path + suffix, path);
        var next = path + NewSuffix;
        WriteThrough(next, bytes, secret);
        // An emptied file is no state worth a backup: the good one behind it stays.
        if (File.Exists(path) && new FileInfo(path).Length > 0) File.Replace(next, path, path + BackupSuffix, true);
        else File.Move(next, path, true);
        if (secret && !File.Exists(path + BackupSuffix)) WriteThrough(path + BackupSuffix, bytes, secret);
    }

    /// <summary>Writes what the file doesn't hold yet. A full disk refuses also what would change nothing.</summary>
    public static void Update(string path, ReadOnlySpan<byte> bytes, bool secret = false)
    {
        if (!File.Exists(path) || !bytes.SequenceEqual(File.ReadAllBytes(path))) Write(path, bytes, secret);
    }

    /// <summary>The whole file, else its backup; none when neither holds anything.</summary>
    public static byte[]? Read(string path) => Read(path, static bytes => bytes);

    /// <summary>
    /// Reads what <paramref name="parse"/> understands: a damaged or unreadable file is set aside and its backup taken.
    /// None when there is nothing good.
    /// </summary>
    public static T? Read<T>(string path, Func<byte[], T?> parse) where T : class
    {
        var existed = false;
        foreach (var candidate in (string[])[path, path + BackupSuffix])
        {
            if (!File.Exists(candidate)) continue;
            existed = true;
            try
            {
                var bytes = File.ReadAllBytes(candidate);
                if (bytes.Length == 0) continue;
                if (parse(bytes) is { } good)
                {
                    if (candidate != path) logger.Warn($"{Path.GetFileName(path)} has no good content: its backup is taken.");
                    return good;
                }
            }
            catch (Exception e)
            {
                logger.Error($"{Path.GetFileName(candidate)} is damaged and set aside.", e);
            }
            SetAside(candidate, path);
        }
        if (existed && SHost.CurrentOrNone is { } host) lock (lost) lost.Of(host).Add(path);
        return null;
    }

    /// <summary>The file was there in this run, and no copy of it could be read.</summary>
    public static bool IsLost(string path)
    {
        lock (lost) return lost.Current.Contains(path);
    }

    /// <summary>A file that was set aside lives on in its backup.</summary>
    public static bool Exists(string path) => File.Exists(path) || File.Exists(path + BackupSuffix);

    /// <summary>Deletes the file with its backup, or it would come back, and with all that was set aside of it.</summary>
    public static bool Delete(string path)
    {
        var existed = File.Exists(path);
        // Where the folder is missing, File.Delete fails.
        if (!Directory.Exists(Path.GetDirectoryName(Path.GetFullPath(path)))) return false;
        foreach (var suffix in (string[])["", BackupSuffix, NewSuffix]) File.Delete(path + suffix);
        foreach (var aside in Asides(path).TakeWhile(File.Exists)) File.Delete(aside);
        return existed;
    }

    /// <summary>
    /// Moves something out of the way of new content, so that somebody can still look at it: beside
    /// <paramref name="path"/>, under a name that nothing has yet.
    /// </summary>
    public static void SetAside(string unusable, string path)
    {
        var aside = Asides(path).First(static name => !Path.Exists(name));
        try
        {
            if (Directory.Exists(unusable)) Directory.Move(unusable, aside);
            else File.Move(unusable, aside);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            logger.Warn($"{Path.GetFileName(unusable)} could not be set aside.", e);
        }
    }

    /// <summary>A folder stands in the place of a file, or a link that leads nowhere.</summary>
    public static bool IsBlocked(string path) =>
        Directory.Exists(path) || new FileInfo(path) is { LinkTarget: not null } link && link.ResolveLinkTarget(true) is not { Exists: true };

    /// <summary>
    /// Makes a folder where there is none; a file in its place is set aside. The folder is its owner's alone: sooner or later a
    /// secret lies in it.
    /// </summary>
    public static void MakeFolder(string path)
    {
        if (File.Exists(path)) SetAside(path, path);
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(path);
        else Directory.CreateDirectory(path, OwnersFile | UnixFileMode.UserExecute);
    }

    /// <summary>Keeps everybody else from a file that another library fills, as a database. An empty one stands there if none does.</summary>
    public static void Close(string path)
    {
        if (!File.Exists(path)) Open(path, FileMode.CreateNew, true).Dispose();
        if (OperatingSystem.IsWindows() || File.GetUnixFileMode(path) == OwnersFile) return;
        try
        {
            File.SetUnixFileMode(path, OwnersFile);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            logger.Warn($"This disk knows no rights: others may read {Path.GetFileName(path)}.", e);
        }
    }

    private static IEnumerable<string> Asides(string path) =>
        Enumerable.Range(1, int.MaxValue - 1).Select(number => path + DamagedSuffix + (number == 1 ? "" : number));

    private static void WriteThrough(string path, ReadOnlySpan<byte> bytes, bool secret)
    {
        using var file = Open(path, FileMode.Create, secret);
        file.Write(bytes);
        file.Flush(true);
    }

    private static FileStream Open(string path, FileMode mode, bool secret)
    {
        var options = new FileStreamOptions { Mode = mode, Access = FileAccess.Write };
        if (secret && !OperatingSystem.IsWindows()) options.UnixCreateMode = OwnersFile;
        return new FileStream(path, options);
    }
}
