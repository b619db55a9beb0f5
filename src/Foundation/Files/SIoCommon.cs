using System.Text;
using System.Text.Json;

namespace Quill.Common;

/// <summary>Whole files under one root folder. An empty file counts as missing.</summary>
public abstract class SIoCommon<T> where T : SIoCommon<T>, new()
{
    private static readonly JsonSerializerOptions Json = new() { IncludeFields = true };
    private static readonly SPerHost<T> _instance = new(static _ =>
    {
        var store = new T();
        store.onInit();
        return store;
    });

    protected string rootPath = "";

    public static T Inst => _instance.Current;

    /// <summary>The path of a name below the root; a name that leads out of it is refused.</summary>
    public string GetPath(string name)
    {
        if (rootPath.Length == 0) return name;
        var root = Path.GetFullPath(rootPath + "/");
        var path = Path.GetFullPath(Path.Combine(root, name));
        if (!path.StartsWith(root, StringComparison.Ordinal) && path + Path.DirectorySeparatorChar != root)
            throw new ArgumentException($"\"{name}\" lies outside of its folder.", nameof(name));
        return path;
    }

    public bool FileExists(string name) => SafeFile.Exists(GetPath(name));

    public byte[]? LoadFile(string name) => SafeFile.Read(GetPath(name));

    /// <summary>Reads what can be parsed: a damaged file is set aside for its backup.</summary>
    public TValue? LoadFile<TValue>(string name, Func<byte[], TValue?> parse) where TValue : class =>
        SafeFile.Read(GetPath(name), parse);

    /// <summary>The file was there, and no copy of it could be read.</summary>
    public bool IsLost(string name) => SafeFile.IsLost(GetPath(name));

    public string? LoadString(string name) => LoadFile(name) is { } bytes ? Encoding.UTF8.GetString(bytes) : null;

    public T1? LoadJson<T1>(string name) where T1 : class => LoadFile(name, static bytes => JsonSerializer.Deserialize<T1>(bytes, Json));

    public void SaveFile(string name, ReadOnlySpan<byte> bytes) => Write(name, bytes, false);

    /// <summary>For what a server has as well: a disk that refuses it stops nothing.</summary>
    public void TrySaveFile(string name, ReadOnlySpan<byte> bytes)
    {
        try
        {
            SaveFile(name, bytes);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            LogManager.GetLogger(GetType()).Error($"{name} could not be saved.", e);
        }
    }

    public void SaveString(string name, string text) => SaveFile(name, Encoding.UTF8.GetBytes(text));

    public void SaveJson<T1>(string name, T1 value) => SaveFile(name, JsonSerializer.SerializeToUtf8Bytes(value, Json));

    /// <summary>For what only the player may read.</summary>
    public void SaveSecret<T1>(string name, T1 value) => Write(name, JsonSerializer.SerializeToUtf8Bytes(value, Json), true);

    public bool DeleteFile(string name) => SafeFile.Delete(GetPath(name));

    public void CreateFolder(string path) => SafeFile.MakeFolder(GetPath(path));

    public void CreateFolderByFileName(string name)
    {
        if (Path.GetDirectoryName(GetPath(name)) is { Length: > 0 } folder) SafeFile.MakeFolder(folder);
    }

    /// <summary>Empties the folder; it stays itself.</summary>
    public void DeleteFolder(string path)
    {
        var folder = new DirectoryInfo(GetPath(path));
        if (!folder.Exists) return;
        foreach (var file in folder.GetFiles()) file.Delete();
        foreach (var below in folder.GetDirectories()) below.Delete(true);
    }

    /// <summary>Copies everything below the root into a folder there, before something replaces it.</summary>
    /// <param name="folder">Its name.</param>
    /// <param name="except">Begins the names of folders that stay out, as those of earlier copies.</param>
    public void BackUp(string folder, string except)
    {
        Copy(new DirectoryInfo(GetPath("")), GetPath(folder));

        void Copy(DirectoryInfo from, string to)
        {
            SafeFile.MakeFolder(to);
            foreach (var file in from.GetFiles()) file.CopyTo(Path.Combine(to, file.Name), true);
            foreach (var below in from.GetDirectories())
                if (!below.Name.StartsWith(except, StringComparison.Ordinal)) Copy(below, Path.Combine(to, below.Name));
        }
    }

    protected virtual void onInit()
    {
    }

    private void Write(string name, ReadOnlySpan<byte> bytes, bool secret)
    {
        if (SHost.Current.Folders.KeepsFiles) SafeFile.Write(GetPath(name), bytes, secret);
    }
}

/// <summary>The player's files, kept per game server once one is chosen.</summary>
public sealed class SStorage : SIoCommon<SStorage>
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SStorage));
    private string mainPath = "";

    public void SetFolder(string? aFolder)
    {
        if (string.IsNullOrEmpty(aFolder)) return;
        rootPath = mainPath;
        rootPath = GetPath(aFolder) + "/";
        try
        {
            SafeFile.MakeFolder(rootPath.TrimEnd('/'));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The game can be played; each save tries again.
            logger.Error("The player's folder cannot be made.", e);
        }
    }

    /// <summary>A text that belongs to the program itself.</summary>
    public string? LoadResString(string name) => SResStorage.Inst.LoadString(name);

    protected override void onInit() => rootPath = mainPath = SHost.Current.Folders.Data + "/";
}

/// <summary>The player's files that belong to no server.</summary>
public sealed class SGlobalStorage : SIoCommon<SGlobalStorage>
{
    protected override void onInit() => rootPath = SHost.Current.Folders.Data + "/";
}

/// <summary>The read-only files that ship with the game.</summary>
public sealed class SPkgStorage : SIoCommon<SPkgStorage>
{
    /// <summary>Reads off the main thread, unless the host wants it at once; fails when the file cannot be read.</summary>
    public new async Task<byte[]> LoadFile(string name) =>
        SHost.Current.ReadsAtOnce ? File.ReadAllBytes(GetPath(name)) : await File.ReadAllBytesAsync(GetPath(name));

    protected override void onInit() => rootPath = SHost.Current.Folders.Packaged + "/";
}

/// <summary>Files anywhere, by their full path.</summary>
public sealed class SIO : SIoCommon<SIO>;

/// <summary>Files of the installed program itself.</summary>
public sealed class SResStorage : SIoCommon<SResStorage>
{
    protected override void onInit() => rootPath = AppContext.BaseDirectory + "/Resources/";
}
