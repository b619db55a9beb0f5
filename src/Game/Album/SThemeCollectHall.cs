/*
 * Describes the album's entry in the hall as a single SHallFeature row. Openness, conditions and
 * badge count are given as lambdas, so they are read from the album system at each call, not when
 * the row is built.
 */
namespace tern.Game;

/// <summary>The album's way out of the hall: a tab that opens a window.</summary>
internal static class SThemeCollectHall
{
    public static readonly SHallFeature Row = new("buttonThemeCollect", EGuideType.ThemeShow)
    {
        Key = SRecommendGuideConfig.GUIDE_THEME_COLLECT,
        IsOpen = static () => Album.Opened,
        Conditions = static () => Album.Conditions,
        Badge = static () => SHallFeature.Count(Album.NewsCount),
        Prepare = SThemeCollectMainWindow.Prepare,
        Introduce = new(static () => SThemeCollectGuideWindow.Open().Forget(), SThemeCollectGuideWindow.Prepare),
        Open = static () => SThemeCollectMainWindow.Open().Forget(),
    };

    private static SThemeCollectSystem Album => SThemeCollectSystem.Inst;
}
