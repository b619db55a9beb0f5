using System.Globalization;
using System.Text;

namespace Tern.GameServer;

/// <summary>The few texts that the server itself writes to players, in their language.</summary>
public sealed class WorldTexts(string packaged)
{
    private readonly Dictionary<string, Dictionary<string, string>> languages = [];

    /// <param name="key">The text.</param>
    /// <param name="language">The player's; none where it is unknown: then that of this machine.</param>
    public string Find(string key, string? language) =>
        In(SLocalization.EnableLanguages.Contains(language) ? language! : SLocalization.GetCultureInfoByLanguage(CultureInfo.CurrentUICulture).Name)
            .GetValueOrDefault(key, key);

    private Dictionary<string, string> In(string language)
    {
        if (languages.TryGetValue(language, out var texts)) return texts;
        var path = Path.Combine(packaged, "Localization", language + ".csv");
        return languages[language] = File.Exists(path) ? STextTable.Parse(File.ReadAllText(path, Encoding.UTF8)) : [];
    }
}
