/*
 * Pairs a feature's key with its place in the hall's recommendations. SServerConfig starts with
 * the list from Default, replaces it through Setup when a server's message brings at least one
 * entry, and reads it in the order that CompareTo gives.
 */
namespace tern.Game;

/// <summary>A feature that the hall recommends, and its turn.</summary>
public sealed class SRecommendGuideConfig : IConfigRecord<PbRecommendGuideConfig>, IComparable<SRecommendGuideConfig>
{
    public const string GUIDE_ITEM_COLLECT = "itemCollect";
    public const string GUIDE_SIGNIN = "signin";
    public const string GUIDE_LEVEL_RACING = "levelRacing";
    public const string GUIDE_LEVEL_TIME = "levelTime";
    public const string GUIDE_STAR_RANKING = "starRanking";
    public const string GUIDE_WIN_RANKING = "winRanking";
    public const string GUIDE_PASS = "pass";
    public const string GUIDE_DAILY_CHALLENGE = "dailyChallenge";
    public const string GUIDE_THEME_COLLECT = "themeCollect";
    public const string GUIDE_HOME_DECORATION = "homeDecoration";

    public string Key { get; private set; } = "";
    public int Sort { get; private set; }

    public void Setup(PbRecommendGuideConfig aPbData) => (Key, Sort) = (aPbData.Key, aPbData.Sort);

    /// <summary>
    /// A missing record counts as int.MinValue, so it comes before one with Sort 0. Equal Sort
    /// values compare as equal.
    /// </summary>
    public int CompareTo(SRecommendGuideConfig? aOther) => Sort.CompareTo(aOther?.Sort ?? int.MinValue);

    /// <summary>
    /// The place in the array becomes Sort, from 0 for home decoration to 9 for star ranking, so
    /// moving a line changes the turn.
    /// </summary>
    internal static List<SRecommendGuideConfig> Default()
    {
        string[] keys =
        [
            GUIDE_HOME_DECORATION, GUIDE_THEME_COLLECT, GUIDE_DAILY_CHALLENGE, GUIDE_SIGNIN, GUIDE_ITEM_COLLECT,
            GUIDE_PASS, GUIDE_LEVEL_TIME, GUIDE_LEVEL_RACING, GUIDE_WIN_RANKING, GUIDE_STAR_RANKING,
        ];
        return [.. keys.Select((key, index) => new SRecommendGuideConfig { Key = key, Sort = index })];
    }
}
