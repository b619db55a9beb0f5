using System.Globalization;
using System.Text;

namespace tern.Game;

/// <summary>The language of the game and every text in it.</summary>
public sealed class SLocalization : SSingleton<SLocalization>
{
    public static readonly CultureInfo DEFAULT_CULTUREINFO = CultureInfo.GetCultureInfo("en");

    /// <summary>The languages that players can choose, in that order; each has its file in "content/text".</summary>
    public static readonly IReadOnlyList<string> EnableLanguages = ["en", "it", "es", "de", "fr"];

    private const string languageKey = "language";

    // From the device's language to the texts that come nearest; some are planned and not yet enabled.
    private static readonly (string System, string Culture)[] supportLanguages =
    [
        ("en", "en"), ("zh", "zh-TW"), ("zh-Hans", "zh-TW"), ("zh-Hant", "zh-TW"), ("it", "it"), ("ru", "ru"), ("es", "es"), ("de", "de"), ("fr", "fr"), ("ar", "ar"),
    ];

    // Screens ask for the language all the time.
    private static readonly SPerHost<HashSet<string>> warned = new(static _ => []);

    private readonly Dictionary<string, Dictionary<string, string>> texts = [];
    private readonly HashSet<string> missing = [];
    private CultureInfo current = DEFAULT_CULTUREINFO;

    /// <summary>The language to use: the one chosen on this server, else the device's, else English.</summary>
    public CultureInfo CultureInfo =>
        Settings.GetString(languageKey, "") is { Length: > 0 } chosen ? GetCultureInfoByLanguage(chosen) : GetCultureInfo();

    public string Language => CultureInfo.Name;

    /// <summary>The language in use.</summary>
    public string Code => current.Name;

    public static CultureInfo GetCultureInfo() => GetCultureInfoByLanguage(CultureInfo.CurrentUICulture);

    public static CultureInfo GetCultureInfoByLanguage(CultureInfo aLanguage, CultureInfo? aDefault = null)
    {
        aDefault ??= DEFAULT_CULTUREINFO;
        if (aLanguage.Name.Length == 0)
        {
            WarnOnce("The system language of this application is Unknown");
            return aDefault;
        }
        for (var language = aLanguage; language.Name.Length > 0; language = language.Parent)
        {
            if (supportLanguages.FirstOrDefault(pair => pair.System == language.Name).Culture is { } culture && EnableLanguages.Contains(culture))
                return CultureInfo.GetCultureInfo(culture);
        }
        WarnOnce($"The system language: {aLanguage.EnglishName} of this application is not support!");
        return aDefault;
    }

    public static CultureInfo GetCultureInfoByLanguage(string aLanguageName)
    {
        if (string.IsNullOrEmpty(aLanguageName))
            return DEFAULT_CULTUREINFO;
        if (supportLanguages.FirstOrDefault(pair => pair.Culture == aLanguageName).System is { } system)
            return GetCultureInfoByLanguage(CultureInfo.GetCultureInfo(system));
        WarnOnce($"The language: {aLanguageName} of this application is not support");
        return DEFAULT_CULTUREINFO;
    }

    /// <summary>Reads the texts of every language, so that a change of language needs no wait.</summary>
    public async Task Init()
    {
        current = CultureInfo;
        foreach (var language in EnableLanguages)
        {
            var name = $"Localization/{language}.csv";
            if (SPkgStorage.Inst.FileExists(name))
                texts[language] = STextTable.Parse(Encoding.UTF8.GetString(await SPkgStorage.Inst.LoadFile(name)));
            else
                logger.ErrorFormat("The texts \"{0}\" are missing.", name);
        }
        logger.DebugFormat("Init Language: {0}", Code);
    }

    public void SetLanguage(string aLanguageName)
    {
        Choose(GetCultureInfoByLanguage(aLanguageName));
        logger.DebugFormat("Set Language With Name: {0} -> {1}", aLanguageName, Code);
    }

    public void SetLanguage(CultureInfo aLanguage)
    {
        Choose(GetCultureInfoByLanguage(aLanguage));
        logger.DebugFormat("Set Language With System: {0}", Code);
    }

    /// <summary>The text in the language in use, else in English. A key without any text is an error and comes back itself.</summary>
    public string GetText(string aKey)
    {
        if (FindText(aKey) is { } text)
            return text;
        if (missing.Add(aKey))
            logger.ErrorFormat("There is no text \"{0}\".", aKey);
        return aKey;
    }

    public string? FindText(string aKey) =>
        texts.GetValueOrDefault(Code)?.GetValueOrDefault(aKey) ?? texts.GetValueOrDefault(DEFAULT_CULTUREINFO.Name)?.GetValueOrDefault(aKey);

    public string GetFormattedText(string aKey, params object?[] aValues) => string.Format(current, GetText(aKey), aValues);

    public bool GetBoolean(string aKey) => Get<bool>(aKey);
    public int GetInt(string aKey) => Get<int>(aKey);
    public long GetLong(string aKey) => Get<long>(aKey);
    public float GetFloat(string aKey) => Get<float>(aKey);
    public double GetDouble(string aKey) => Get<double>(aKey);

    private static Preferences Settings => SDefine.SettingPreferences;

    private static void WarnOnce(string line)
    {
        if (warned.Current.Add(line))
            logger.Warn(line);
    }

    private T? Get<T>(string aKey) where T : IParsable<T> => T.TryParse(FindText(aKey), CultureInfo.InvariantCulture, out var value) ? value : default;

    private void Choose(CultureInfo culture)
    {
        current = culture;
        Settings.SetString(languageKey, culture.Name);
        Settings.Save();
    }
}
