using Google.Protobuf;

namespace tern.Game;

// Level layouts, one file each, and the walls they stand before.
public sealed partial class SGameConfig
{
    /// <summary>Walls in the order in which levels pass them, five levels each.</summary>
    public IReadOnlyList<string> EnableLevelWalls { get; } = ["w5", "w2", "w3", "w11", "w13", "w14", "w15"];

    private readonly Dictionary<string, SLevelConfig> levels = [];

    /// <summary>
    /// The file of a level, or none for a number that may not name a file: numbers also come from servers, and only
    /// letters, digits, "-" and "_" are safe in a path.
    /// </summary>
    public static string? LevelPath(string? aLevelNumber) =>
        !string.IsNullOrEmpty(aLevelNumber) && aLevelNumber.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_')
            ? $"levels/{aLevelNumber}.dat"
            : null;

    public static bool LevelExists(string? aLevelNumber) =>
        LevelPath(aLevelNumber) is { } path && (SPkgStorage.Inst.FileExists(path) || SStorage.Inst.FileExists(path));

    /// <summary>The layout of a level: the packaged one, or the synced one unless that is older.</summary>
    public async Task<SLevelConfig?> FindLevel(string aLevelNumber)
    {
        if (levels.TryGetValue(aLevelNumber, out var level))
            return level;
        if (LevelPath(aLevelNumber) is not { } path)
        {
            logger.ErrorFormat("Level Config {0} is not exists", aLevelNumber);
            return null;
        }

        SLevelConfig? packaged = null;
        if (await SStoredMessage.LoadPackaged(PbLevelConfig.Parser, path, logger, IsPlayable) is { } shipped)
        {
            packaged = new SPackageLevelConfig();
            packaged.Setup(shipped);
            LogLevel("Load level config {0} from package: {1}({2}) At: {3}", aLevelNumber, packaged.version);
        }
        SLevelConfig? cached = null;
        if (SStoredMessage.Load(PbLevelConfig.Parser, path, IsPlayable) is { } synced)
        {
            cached = new SCacheLevelConfig();
            cached.Setup(synced);
            LogLevel("Load level config {0} from cache: {1}({2}) At: {3}", aLevelNumber, cached.version);
        }

        (level, var choice) = (packaged, cached) switch
        {
            (null, null) => (null, ""),
            (_, null) => (packaged, "Level Config {0} Package version only"),
            (null, _) => (cached, "Level Config {0} Cache version only"),
            _ when cached.version.Num < packaged.version.Num => (packaged, "Level Config {0} Package version.num > Cache version.num"),
            _ => (cached, "Level Config {0} Package version.num <= Cache version.num"),
        };
        if (level is null)
        {
            logger.ErrorFormat("Level Config {0} is not exists", aLevelNumber);
            return null;
        }
        logger.DebugFormat(choice, aLevelNumber);
        return levels[aLevelNumber] = level;
    }

    /// <summary>Keeps a layout that a server sent; the next look at this level reads it. False when it cannot be played.</summary>
    public bool UpdateLevel(string aLevelNumber, PbLevelConfig? aPbData)
    {
        if (aPbData is null)
            return false;
        if (LevelPath(aLevelNumber) is not { } path || !IsPlayable(aPbData))
        {
            logger.WarnFormat("The level \"{0}\" has no usable number, version or boxes and is left out.", aLevelNumber);
            return false;
        }
        SStorage.Inst.TrySaveFile(path, aPbData.ToByteArray());
        var version = new SVersion();
        version.Setup(aPbData.Version);
        LogLevel("Update Level {0}: {1}({2}) At: {3}", aLevelNumber, version);
        levels.Remove(aLevelNumber);
        return true;
    }

    /// <summary>The wall of that name, else "w5".</summary>
    public SWallConfig? FindWall(string aUid) => Walls.GetValueOrDefault(aUid) ?? Walls.GetValueOrDefault("w5");

    /// <summary>The wall of a level by the number that players see.</summary>
    public SWallConfig? FindLevelWall(int aLevelId) => FindWall(EnableLevelWalls[Math.Max(aLevelId - 1, 0) / 5 % EnableLevelWalls.Count]);

    /// <summary>The wall that follows in the cycle.</summary>
    public SWallConfig? NextWall(string aUid)
    {
        var position = Math.Max(EnableLevelWalls.ToList().IndexOf(aUid), 0);
        return FindWall(EnableLevelWalls[(position + 1) % EnableLevelWalls.Count]);
    }

    private static bool IsPlayable(PbLevelConfig aPbData)
    {
        if (SLevelCheck.Breaks(aPbData).FirstOrDefault() is not { } fault)
            return true;
        logger.ErrorFormat("The layout \"{0}\" cannot be played: {1}.", aPbData.Number, fault);
        return false;
    }

    private static void LogLevel(string format, string number, SVersion version) =>
        logger.DebugFormat(format, number, version.Num, version.V, STime.ToLocalString(version.At));
}
