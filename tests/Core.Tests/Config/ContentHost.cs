using System.Text;
using Google.Protobuf;
using Quill.Common;
using Tern.Pbs;

namespace Tern.Tests;

/// <summary>A game with packaged files of the test's own making.</summary>
public sealed class ContentHost : IDisposable
{
    private readonly string packaged = Directory.CreateTempSubdirectory("tern-content-").FullName;

    public ContentHost() => Game = new TestHost(packaged: packaged);

    public TestHost Game { get; }

    public static PbGameConfig Config(string version, int number = 1) => new()
    {
        Version = new PbVersion { V = version, Num = number },
        EventScheduleConfig = new(),
        PurchasesConfig = new(),
    };

    public static PbLevelConfig Level(string version, int number = 1) => new()
    {
        Version = new PbVersion { V = version, Num = number },
        Wall = new(),
        Boxes = { new PbBox { Cols = 3 } },
    };

    /// <summary>Puts a file beside the game, as a build does.</summary>
    public void Package(string name, IMessage message) => Package(name, message.ToByteArray());

    public void Package(string name, string text) => Package(name, Encoding.UTF8.GetBytes(text));

    /// <summary>Puts a file into the player's folder, as an earlier run did.</summary>
    public static void Store(string name, IMessage message) => SStorage.Inst.SaveFile(name, message.ToByteArray());

    private void Package(string name, byte[] bytes)
    {
        var path = Path.Combine(packaged, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, bytes);
    }

    public void Dispose()
    {
        Game.Dispose();
        Directory.Delete(packaged, true);
    }
}
