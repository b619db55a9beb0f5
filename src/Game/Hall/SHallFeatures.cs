namespace tern.Game;

/// <summary>
/// Every feature that the hall knows. <see cref="SHallFeature"/> tells how to add one; a feature without a row shows
/// neither button nor guide.
/// </summary>
public static class SHallFeatures
{
    public static readonly IReadOnlyList<SHallFeature> All =
    [
    ];

    public static SHallFeature? Find(EGuideType aGuide) => All.FirstOrDefault(row => row.Guide == aGuide);

    public static SHallFeature? Find(string aKey) => aKey.Length == 0 ? null : All.FirstOrDefault(row => row.Key == aKey);
}
