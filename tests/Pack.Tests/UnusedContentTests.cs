using System.Text;
using System.Text.RegularExpressions;
using tern.Game;

namespace Tern.Pack.Tests;

/// <summary>Whatever nothing names is packed for nobody.</summary>
public sealed partial class UnusedContentTests
{
    private static readonly string[] sources = [.. Files("src", "*.cs"), .. Files("tools/Pack", "*.cs"), .. Files("content/config", "*.json"), .. Files("content/ui", "*.*"),
        .. Files("content/motion", "*.json"), Path.Combine(Repository.Root, "content/art/home/manifest.json")];

    private static readonly string all = string.Join('\n', sources.Select(File.ReadAllText));
    private static readonly HashSet<string> names = [.. Quoted().Matches(all).SelectMany(static text => text.Groups[1].Value.Split(' ', ',')).Select(Last),
        .. Enum.GetNames<EBox3Style>().Select(static style => style.ToLowerInvariant())];

    private static readonly string[] beginnings = [.. names.Where(static name => name.Length > 1 && name[^1] == '.')];

    // Names that the code puts together: a hole takes any word.
    private static readonly Regex[] made = [.. Made().Matches(all).Select(static made => WithHoles(made.Index + 2)).Where(static name => name.Count(char.IsAsciiLetter) > 2)
        .Distinct().Select(static name => new Regex("^" + Regex.Escape(name).Replace("~", @"[\w.]+") + "$"))];

    [Theory]
    [InlineData("content/art", "*.png")]
    [InlineData("content/motion", "*.json")]
    [InlineData("content/sound", "*.wav")]
    [InlineData("content/sound", "*.ogg")]
    public void Every_file_is_named_somewhere(string folder, string kind)
    {
        // The steps in which a collected good breaks go by their number alone, and so does the ladder of a combo.
        Refuse(Files(folder, kind).Where(static file => !file.Contains("collect") && !file.Contains("ClearPlastic") && !IsNamed(Path.GetFileNameWithoutExtension(file)))
            .Select(file => Path.GetRelativePath(Path.Combine(Repository.Root, folder), file)));
    }

    [Fact]
    public void Every_text_is_shown_somewhere()
    {
        var keys = File.ReadLines(Path.Combine(Repository.Root, "content/text/en.csv")).Skip(1).Select(static line => line[..line.IndexOf(',')]);
        Refuse(keys.Where(static key => !all.Contains(key, StringComparison.Ordinal) && !beginnings.Any(key.StartsWith) && !made.Any(name => name.IsMatch(key))));
    }

    private static void Refuse(IEnumerable<string> unused) => Assert.True(!unused.Any(), string.Join(' ', unused));

    private static bool IsNamed(string name) => names.Contains(name) || all.Contains($"SoundId.{name}", StringComparison.Ordinal) || made.Any(pattern => pattern.IsMatch(name));

    private static IEnumerable<string> Files(string folder, string kind) =>
        Directory.EnumerateFiles(Path.Combine(Repository.Root, folder), kind, SearchOption.AllDirectories)
            .Where(static file => !file.Contains($"{Path.DirectorySeparatorChar}obj{Path.DirectorySeparatorChar}") && !file.Contains($"{Path.DirectorySeparatorChar}bin{Path.DirectorySeparatorChar}"));

    /// <summary>The last part of an interpolated name, with a mark in place of each hole.</summary>
    private static string WithHoles(int from)
    {
        var (name, depth) = (new StringBuilder(), 0);
        for (var i = from; all[i] != '\n' && (all[i] != '"' || depth > 0); i++)
        {
            if (all[i] == '{' && depth++ == 0) name.Append('~');
            else if (all[i] == '}') depth--;
            else if (depth == 0) name.Append(all[i]);
        }
        return Last(name.ToString());
    }

    private static string Last(string path) => path[(path.LastIndexOf('/') + 1)..].Replace(".png", "");

    [GeneratedRegex("\"([^\"\n]+)\"")]
    private static partial Regex Quoted();

    [GeneratedRegex("""\$"(?!")""")]
    private static partial Regex Made();
}
