using Quill.Common;
using tern.Game;
using Tern.Pbs;

namespace Tern.Gallery;

/// <summary>A treasure hunt in the middle of its second goal.</summary>
internal sealed class HuntStandIn : IItemCollect
{
    private readonly int[] targets = [10, 25, 50];
    private readonly List<SRewardPackage> packages = [.. new SReward[] { new SRewardCoin(15), new SRewardItem(EItemId.GameTimeLock, 1), new SRewardCoin(100) }
        .Select(static reward => new SRewardPackage([reward]))];

    public int Received { get; private set; } = 1;

    public int ItemCount { get; set; } = 18;

    public int TimeLeft => 52 * 60 * 60;

    public IReadOnlyList<SItemCollectGoal> Goals => [.. targets.Select((target, index) => new SItemCollectGoal(target, index < Received, packages[index]))];

    public bool Claim(int aMissionIndex)
    {
        if (aMissionIndex != Received || ItemCount < targets[aMissionIndex]) return false;
        Received++;
        return true;
    }

    public void Check()
    {
    }
}

/// <summary>Features of the hall that answer whatever a picture or a test wants to see.</summary>
internal static class HallStandIns
{
    private const int Minute = 60;
    private const int Hour = 60 * Minute;
    private const int Day = 24 * Hour;

    private static readonly SPerHost<HuntStandIn> hunts = new(static _ => new());

    /// <summary>Every button, unlocked level by level as in the game, each event in its own state.</summary>
    public static IReadOnlyList<SHallFeature> All { get; } =
    [
        SLivesBankView.Row,
        Row("btnStarChest", EGuideType.StarChest, 1, bar: (7, 10), gain: static gains => gains.Stars),
        Row("buttonWinStreak", EGuideType.WinStreak, 40, Day + 3 * Hour, "x4"),
        Row("buttonStarRanking", EGuideType.StarRanking, 35, 3 * Day + 8 * Hour),
        Row("buttonRacing", EGuideType.Racing, 23, 5 * Minute, bar: (3, 5), online: true, gain: static _ => 2),
        Row("buttonLevelTime", EGuideType.LevelTime, 27, Hour + 14 * Minute, "2", (9, 20), true, hidden: true),
        Row("buttonSeasonDaily", EGuideType.DailyChallenge, 26, badge: "1", hidden: true),
        Row("btnPassChallenge", EGuideType.PassChallenge, 1, bar: (3, 5)),
        Row("buttonSignIn", EGuideType.SignIn, 8, badge: SHallFeature.Mark, bar: (3, 7)),
        Row("buttonPass", EGuideType.PassEvent, 31, -1, "3", (7, 20), true),
        Row("buttonVipEvent", EGuideType.Vip, 24, 6 * Day, "1", hidden: true),
        Row("buttonNewGift", EGuideType.NewGift, 24, hidden: true),
        Row("buttonHomeDecoration", EGuideType.HomeDecoration, 12, badge: SHallFeature.Mark, title: "homedecorationroom.title"),
        Row("buttonThemeCollect", EGuideType.ThemeShow, 11, badge: SHallFeature.Mark),
        new("goItemCollect", EGuideType.ItemCollect)
        {
            IsOpen = static () => true,
            Conditions = static () => [new SConditionLv(15)],
            Hunt = static () => hunts.Current,
        },
    ];

    public static HuntStandIn Hunt => hunts.Current;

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
