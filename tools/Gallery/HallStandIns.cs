using Quill.Common;
using Tern.Pbs;
using tern.Game;

namespace Tern.Gallery;

/// <summary>Features of the hall that answer whatever a picture or a test wants to see.</summary>
internal static class HallStandIns
{
    private const int Minute = 60;
    private const int Hour = 60 * Minute;
    private const int Day = 24 * Hour;

    /// <summary>Every button, unlocked level by level as in the game, each event in its own state.</summary>
    public static IReadOnlyList<SHallFeature> All { get; } =
    [
        SLivesBankView.Row,
        Row("btnStarChest", EGuideType.StarChest, 1, bar: (7, 10), gain: static gains => gains.Stars),
        Row("buttonWinStreak", EGuideType.WinStreak, 22, Day + 3 * Hour, "x4"),
        Row("buttonStarRanking", EGuideType.StarRanking, 20, 3 * Day + 8 * Hour),
        Row("buttonRacing", EGuideType.Racing, 14, 5 * Minute, bar: (3, 5), online: true, gain: static _ => 2),
        Row("buttonLevelTime", EGuideType.LevelTime, 18, Hour + 14 * Minute, "2", (9, 20), true, hidden: true),
        Row("buttonSeasonDaily", EGuideType.DailyChallenge, 26, badge: "1", hidden: true),
        Row("btnPassChallenge", EGuideType.PassChallenge, 1, bar: (3, 5)),
        Row("buttonSignIn", EGuideType.SignIn, 8, badge: SHallFeature.Mark, bar: (3, 7)),
        Row("buttonPass", EGuideType.PassEvent, 16, -1, "3", (7, 20), true),
        Row("buttonVipEvent", EGuideType.Vip, 24, 6 * Day, "1", hidden: true),
        Row("buttonNewGift", EGuideType.NewGift, 24, hidden: true),
        Row("buttonHomeDecoration", EGuideType.HomeDecoration, 12, badge: SHallFeature.Mark, title: "homedecorationroom.title"),
        Row("buttonThemeCollect", EGuideType.ThemeShow, 11, badge: SHallFeature.Mark),
    ];

    private static SHallFeature Row(string button, EGuideType guide, int level, int seconds = 0, string? badge = null, (int, int)? bar = null,
        bool online = false, bool hidden = false, string title = "", Func<SLevelGains, int>? gain = null) => new(button, guide)
    {
        IsOpen = () => !hidden || SPlayer.Inst.ShowLv >= level,
        Conditions = () => [new SConditionLv(level)],
        EndAt = seconds == 0 ? null : () => STime.ServerNowAt() + seconds,
        Badge = () => badge,
        Bar = bar is { } way ? () => way : null,
        NeedsServer = online,
        Title = title,
        Gain = gain,
    };
}
