using tern.Game;

namespace Tern.Gallery;

/// <summary>The game's texts in one language, or each in the language that needs the most room.</summary>
internal sealed class LongestTexts
{
    private readonly Dictionary<string, string> texts = [];

    public LongestTexts(string packaged, string? language)
    {
        foreach (var file in Directory.EnumerateFiles(Path.Combine(packaged, "Localization"), $"{language ?? "*"}.csv"))
            foreach (var (key, text) in STextTable.Parse(File.ReadAllText(file)))
                if (!texts.TryGetValue(key, out var known) || known.Length < text.Length) texts[key] = text;
    }

    /// <summary>Places for numbers are filled, as screens do.</summary>
    public string Find(string key) => texts.GetValueOrDefault(key, key).Replace("{0}", "48").Replace("{1}", "5");
}
