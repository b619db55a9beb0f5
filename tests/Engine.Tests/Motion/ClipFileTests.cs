namespace Tern.Engine.Tests;

public class ClipFileTests : MotionTest
{
    [Fact]
    public void A_file_builds_on_another_and_gives_anew_what_it_changes()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        File.WriteAllText(Path.Combine(folder, "win.json"), """
            { "parts": { "star": { "at": [1, 2], "shown": false }, "bar": {} },
              "clips": [ { "name": "show", "length": 1 }, { "name": "hide", "length": 2 } ] }
            """);
        File.WriteAllText(Path.Combine(folder, "small.json"), """
            { "from": "win.json", "parts": { "bar": { "in": "star" } }, "clips": [ { "name": "hide", "length": 3 } ] }
            """);
        var file = ClipFile.Open(Path.Combine(folder, "small.json"));
        Assert.Equal(["star", "bar"], file.Parts.Keys);
        Assert.Equal("star", file.Parts["bar"].In);
        Assert.False(file.Parts["star"].Shown);
        Assert.Equal(1, file.Find("show")!.Length);
        Assert.Equal(3, file.Find("hide")!.Length);
        Assert.Same(file, ClipFile.Open(Path.Combine(folder, "small.json")));
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData("""{ "part": "p", "prop": "x", "keys": [[1, 0], [0, 1]] }""", "not in order")]
    [InlineData("""{ "part": "p", "prop": "x", "keys": [] }""", "without keys")]
    [InlineData("""{ "part": "p", "prop": "z", "keys": [[0, 0]] }""", "\"z\"")]
    [InlineData("""{ "part": "p", "prop": "x", "keys": [[0, 0], [1, 1, "softly"]] }""", "\"softly\"")]
    [InlineData("""{ "part": "p", "prop": "tint", "keys": [[0, "red"]] }""", "\"red\"")]
    [InlineData("""{ "part": "p", "prop": "visible", "keys": [[0, 1]] }""", "jump")]
    public void A_fault_is_named_with_its_clip(string track, string fault)
    {
        var error = Assert.Throws<FormatException>(() =>
            Read($$"""{ "clips": [ { "name": "jump", "length": 1, "tracks": [ {{track}} ] } ] }"""));
        Assert.Contains("jump", error.Message);
        Assert.Contains(fault, error.Message);
    }

    [Theory]
    [InlineData("door", 1)]
    [InlineData("lid", 2)]
    [InlineData("other", 3)]
    public void Clips_of_one_name_belong_to_their_animators(string animator, double length)
    {
        var file = Read("""
            { "clips": [ { "name": "Open", "animator": "door", "length": 1 },
                         { "name": "Open", "animator": "lid", "length": 2 }, { "name": "Open", "length": 3 } ] }
            """);
        Assert.Equal(length, file.Find("Open", animator)!.Length);
    }

    [Fact]
    public void All_shipped_clips_can_be_read_and_name_parts_and_clips_that_exist()
    {
        var faults = new List<string>();
        foreach (var path in Directory.GetFiles(Path.Combine(Root(), "content", "motion"), "*.json"))
        {
            var file = ClipFile.Open(path);
            faults.AddRange(file.Parts.Values.Where(part => part.In != null && !file.Parts.ContainsKey(part.In))
                .Select(part => $"{Path.GetFileName(path)}, {part.Name}: {part.In}"));
            foreach (var clip in file.Clips)
            {
                var place = $"{Path.GetFileName(path)}, {clip.Name}: ";
                if (clip.Then != null && file.Find(clip.Then) == null) faults.Add(place + clip.Then);
                // A component of the interface is "self" to its clips.
                faults.AddRange(clip.Tracks.Where(track => track.Part != "self" && !file.Parts.ContainsKey(track.Part))
                    .Select(track => place + track.Part));
            }
        }
        Assert.Empty(faults);
    }

    private static string Root()
    {
        var folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Tern.slnx"))) folder = Path.GetDirectoryName(folder)!;
        return folder;
    }
}
