namespace Tern.Pack.Tests;

public sealed class PackerTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("tern-pack-").FullName;
    private readonly StringWriter report = new();

    private string Content => Path.Combine(folder, "content");

    private string Output => Path.Combine(folder, "output");

    public void Dispose() => Directory.Delete(folder, true);

    [Fact]
    public void PacksOnlyWhatHasChangedAndDropsWhatIsGone()
    {
        Write("sound/a.wav", "a");
        Write("sound/b.wav", "b");
        Write("fonts/c.ttf", "c");
        Assert.True(Pack(new CopyStep("sound"), new CopyStep("fonts")));
        File.WriteAllText(Path.Combine(Output, "fonts", "c.ttf"), "left alone");

        File.Delete(Path.Combine(Content, "sound", "b.wav"));
        Assert.True(Pack(new CopyStep("sound"), new CopyStep("fonts")));
        Assert.Equal(["a.wav"], Packed("sound"));
        Assert.Equal("left alone", File.ReadAllText(Path.Combine(Output, "fonts", "c.ttf")));

        Assert.True(Pack(new CopyStep("fonts")));
        Assert.Empty(Packed("sound"));
    }

    [Fact]
    public void FailsWithFileAndLineUntilTheSourceIsMended()
    {
        Write("levels.json", "{\n  \"a\": 1,\n  oops\n}");
        Assert.False(Pack(new JsonStep()));
        Assert.Contains($"{Path.Combine(Content, "levels.json")}(3): error PACK", report.ToString());
        Assert.False(Pack(new JsonStep()));
        Write("levels.json", "{}");
        Assert.True(Pack(new JsonStep()));
    }

    private bool Pack(params IPackStep[] steps) => new Packer(Content, Output, report).Run(steps);

    private IEnumerable<string?> Packed(string name) => Directory.GetFiles(Path.Combine(Output, name)).Select(Path.GetFileName);

    private void Write(string name, string text)
    {
        var path = Path.Combine(Content, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    private sealed class JsonStep : IPackStep
    {
        public string Name => "levels";

        public IReadOnlyList<string> Sources => ["levels.json"];

        public void Run(PackContext context) => System.Text.Json.JsonDocument.Parse(File.ReadAllBytes(context.Source("levels.json"))).Dispose();
    }
}
