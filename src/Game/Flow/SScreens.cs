namespace tern.Game;

/// <summary>Which screen stands at which root of <see cref="SViewCtl"/>. A feature joins with its line.</summary>
public static class SScreens
{
    public static readonly IReadOnlyDictionary<string, Func<SScreen>> All = new Dictionary<string, Func<SScreen>>
    {
        [nameof(SViewCtl.uiHall)] = static () => new SHallView(),
        [nameof(SViewCtl.uiGuide)] = static () => new SGuideView(),
        [nameof(SViewCtl.uiGuideItem)] = static () => new SGuideItemView(),
    };
}
