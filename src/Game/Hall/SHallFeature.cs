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
///         Gain = static gains => gains.GainRacingCount,
///         Open = static () => SRacingWindow.Open().Forget(),
///         NeedsServer = true,
///     };
/// }
/// </code>
/// The hall does the rest: padlock, level to reach, countdown, badge, "+ 3" after a level, guide, offline mark, the
/// celebration when the feature opens, and the way to what came of it when it has ended. It asks once a second, so answers
/// must be cheap and change nothing; what has to happen by itself (joining, settling) belongs into <see cref="Tick"/>. After
/// a change that shall show at once call
/// <c>SViewCtl.Inst.HallView.Refresh()</c>. An answer that fails is logged, and the other features go on.
/// <para>
/// A feature with a whole page of the hall names its tab as the button and the page's root as <see cref="Page"/>.
/// </para>
/// </summary>
/// <param name="aButton">
/// The button in the layout Screens/HallMain, or the tab in Screens/HallTabs. Picture and colour stand there; a part of the clip
/// file event_icons that is named like the picture moves it.
/// </param>
/// <param name="aGuide">Points at the button. A press on it ends the guide.</param>
public sealed class SHallFeature(string aButton, EGuideType aGuide)
{
    /// <summary>A badge without a number.</summary>
    public const string Mark = "!";

    private static readonly ILog logger = LogManager.GetLogger(typeof(SHallFeature));

    private string? failure;

    public string Button { get; } = aButton;

    public EGuideType Guide { get; } = aGuide;

    /// <summary>
    /// Its turn among the recommendations, one of the keys of <see cref="SRecommendGuideConfig"/>. Until the player has
    /// looked at a recommended feature, its badge shows.
    /// </summary>
    public string Key { get; init; } = "";

    /// <summary>Whether the button shows, locked or not.</summary>
    public required Func<bool> IsOpen { get; init => field = () => Try(value, false); }

    /// <summary>How far the player must have come. The first one is written under the padlock.</summary>
    public Func<List<SCondition>> Conditions { get; init => field = () => Try(value, []); } = static () => [];

    /// <summary>When it ends, by the server's clock; 0 while nothing runs. None for a feature without an end.</summary>
    public Func<long>? EndAt { get; init => field = value == null ? null : () => Try(value, 0); }

    /// <summary>What waits for the player: a number, <see cref="Mark"/>, or none.</summary>
    public Func<string?>? Badge { get; init => field = value == null ? null : () => Try(value, null); }

    /// <summary>The way to the next reward. Without a countdown it is also written down.</summary>
    public Func<(int Value, int Target)>? Bar { get; init => field = value == null ? null : () => Try(value, default); }

    /// <summary>What a won level has brought for it.</summary>
    public Func<SLevelGains, int>? Gain { get; init => field = value == null ? null : gains => Try(() => value(gains), 0); }

    /// <summary>The key of what is written under the button when there is neither countdown nor bar.</summary>
    public string Title { get; init; } = "";

    /// <summary>What a press opens, once the feature is unlocked; for a page, what happens when it has come up.</summary>
    public Action? Open { get; init; }

    /// <summary>Makes what a press opens while the player still looks at the hall.</summary>
    public Func<Task>? Prepare { get; init => field = value == null ? null : () => Try(value); }

    /// <summary>The root of a page of the hall. It is shown when the player scrolls there.</summary>
    public Func<SViewCtl, SScreenRoot>? Page { get; init; }

    /// <summary>The treasure hunt: its button is the panel "goItemCollect", which shows more than a row can tell.</summary>
    public Func<IItemCollect>? Hunt { get; init; }

    /// <summary>The window that recommends the feature. Without one a hand points at the button.</summary>
    public SHallOpening? Introduce { get; init; }

    /// <summary>Its run is over, and the player has not seen yet what came of it: the hall opens it by itself.</summary>
    public Func<bool>? HasEnded { get; init => field = value == null ? null : () => Try(value, false); }

    /// <summary>Without a connection the button is marked and a press only says so.</summary>
    public bool NeedsServer { get; init; }

    /// <summary>Once a second while the hall is shown and the feature is unlocked, open or not. It must bear to be called again.</summary>
    public Action? Tick { get; init => field = value == null ? null : () => Try(value); }

    /// <summary>The player has come far enough.</summary>
    public bool IsUnlocked => SPlayer.Inst.CheckConditions(Conditions());

    /// <summary>There for the player, and unlocked.</summary>
    public bool IsActive => IsOpen() && IsUnlocked;

    /// <summary>A press would open it now.</summary>
    public bool IsMeet => IsActive && (!NeedsServer || SPlayer.Inst.Connected);

    /// <summary>Does what a press on its button does. One that is locked says when it opens.</summary>
    public void Press()
    {
        var flow = SViewCtl.Inst;
        if (!IsUnlocked)
        {
            flow.addTip(SLocalization.Inst.GetFormattedText("unlocklevel1", Conditions()[0].Value));
            return;
        }
        var guide = flow.GuideView;
        // Whoever comes here by themselves has come to play, whatever a guide has shown them before.
        if (guide.GetEGuideType() != Guide) guide.SetIsEvent();
        // The guide ends also without a connection: it leaves the player no other way to go on.
        guide.CloseGuideView(Guide);
        if (!NeedsServer || flow.GetIsConnected(true)) Open?.Invoke();
    }

    /// <summary>What the badge says; none hides it. A recommended feature calls until the player has looked at it.</summary>
    internal string? BadgeText => Key.Length > 0 && !SClientCfg.Inst.IsGuided(Guide) ? Mark : Badge?.Invoke();

    /// <summary>Does something that only concerns this feature.</summary>
    internal void Try(Action aStep) => Try(() =>
    {
        aStep();
        return true;
    }, false);

    /// <summary>The badge for so many waiting things; none for 0.</summary>
    public static string? Count(int aCount) => aCount > 0 ? $"{aCount}" : null;

    /// <summary>One feature that fails must not take the hall with it.</summary>
    private T Try<T>(Func<T> aAsk, T aOtherwise)
    {
        try
        {
            return aAsk();
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Tell(e);
            return aOtherwise;
        }
    }

    private async Task Try(Func<Task> aWork)
    {
        try
        {
            await aWork();
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Tell(e);
        }
    }

    /// <summary>Once, for the hall asks again each second.</summary>
    private void Tell(Exception error)
    {
        if (failure != error.Message) logger.Error($"The feature {Button} fails in the hall.", error);
        failure = error.Message;
    }
}
