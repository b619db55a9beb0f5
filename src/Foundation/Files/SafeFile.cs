using tern.Log;

namespace Quill.Common;

/// <summary>
/// Whole files that survive a crash: the new content is written beside the old, flushed, and put in its place in one
/// step; the old content stays as the one backup, which reading falls back to.
/// </summary>
public static class SafeFile
{
    private const string NewSuffix = ".new";
    private const string BackupSuffix = ".bak";
    private const string DamagedSuffix = ".damaged";
    private static readonly ILog logger = LogManager.GetLogger(typeof(SafeFile));

    public static void Write(string path, ReadOnlySpan<byte> bytes, bool secret = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var next = path + NewSuffix;
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (secret && !OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var file = new FileStream(next, options))
        {
            file.Write(bytes);
            file.Flush(true);
        }
        // An emptied file is no state worth a backup: the good one behind it stays.
        if (File.Exists(path) && new FileInfo(path).Length > 0) File.Replace(next, path, path + BackupSuffix, true);
        else File.Move(next, path, true);
    }

    /// <summary>The whole file, else its backup; none when neither holds anything.</summary>
    public static byte[]? Read(string path)
    {
        if (ReadWhole(path) is { } bytes) return bytes;
        if (ReadWhole(path + BackupSuffix) is not { } backup) return null;
        logger.Warn($"{Path.GetFileName(path)} is empty or gone: its backup is taken.");
        return backup;
    }

    /// <summary>
    /// Reads what <paramref name="parse"/> understands: a damaged file is set aside and its backup taken. None when
    /// there is nothing good.
    /// </summary>
    public static T? Read<T>(string path, Func<byte[], T?> parse) where T : class
    {
        foreach (var candidate in (string[])[path, path + BackupSuffix])
        {
            if (ReadWhole(candidate) is not { } bytes) continue;
            try
            {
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
            SetAside(candidate, path + DamagedSuffix);
        }
        return null;
    }

    /// <summary>A file that was set aside lives on in its backup.</summary>
    public static bool Exists(string path) => File.Exists(path) || File.Exists(path + BackupSuffix);

    /// <summary>Deletes the file with its backup, or it would come back.</summary>
    public static bool Delete(string path)
    {
        var existed = File.Exists(path);
        foreach (var suffix in (string[])["", BackupSuffix, NewSuffix, DamagedSuffix]) File.Delete(path + suffix);
        return existed;
    }

    private static byte[]? ReadWhole(string path)
    {
        if (!File.Exists(path)) return null;
        var bytes = File.ReadAllBytes(path);
        return bytes.Length == 0 ? null : bytes;
    }

    private static void SetAside(string path, string aside)
    {
        try
        {
            File.Move(path, aside, true);
        }
        catch (IOException e)
        {
            logger.Warn($"{Path.GetFileName(path)} could not be set aside.", e);
        }
    }
}
