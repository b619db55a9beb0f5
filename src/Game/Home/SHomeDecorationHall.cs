namespace tern.Game;

/// <summary>The rooms to furnish, in the hall.</summary>
internal static class SHomeDecorationHall
{
    public static readonly SHallFeature Row = new("buttonHomeDecoration", EGuideType.HomeDecoration)
    {
        Key = SRecommendGuideConfig.GUIDE_HOME_DECORATION,
        IsOpen = static () => Home.Opened,
        Conditions = static () => Home.Conditions,
        Badge = static () => Home.HasReward ? SHallFeature.Mark : null,
        Title = "homedecorationroom.title",
        Introduce = new(static () => SHomeDecorationGuideWindow.Open().Forget(), SHomeDecorationGuideWindow.Prepare),
        Open = static () => SHomeDecorationRoomsWindow.Open().Forget(),
    };

    private static SHomeDecorationSystem Home => SHomeDecorationSystem.Inst;
}
