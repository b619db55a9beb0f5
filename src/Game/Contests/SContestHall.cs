namespace tern.Game;

/// <summary>The buttons of the contests in the hall.</summary>
internal static class SContestHall
{
    public static readonly SHallFeature Race = new("buttonRacing", EGuideType.Racing)
    {
        Key = SRecommendGuideConfig.GUIDE_LEVEL_RACING,
        IsOpen = static () => Racing.Open,
        Conditions = static () => Racing.Conditions,
        EndAt = static () => Racing.Instance is { IsOver: true } ? 1 : Racing.OwnEndAt,
        HasEnded = static () => Racing.Instance is { IsOver: true },
        Badge = static () => Racing.Instance is { IsOver: true } ? SHallFeature.Mark : null,
        Bar = static () => Racing.Instance is { } race ? (race.Self?.Score ?? 0, (int)race.Config.TargetScore) : (0, 1),
        Gain = static gains => gains.GainRacingCount,
        Open = static () => (Racing.Instance == null ? SViewCtl.Inst.uiRacingEvent : SViewCtl.Inst.uiRacingShow).Show(),
        Tick = static () => Racing.Tick().Forget(),
        NeedsServer = true,
    };

    public static readonly SHallFeature Tower = new("buttonLevelTime", EGuideType.LevelTime)
    {
        Key = SRecommendGuideConfig.GUIDE_LEVEL_TIME,
        IsOpen = static () => Climb.Open,
        Conditions = static () => Climb.Conditions,
        EndAt = static () => Climb.OwnEndAt,
        HasEnded = static () => Climb.Instance is { IsEnded: true, GainCount: > 0 },
        Badge = static () => SHallFeature.Count(Climb.Instance?.GainCount ?? 0),
        Bar = static () => Climb.Instance is { } climb ? (climb.Score, climb.Nodes.FirstOrDefault(static node => !node.IsReached)?.Config.Value ?? climb.TargetScore) : (0, 1),
        Gain = static gains => gains.GainLevelTimeCount,
        Open = static () => SViewCtl.Inst.uiLevelTimeEvent.Show(),
        Tick = static () =>
        {
            Climb.Check();
            Climb.Tick().Forget();
        },
        NeedsServer = true,
    };

    public static readonly SHallFeature Stars = Cup("buttonStarRanking", SContest.Stars, SRecommendGuideConfig.GUIDE_STAR_RANKING, static () => SStarRankingEvent.Inst,
        static gains => gains.GainStarRankingCount, static flow => flow.uiStarRankingEvent, static flow => flow.uiStarRankingEventShow);

    public static readonly SHallFeature Streak = Cup("buttonWinStreak", SContest.Streak, SRecommendGuideConfig.GUIDE_WIN_RANKING, static () => SWinStreakRankingEvent.Inst,
        static gains => gains.GainWinStreakRankingCount, static flow => flow.uiWinStreakRankingEventJoin, static flow => flow.uiWinStreakEvent);

    private static SLevelTimeEvent Climb => SLevelTimeEvent.Inst;

    private static SLevelRaceEvent Racing => SLevelRaceEvent.Inst;

    /// <summary>What the next win counts.</summary>
    private static string NextMultiple(IStreakCup aCup) => $"x{SWinStreakRankingEventInstance.GetMultiple(aCup.Multiples, aCup.WinStreak + 1)}";

    private static SHallFeature Cup(string aButton, SContest aContest, string aKey, Func<ICup> aCup, Func<SLevelGains, int> aGain,
        Func<SViewCtl, SScreenRoot> aJoin, Func<SViewCtl, SScreenRoot> aList) =>
        new(aButton, aContest.Guide)
        {
            Key = aKey,
            IsOpen = () => aCup().Open,
            Conditions = () => aCup().Conditions,
            EndAt = () => aCup().OwnEndAt,
            HasEnded = () => aCup().Group is { IsEnded: true },
            Badge = () => aCup().Group is not { } group ? null : group.IsEnded ? SHallFeature.Mark : aCup() is IStreakCup streak ? NextMultiple(streak) : null,
            Gain = aGain,
            Open = () =>
            {
                // The list asks by itself.
                if (aCup().Group == null) aContest.Load(SViewCtl.Inst).Forget();
                (aCup().Group == null ? aJoin : aList)(SViewCtl.Inst).Show();
            },
            Tick = () => aCup().Tick().Forget(),
            NeedsServer = true,
        };
}
