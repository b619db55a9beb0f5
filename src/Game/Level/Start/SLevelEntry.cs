namespace tern.Game;

/// <summary>The ways into a level: from the hall, from the last one, once more, and straight from the start for a newcomer.</summary>
public static class SLevelEntry
{
    /// <summary>Every kind of shelf stands on it.</summary>
    private const string DesignLevel = "1060";
    private const int DesignDelay = 500;
    private const int TracksChangeEvery = 5;

    private static readonly ILog logger = LogManager.GetLogger(typeof(SLevelEntry));

    private static SViewCtl Flow => SViewCtl.Inst;

    /// <summary>A newcomer plays the first level before seeing anything else.</summary>
    public static async Task StartNewer()
    {
        logger.Debug("StartNewer");
        SLogService.CreateLog("startNewer").CommitLauncher();
        var flow = Flow;
        var level = SPlayer.Inst.GetNextLevel();
        await flow.While(Task.WhenAll(Bars(level).Select(static bar => bar.Load())));
        flow.ShowGameUI();
        await flow.While(level.Init());
        if (level.IsDesign) ConfirmGroup(level.Group);
        await flow.While(SGame.Inst.Open(level, false));
        Flow.LevelStart(false);
    }

    /// <summary>A board to look at: nothing is taken from the player, told to the server or saved.</summary>
    public static async Task StartDesign()
    {
        logger.Debug("StartDesign");
        Flow.ShowGameUI();
        var config = await SGameConfig.Inst.FindLevel(DesignLevel) ?? throw new InvalidDataException($"There is no level {DesignLevel}.");
        var level = SPlayLevel.Create(config);
        await level.Init();
        await SGame.Inst.Open(level, false);
        await STask.Delay(DesignDelay);
        SGame.Inst.Ready().Forget();
    }

    /// <summary>Opens a level and starts it, with the music of its kind.</summary>
    public static async Task Open(SPlayLevel aPlayLevel)
    {
        if (await Open(aPlayLevel, default)) SBgmSound.Inst.Play(TrackOf(aPlayLevel));
    }

    /// <summary>
    /// Opens a level behind closed doors, with what the player takes along, and starts it. When it cannot be opened, the
    /// player is told and stands in the hall again.
    /// </summary>
    /// <param name="aPlayLevel">The level.</param>
    /// <param name="aBaggage">What the player takes along.</param>
    /// <param name="aCovered">Takes away what only the closed doors hide.</param>
    public static async Task<bool> Open(SPlayLevel aPlayLevel, SLevelBaggage aBaggage, Action? aCovered = null)
    {
        var (flow, doors) = (Flow, SGameLoadingWindow.Inst);
        doors.SetIsHard(aPlayLevel.ShowDifficulty > 0);
        var bars = PrepareBars(aPlayLevel);
        await doors.Show(false);
        StopWithout(doors);
        aCovered?.Invoke();
        bool opened;
        try
        {
            flow.LeaveHall();
            opened = await TryOpen(aPlayLevel, async () =>
            {
                await flow.While(aPlayLevel.Init());
                aBaggage.PackInto(aPlayLevel);
                await flow.While(SGame.Inst.Open(aPlayLevel, aBaggage.Ad));
            });
            // The board was enough for one frame, and the doors are still closed.
            await STask.DelayFrame(1);
            await bars;
            foreach (var bar in Bars(aPlayLevel)) bar.SetActive(opened);
            flow.PrepareBanner();
        }
        finally
        {
            if (!doors.Dismissed) await doors.Hide(false);
        }
        StopWithout(doors);
        if (opened) Flow.LevelStart(aBaggage.Ad);
        SClientCfg.Inst.isPlaySeasonDaily = opened && aPlayLevel.IsChallenge;
        return opened;
    }

