using tern.Game;

namespace Tern.Gallery;

/// <summary>The game's texts in one language, or each in the language in which it is longest.</summary>
internal sealed class GalleryTexts : IDisposable
{
    private const string Folder = "Localization";

    private readonly string? language;
    private readonly DirectoryInfo? made;

    /// <param name="packaged">The packed content.</param>
    /// <param name="language">One that players can choose; without one the longest texts stand in for English.</param>
    public GalleryTexts(string packaged, string? language)
    {
        (Packaged, this.language) = (packaged, language);
        if (language != null) return;
        made = Directory.CreateTempSubdirectory("tern-gallery-texts-");
        Packaged = made.FullName;
        // Screens set many of their texts themselves, so the game has to find them where it always does.
        foreach (var entry in new DirectoryInfo(packaged).EnumerateFileSystemInfos())
        {
            var link = Path.Combine(Packaged, entry.Name);
            if (entry.Name == Folder) WriteLongest(entry.FullName, Directory.CreateDirectory(link).FullName);
            else if (entry is DirectoryInfo) Directory.CreateSymbolicLink(link, entry.FullName);
            else File.CreateSymbolicLink(link, entry.FullName);
        }
    }

    /// <summary>The content with which the game is to be played.</summary>
    public string Packaged { get; }

    /// <summary>The text of a key where no screen fills its places for numbers.</summary>
    public static string Fill(string key) => SLocalization.Inst.GetText(key).Replace("{0}", "48").Replace("{1}", "5");

    /// <summary>As a player does in the settings; the game remembers it.</summary>
    public void Choose() => SLocalization.Inst.SetLanguage(language ?? SLocalization.DEFAULT_CULTUREINFO.Name);

    public void Dispose() => made?.Delete(true);

    private static void WriteLongest(string from, string to)
    {
        var longest = new Dictionary<string, string>();
        foreach (var file in Directory.EnumerateFiles(from, "*.csv"))
            foreach (var (key, text) in STextTable.Parse(File.ReadAllText(file)))
                if (!longest.TryGetValue(key, out var known) || known.Length < text.Length) longest[key] = text;
        string[] lines = ["key,text", .. longest.Select(static row => $"{Quote(row.Key)},{Quote(row.Value)}")];
        // The game looks for all of its languages.
        foreach (var language in SLocalization.EnableLanguages) File.WriteAllLines(Path.Combine(to, language + ".csv"), lines);
    }

    private static string Quote(string field) => $"\"{field.Replace("\"", "\"\"")}\"";
}
