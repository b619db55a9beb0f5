namespace tern.Game;

/// <summary>The daily challenge in the hall.</summary>
internal static class SDailyChallengeHall
{
    public static readonly SHallFeature Row = new("buttonSeasonDaily", EGuideType.DailyChallenge)
    {
        Key = SRecommendGuideConfig.GUIDE_DAILY_CHALLENGE,
        IsOpen = static () => Event.IsOpen,
        Conditions = static () => Event.Conditions,
        Badge = static () => SHallFeature.Count(Event.ShownMonth.GainCount),
        Bar = static () => (Event.CurrentMonth.Score, Event.CurrentMonth.DayCount),
        Open = static () => SSeasonDailyChallengeFrameWindow.Open().Forget(),
    };

    private static SDailyChallengeEvent Event => SDailyChallengeEvent.Inst;
}
