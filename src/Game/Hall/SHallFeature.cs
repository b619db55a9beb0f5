namespace tern.Game;

/// <summary>
/// A feature as the hall shows it. To bring yours into the hall, keep a row in your feature's folder and name it in
/// <see cref="SHallFeatures.All"/>:
/// <code>
/// internal static class SRaceHall
/// {
///     public static readonly SHallFeature Row = new("buttonRacing", EGuideType.Racing)
///     {
///         Key = SRecommendGuideConfig.GUIDE_LEVEL_RACING,
///         IsOpen = static () => Race.Open,
///         Conditions = static () => Race.Config.Conditions,
///         EndAt = static () => Race.EndAt,
///         Badge = static () => SHallFeature.Count(Race.ClaimableCount),
///         Bar = static () => (Race.Score, Race.TargetScore),
///         Gain = static gains => gains.Events.GetValueOrDefault(EEventId.OnlineLevelRace),
///         Open = static () => SRacingWindow.Open().Forget(),
///         NeedsServer = true,
///     };
/// }
/// </code>
/// The hall does the rest: padlock, level to reach, countdown, badge, "+ 3" after a level, guide, offline mark, and the
/// celebration when the feature opens. It asks once a second, so answers must be cheap and change nothing; what has to
/// happen by itself (joining, settling) belongs into <see cref="Tick"/>.
/// </summary>
/// <param name="aButton">The feature's button in the layout Screens/Hall, where its picture and colour stand.</param>
/// <param name="aGuide">Points at the button. A press on it ends the guide.</param>
public sealed class SHallFeature(string aButton, EGuideType aGuide)
{
    /// <summary>A badge without a number.</summary>
    public const string Mark = "!";

    private static readonly Func<IReadOnlyList<SCondition>> unconditional = static () => [];

    public string Button { get; } = aButton;

    public EGuideType Guide { get; } = aGuide;

    /// <summary>
    /// Its turn among the recommendations, one of the keys of <see cref="SRecommendGuideConfig"/>. Until the player has
    /// looked at a recommended feature, its badge shows.
    /// </summary>
    public string Key { get; init; } = "";

    /// <summary>Whether the button shows, locked or not.</summary>
    public required Func<bool> IsOpen { get; init; }

    /// <summary>How far the player must have come. The first one is written under the padlock.</summary>
    public Func<IReadOnlyList<SCondition>> Conditions { get; init; } = unconditional;

    /// <summary>When it ends, by the server's clock; 0 while nothing runs. None for a feature without an end.</summary>
    public Func<long>? EndAt { get; init; }

    /// <summary>What waits for the player: a number, <see cref="Mark"/>, or none.</summary>
    public Func<string?>? Badge { get; init; }

    /// <summary>The way to the next reward. Without a countdown it is also written down.</summary>
    public Func<(int Value, int Target)>? Bar { get; init; }

    /// <summary>What a won level has brought for it.</summary>
    public Func<SLevelGains, int>? Gain { get; init; }

    /// <summary>The key of what is written under the button when there is neither countdown nor bar.</summary>
    public string Title { get; init; } = "";

    /// <summary>What a press opens, once the feature is unlocked.</summary>
    public required Action Open { get; init; }

    /// <summary>Without a connection the button is marked and a press only says so.</summary>
    public bool NeedsServer { get; init; }

    /// <summary>Once a second while the hall is shown and the feature is unlocked. It must bear to be called again.</summary>
    public Action? Tick { get; init; }

    /// <summary>The player has come far enough.</summary>
    public bool IsUnlocked => SPlayer.Inst.CheckConditions([.. Conditions()]);

    /// <summary>The badge for so many waiting things; none for 0.</summary>
    public static string? Count(int aCount) => aCount > 0 ? $"{aCount}" : null;
}
