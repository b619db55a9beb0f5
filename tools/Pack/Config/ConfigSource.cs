using Tern.Pbs;

namespace Tern.Pack;

/// <summary>The readable configuration: "server.json" holds the server's settings, all other files together the game's. The levels are listed by their recipes.</summary>
public sealed class ConfigSource
{
    private const string folder = "config";
    private const string serverFile = "server.json";

    public PbGameConfig Game { get; } = new();
    public PbServerConfig Server { get; } = new();

    /// <summary>Reads and checks every file. None when something is wrong, and every mistake is named.</summary>
    public static ConfigSource? Read(PackContext context, IContentNames names)
    {
        var files = Directory.GetFiles(context.Source(folder), "*.json").Select(path => Path.GetFileName(path)).Order(StringComparer.Ordinal);
        var sources = files.Select(file => (IsServer: file == serverFile, Node: SourceNode.Read($"{folder}/{file}", context))).ToList();
        if (sources.Any(source => source.Node is null))
            return null;

        var config = new ConfigSource();
        var reader = new MessageReader(context);
        foreach (var group in sources.GroupBy(source => source.IsServer, source => source.Node!))
            reader.Merge(group.Key ? config.Server : config.Game, SourceNode.Join([.. group]));
        LevelCatalogue.Fill(config.Game, names, context);

        // Names are only looked up once everything that they may mean is read.
        new ConfigReferences(config.Game, names, reader).Check();
        if (context.Errors.Count > 0)
            return null;
        // Games take both from their world whenever it has another version than theirs.
        config.Server.Version = config.Game.Version.V = Stamp.OfMessages(config.Game, config.Server);
        return config;
    }
}
