namespace tern.Game;

/// <summary>What one contest shows in the windows that all of them share.</summary>
/// <param name="Page">Its page in their layouts.</param>
/// <param name="Color">Of the ribbon with its name.</param>
/// <param name="Guide">Done when the player has seen how it works.</param>
/// <param name="Title">Key of its name.</param>
/// <param name="HelpKey">How the keys of its three rules begin.</param>
/// <param name="Help">Where its help stands.</param>
public sealed record SContest(string Page, string Color, EGuideType Guide, string Title, string HelpKey, Func<SViewCtl, SScreenRoot> Help)
{
    public static readonly SContest Race = new(SUIContestJoin.contest_race, SUITitleRibbon.color_blue, EGuideType.Racing, "racing.title", "racingeventhelp", static flow => flow.uiRacingEventHelp)
    {
        Tip = "racing.tip",
        Start = "racing.btn.start",
        Prizes = static () => SLevelRaceEvent.Inst.WinerRewards,
        EndAt = static () => SLevelRaceEvent.Inst.OwnEndAt,
        Join = EnterRace,
    };

    /// <summary>Nobody invites to the tower: the hall joins it.</summary>
    public static readonly SContest Tower = new(SUIContestHelp.contest_tower, SUITitleRibbon.color_yellow, EGuideType.LevelTime, "leveltime.title", "levelTimehelp", static flow => flow.uiLevelTimeEventHelp);

    public static readonly SContest Stars = new(SUIContestJoin.contest_stars, SUITitleRibbon.color_yellow, EGuideType.StarRanking, "starrankingevent.title", "starrankingeventhelp", static flow => flow.uiStarRankingEventHelp)
    {
        Tip = "starrankingevent.tip",
        Start = "starrankingevent.btn.start",
        Prizes = static () => FirstPrize(SStarRankingEvent.Inst),
        Join = root => Enter(root, EEventId.OnlineStarRanking),
        Load = static flow => Task.WhenAll(flow.StarRankingEventLoad(), flow.StarRankingInstanceLoad()),
        Settle = static flow => flow.StarRankingEventSettle(),
    };

    public static readonly SContest Streak = new(SUIContestJoin.contest_streak, SUITitleRibbon.color_red, EGuideType.WinStreak, "winstreakevent.title", "winstreakeventhelp", static flow => flow.uiWinStreakEventHelp)
    {
        Tip = "winstreakrankingeventjoin.tip",
        Start = "winstreakrankingeventjoin.btn.start",
        Prizes = static () => FirstPrize(SWinStreakRankingEvent.Inst),
        Join = root => Enter(root, EEventId.OnlineWinStreakRanking),
        Load = static flow => Task.WhenAll(flow.WinStreakRankingEventLoad(), flow.WinStreakRankingInstanceLoad()),
        Settle = static flow => flow.WinStreakRankingEventSettle(),
    };

    /// <summary>Keys of the invitation and of its button.</summary>
    public string Tip { get; init; } = "";
    public string Start { get; init; } = "";

    /// <summary>What the best one gets.</summary>
    public Func<List<SReward>> Prizes { get; init; } = static () => [];

    /// <summary>Until when whoever joins now may collect; none where the invitation doesn't say so.</summary>
    public Func<long>? EndAt { get; init; }

    /// <summary>The player takes part; the invitation closes when that has worked.</summary>
    public Func<SScreenRoot, Task> Join { get; init; } = static _ => Task.CompletedTask;

    /// <summary>Asks how a cup stands.</summary>
    public Func<SViewCtl, Task> Load { get; init; } = static _ => Task.CompletedTask;

    /// <summary>Ends it for the player, with what their place has won; none while that is not due.</summary>
    public Func<SViewCtl, SRewardPackage?> Settle { get; init; } = static _ => null;

    /// <summary>What is left, by the server's clock, or that it is over.</summary>
    public static string GetEventTime(long aEndAt) => SViewCtl.GetFormatTimeLeft(aEndAt - STime.ServerNowAt());

    /// <summary>Nobody has to ask how it works the first time.</summary>
    public void ShowHelpOnce()
    {
        if (!SClientCfg.Inst.IsGuided(Guide)) Help(SViewCtl.Inst).Show();
    }

    private static List<SReward> FirstPrize(ICup aCup) => aCup.Prizes is [var first, ..] ? first.Rewards : [];

    /// <summary>False for who cannot join: they are told, and stay where they are.</summary>
    public static async Task<bool> JoinRace()
    {
        if (await SViewCtl.Inst.LevelRaceEventJoin() != null) return true;
        // Somebody whose request still waits has been told so.
        if (!SCommandService.Inst.WaitingPaths().Contains(SCommand.CMD_LEVELRACE_EVENT_JOIN)) SViewCtl.Inst.addTip(SLocalization.Inst.GetText("tip.failed"));
        return false;
    }

    private static async Task EnterRace(SScreenRoot aRoot)
    {
        if (!await JoinRace() || !aRoot.Active) return;
        aRoot.Hide();
        SViewCtl.Inst.uiRacingShow.Show();
    }

    /// <summary>The next win takes part. A guide only wanted to show the way here.</summary>
    private static Task Enter(SScreenRoot aRoot, EEventId aEventId)
    {
        aRoot.Hide();
        SPlayLevel.EnableEvent(aEventId);
        var guide = SViewCtl.Inst.GuideView;
        if (guide.GetIsEvent()) guide.SetIsEvent();
        else SGameStartWindow.Inst.Show();
        return Task.CompletedTask;
    }
}
