using Google.Protobuf;

namespace Tern.GameServer;

/// <summary>
/// The configuration and levels of this world, as they are sent to games that hold others. They lie in the packed content;
/// whoever runs a world for several games puts newer files there.
/// </summary>
public sealed class WorldContent(SFolders folders)
{
    private readonly Lazy<PbLevelVersionPackage> levelVersion = new(() => Read(folders, PbLevelVersionPackage.Parser, SLevelVersionPackage.SaveName));
    private readonly Lazy<PbLevelVersionPackage> defaultVersion = new(() => Read(folders, PbLevelVersionPackage.Parser, SDefaultLevelVersionPackage.SaveName));
    private readonly Lazy<List<(string Number, PbLevelConfig Level)>> levels = new(() => [.. ReadLevels(folders)]);
    private PbGameConfig? game;
    private PbServerConfig? server;

    public PbGameConfig Game => game ??= Read(folders, PbGameConfig.Parser, SGameConfig.SaveName);

    public PbServerConfig Server => server ??= Read(folders, PbServerConfig.Parser, SServerConfig.SaveName);

    public PbLevelVersionPackage LevelVersion => levelVersion.Value;

    public PbLevelVersionPackage DefaultLevelVersion => defaultVersion.Value;

    internal void Publish(PbGameConfig? newGame, PbServerConfig? newServer = null)
    {
        if (newGame != null) SGameConfig.Inst.Setup(game = newGame);
        if (newServer != null) SServerConfig.Inst.Update(server = newServer);
    }

    /// <summary>The levels that are newer than a version, in an order that stays.</summary>
    public IEnumerable<(string Number, PbLevelConfig Level)> LevelsSince(int version) =>
        levels.Value.Where(level => level.Level.Version.Num > version);

    private static T Read<T>(SFolders folders, MessageParser<T> parser, string name) where T : class, IMessage<T>, new() =>
        SafeFile.Read(Path.Combine(folders.Packaged, name), parser.ParseFrom) ?? new T();

    private static IEnumerable<(string, PbLevelConfig)> ReadLevels(SFolders folders)
    {
        foreach (var path in Directory.EnumerateFiles(Path.Combine(folders.Packaged, "levels"), "*.dat").Order(StringComparer.Ordinal))
            if (File.ReadAllBytes(path) is { Length: > 0 } bytes && PbLevelConfig.Parser.ParseFrom(bytes) is { Version: not null } level)
                yield return (Path.GetFileNameWithoutExtension(path), level);
    }
}