    /// <summary>Plays the running level once more from its beginning.</summary>
    public static async Task<bool> Reopen(SLevelBaggage aBaggage)
    {
        // What has led here goes when the board stands.
        using var way = UiRoot.Current.Ways.Open();
        var level = SGame.Inst.PlayLevel!;
        aBaggage.PackInto(level);
        if (!await TryOpen(level, () => SGame.Inst.ReOpen(aBaggage.Ad))) return false;
        // The bars begin anew with each attempt.
        foreach (var bar in Bars(level))
        {
            bar.Hide();
            bar.Show();
        }
        Flow.LevelRestart(aBaggage.Ad);
        return true;
    }

    /// <summary>Whether a level can be begun. Without a life the player is offered some.</summary>
    public static bool CheckLife()
    {
        if (SPlayer.Inst.Life >= 1 || SPlayer.Inst.IsBuffActivate(EBuffId.LifeLimitless)) return true;
        Flow.uiLifeSupplement.Show();
        return false;
    }

    /// <summary>When a restart has taken the doors away, the level that was to come belongs to the run before.</summary>
    private static void StopWithout(SGameLoadingWindow doors)
    {
        if (doors.Dismissed) throw new OperationCanceledException();
    }

    private static SScreenRoot[] Bars(SPlayLevel level) => [level.IsChallenge ? Flow.uiGameSeasonDailyTop : Flow.uiGameTop, Flow.uiGameBottom];

    /// <summary>While the doors close.</summary>
    private static async Task PrepareBars(SPlayLevel level)
    {
        await (level.IsChallenge ? Flow.uiGameSeasonDailyTop.Prepare<SUIGameSeasonDailyTop>() : Flow.uiGameTop.Prepare<SUILevelTop>());
        await Flow.uiGameBottom.Prepare<SUILevelItems>();
    }

    /// <summary>While the player still looks for the first three: the win comes first, then the loss.</summary>
    private static async Task PrepareEnd(SPlayLevel level)
    {
        await (level.IsChallenge ? SSeasonDailyChallengeLevelCompleteView.Prepare()
            : (level.SettleType == ELevelSettleType.V0 ? Flow.uiGameWin : Flow.uiGameWinNew).Prepare<SUILevelWin>());
        await Flow.uiQuitDeclare.Prepare<SUILevelQuit>();
    }

    /// <summary>Every fifth level from the tenth on sounds hard; the others change tracks every five levels.</summary>
    private static EBgmSoundId TrackOf(SPlayLevel level) =>
        level.ShowDifficulty > 0 ? EBgmSoundId.Hard
        : (level.ShowId - 1) / TracksChangeEvery % 2 == 0 ? EBgmSoundId.Level : EBgmSoundId.Level1;

    private static void ConfirmGroup(string group)
    {
        var before = SPlayer.Inst.Group;
        SCommandService.Inst.CmdAccountConfirmGroup(group);
        SLogService.CreateLog("confirmGroup").AddParameter("group", before).AddParameter("confirmGroup", group).CommitLauncher();
    }

    /// <summary>Starts the opened level, or starts it again.</summary>
    /// <param name="aAd">It is paid with an ad.</param>
    /// <param name="aWhat">How the log calls it.</param>
    /// <param name="aFirst">The event of the first level; none for levels that only look like it.</param>
    /// <param name="aTell">Stores the command.</param>
    internal static void Begin(bool aAd, string aWhat, string? aFirst, Action<SPlayLevel> aTell)
    {
        var level = SGame.Inst.PlayLevel!;
        logger.DebugFormat(aWhat + ": Id={0}, ShowId={1}, Number={2}", level.Id, level.ShowId, level.LevelNumber);
        if (level.ShowId == 1 && aFirst != null) SLogService.CreateLog(aFirst).CommitLauncher();
        SGame.Inst.Ready().Forget();
        PrepareEnd(level).Forget();
        if (level.Userdata is SDailyChallengeDay day) day.Start(level.LevelCode, aAd);
        else aTell(level);
    }

    private static async Task<bool> TryOpen(SPlayLevel level, Func<Task> open)
    {
        try
        {
            await open();
            return true;
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            logger.Error($"The level {level.LevelNumber} cannot be opened.", e);
            SLogService.CatchError(e);
            Flow.CloseGame();
            Flow.addTip(SLocalization.Inst.GetText("level_not_find"));
            return false;
        }
    }
}
