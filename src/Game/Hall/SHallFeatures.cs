namespace tern.Game;

/// <summary>
/// Every feature that the hall knows. <see cref="SHallFeature"/> tells how to add one; a feature without a row shows
/// neither button, tab nor guide.
/// </summary>
public static class SHallFeatures
{
    private static readonly SHallFeature[] rows =
    [
        SContestHall.Race,
        SContestHall.Tower,
        SContestHall.Streak,
        SContestHall.Stars,
        SHomeDecorationHall.Row,
        SLivesBankView.Row,
        SThemeCollectHall.Row,
        SMallView.Row,
        SChainLook.Stars.Row,
        SChainLook.Missions.Row,
        SDailyChallengeHall.Row,
        SUnionView.Row,
        SSignInView.Row,
        SItemCollectEventView.Row,
        SRankingView.Row,
        SShopHall.VipPass,
        SShopHall.NoAds,
        SShopHall.NewGift,
        SPassEventHall.Row,
    ];

    private static readonly SPerHost<Known> hosts = new(static _ => new());

    public static IReadOnlyList<SHallFeature> All => hosts.Current.Rows;

    public static SHallFeature? Find(EGuideType aGuide) => All.FirstOrDefault(row => row.Guide == aGuide);

    public static SHallFeature? FindButton(string aButton) => All.FirstOrDefault(row => row.Button == aButton);

    /// <summary>The recommended feature of that key.</summary>
    public static SHallFeature? Find(string aKey) => aKey.Length == 0 ? null : All.FirstOrDefault(row => row.Key == aKey);

    /// <summary>Shows other features in this game: stand-ins in tests and pictures. Before the hall is there.</summary>
    public static void Replace(IReadOnlyList<SHallFeature> aRows) => hosts.Current.Rows = aRows;

    private sealed class Known
    {
        public IReadOnlyList<SHallFeature> Rows = rows;
    }
}
