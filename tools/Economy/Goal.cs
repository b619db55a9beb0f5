using tern.Game;

namespace Tern.Economy;

/// <summary>Something that players come to sooner or later.</summary>
internal sealed record Goal(string Name, Func<bool> IsReached)
{
    public static IReadOnlyList<Goal> Rooms { get; } = Each("room", 6, static () => SHomeDecorationSystem.Inst.SortRooms.Count(static room => room.Completed));

    public static IReadOnlyList<Goal> CardSets { get; } =
        Each("card set", 6, static () => SThemeCollectSystem.Inst.Themes.Sum(static theme => theme.Childs.Count(static set => set.Completed)));

    public static Goal Loop { get; } = new("the loop", static () => !SPlayer.Inst.GetNextLevel().IsDesign);

    /// <summary>In the order in which a day tells of them.</summary>
    public static IReadOnlyList<Goal> All { get; } =
    [
        Level("hammer", static levels => levels.CardRemoveOpenLv),
        Level("wand", static levels => levels.CardChangeOpenLv),
        Level("freeze", static levels => levels.TimeLockOpenLv),
        new("**daily gifts**", static () => SSignInEvent.Inst.IsActivate()),
        Level("shuffle", static levels => levels.CardShuffleOpenLv),
        Level("first hard level", static levels => levels.HardOpenLv),
        new("**album**", static () => SThemeCollectSystem.Inst.IsActivate()),
        Level("cannon", static levels => levels.InitCardChangeOpenLv),
        new("**house**", static () => SHomeDecorationSystem.Inst.Unlocked),
        Level("extra time", static levels => levels.InitTimeAddOpenLv),
        new("**treasure hunt**", static () => SItemCollectEvent.Inst.IsActivate()),
        new("win streak", static () => SPlayer.Inst.CheckConditions(SGameConfig.Inst.WinStreakUnlockConditions)),
        new("**daily challenge**", static () => SDailyChallengeEvent.Inst.CanTake),
        new("**union**", static () => SPlayer.Inst.CheckConditions(SGameConfig.Inst.UnionUnlockConditions)),
        new("**level race**", static () => SLevelRaceEvent.Inst.IsActivate()),
        new("**tower**", static () => SLevelTimeEvent.Inst.IsActivate()),
        new("**shop pass**", static () => SPassEvent.Inst.IsActivate()),
        new("**star cup**", static () => SStarRankingEvent.Inst.IsActivate()),
        new("**streak cup**", static () => SWinStreakRankingEvent.Inst.IsActivate()),
        .. Rooms,
        .. CardSets,
        .. Each("portrait", 11, static () => SGameConfig.Inst.Avatars.Values.Count(static portrait => portrait.conditions.Count > 0 && SPlayer.Inst.CheckConditions(portrait.conditions))),
        Loop,
    ];

    private static Goal Level(string name, Func<SGuideConditionConfig, int> from) => new(name, () => SPlayer.Inst.ShowLv >= from(SServerConfig.Inst.GuideConditionConfig));

    private static IReadOnlyList<Goal> Each(string name, int most, Func<int> count) =>
        [.. Enumerable.Range(1, most).Select(number => new Goal($"{name} {number}", () => count() >= number))];
}
