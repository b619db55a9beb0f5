using Google.Protobuf;
using tern.Game;
using Tern.Pbs;

namespace Tern.Pack;

/// <summary>Packs the game's configuration and the server's settings once every name in them leads somewhere.</summary>
public sealed class ConfigStep : IPackStep
{
    public string Name => "config";

    public IReadOnlyList<string> Sources => ["config", "text/en.csv", "levels", "art"];

    public void Run(PackContext context)
    {
        if (ConfigSource.Read(context, new ContentNames(context)) is not { } config)
            return;
        Write(SGameConfig.SaveName, config.Game);
        Write(SServerConfig.SaveName, config.Server);
        // Levels ship with the configuration that names them, and share its version.
        var levels = new PbLevelVersionPackage { Version = config.Game.Version };
        Write(SDefaultLevelVersionPackage.SaveName, levels);
        Write(SLevelVersionPackage.SaveName, levels);

        void Write(string name, IMessage message) => File.WriteAllBytes(context.Target(name), message.ToByteArray());
    }
}

/// <summary>Ships the texts of every language once they agree with each other.</summary>
public sealed class TextStep : IPackStep
{
    public string Name => "text";

    public IReadOnlyList<string> Sources => ["text"];

    public void Run(PackContext context)
    {
        TextSource.Check(context);
        foreach (var language in SLocalization.EnableLanguages)
            File.Copy(context.Source($"text/{language}.csv"), context.Target($"Localization/{language}.csv"), true);
    }
}
