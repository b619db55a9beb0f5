namespace tern.Game;

public enum EGameFailType
{
    Timeover = 1,
    Impasse = 2,
}

/// <summary>
/// Settles the finished play on this device: lets the events write their scores into its log, stores the command, and
/// tells what the screens shall show. <see cref="SLevelLedger"/> does the counting, here and at the server.
/// </summary>
public sealed class SLevelSettlement : SSingleton<SLevelSettlement>
{
    /// <summary>The events that levels feed, in the order in which they count.</summary>
    public static IEnumerable<ILevelEvent> Events => SPlayerFeatures.All.OfType<ILevelEvent>();

    /// <summary>The event of that kind, while the player takes part.</summary>
    public static T? Find<T>() where T : class, ILevelEvent => Events.OfType<T>().FirstOrDefault(static row => row.IsTaking);

    public static bool IsTaking(EEventId aEventId) => Events.Any(row => row.EventId == aEventId && row.IsTaking);

    /// <summary>Tells the server at once that the play has stopped; the loss itself comes when the player gives up.</summary>
    public void LevelFail(SGame aGame, EGameFailType aFailType)
    {
        var level = aGame.PlayLevel!;
        if (level.IsDev) return;
        SCommandService.Inst.CmdLevelFail(level.LevelCode, aGame.LevelLog.PbData, (int)aFailType);
    }

    /// <summary>Settles a win; none when this play has been settled already.</summary>
    public SLevelGains? LevelWin(SGame aGame)
    {
        var (level, log) = (aGame.PlayLevel!, aGame.LevelLog);
        if (level.IsChallenge) return ChallengeWin(aGame);
        if (level.IsDev) return new SLevelGains();
        log.IsWinStreakUnlocked = level.IsWinStreakUnlocked;
        log.FurniturePoints = SHomeDecorationSystem.Inst.Unlocked ? 1 : 0;
        log.WinStreakRankingEventMultiple = 1;
        var win = new SLevelWin(level, log.Stars, log.CollectItems, level.SettleMultiple);
        log.Stars += STester.Inst.SettleStars;
        SLevelLedger.EachEvent(row => row.Score(win, log));
        STester.Inst.AddBonuses(log);
        var package = aGame.RewardPackage;
        var gains = Settle(service => service.CmdLevelWin(level.LevelCode, log.PbData, package?.Salt ?? 0),
            () => SLevelRecordMgr.Inst.LogLevel(level, log, true));
        if (gains == null) return null;
        if (level.IsExtend) Player.ExtendLevelPool.Complete(Player.ExtendLv - 1);
        SPlayLevel.ClearEvents();
        LogEnd(level, "GameWin", "winLevel1");
        if (package != null) LogPackage(package, level);
        if (!STester.Inst.IsTester) TellAnalytics(level);
        return gains;
    }

    /// <summary>Settles a loss; false when this play has been settled already.</summary>
    public bool LevelLoss(SGame aGame)
    {
        var (level, log) = (aGame.PlayLevel!, aGame.LevelLog);
        if (level.IsChallenge)
        {
            (level.Userdata as SDailyChallengeDay)?.Loss(level.LevelCode, log.PbData);
            return true;
        }
        if (level.IsDev) return true;
        var settled = Settle(service => service.CmdLevelLoss(level.LevelCode, log.PbData),
            () => SLevelRecordMgr.Inst.LogLevel(level, log, false)) != null;
        if (settled) LogEnd(level, "GameLoss", "lossLevel1");
        return settled;
    }

    /// <summary>After a rewarded ad: the win's gains once more.</summary>
    public SLevelGains? LevelDoubleSettle(SGame aGame, double aRevenue)
    {
        var level = aGame.PlayLevel!;
        SLevelLedger.EachEvent(row => row.ScoreAgain(aGame.LevelLog));
        var gains = Settle(service => service.CmdLevelDoubleSettle(level.LevelCode, aGame.LevelLog.PbData, aRevenue));
        if (gains != null) LogEnd(level, "GameDoubleSettle", "doubleSettleLevel1");
        return gains;
    }

    /// <summary>After a rewarded ad: the win's coins so many times in all.</summary>
    public SLevelGains? LevelAdSettle(SGame aGame, int aSettleMultiple)
    {
        var level = aGame.PlayLevel!;
        var gains = Settle(service => service.CmdLevelAdSettle(level.LevelCode, aGame.LevelLog.PbData, aSettleMultiple));
        if (gains != null) LogEnd(level, "GameAdSettle", "adSettleLevel1", $", SettleMultiple={aSettleMultiple}");
        return gains;
    }

    private static SPlayer Player => SPlayer.Inst;

    /// <summary>A challenge takes no life and pays no stars, coins or points: its day takes the win, the first one for a card pack.</summary>
    private static SLevelGains? ChallengeWin(SGame game)
    {
        var (level, package) = (game.PlayLevel!, game.RewardPackage);
        if (level.Userdata is not SDailyChallengeDay day || !day.Win(level.LevelCode, game.LevelLog.PbData, package)) return null;
        var gains = new SLevelGains();
        if (package == null) return gains;
        LogPackage(package, level);
        gains.Rewards.AddRange(package.TotalRewards);
        return gains;
    }

    private static SLevelGains? Settle(Func<SCommandService, bool> command, Action? record = null)
    {
        var service = SCommandService.Inst;
        var settled = false;
        service.InOneStep(() =>
        {
            settled = command(service);
            if (settled) record?.Invoke();
        });
        return settled ? SLevelLedger.Inst.Gains : null;
    }

    private static void LogEnd(SPlayLevel aLevel, string aWord, string aEvent, string aMore = "")
    {
        if (aLevel.ShowId == 1) SLogService.CreateLog(aEvent).CommitLauncher();
        logger.DebugFormat(aWord + ": Id={0}, ShowId={1}, Number={2}" + aMore, aLevel.Id, aLevel.ShowId, aLevel.LevelNumber);
    }

    private static void LogPackage(SRewardPackage aPackage, SPlayLevel aLevel)
    {
        var log = SLogService.CreateLog("levelCardPackage").AddParameter("levelType", aLevel.Type).AddParameter("levelId", aLevel.Id)
            .AddParameter("levelShowId", aLevel.ShowId).AddParameter("levelNumber", aLevel.LevelNumber)
            .AddParameter("levelShowDifficulty", aLevel.ShowDifficulty).AddParameter("salt", aPackage.Salt);
        for (var i = 0; i < aPackage.Rewards.Count; i++) log.AddParameter($"reward({i + 1})", aPackage.Rewards[i]);
        log.Commit();
    }

    private static void TellAnalytics(SPlayLevel aLevel)
    {
        var name = aLevel.Type switch
        {
            EPlayLevelType.Design => "fb_mobile_level_achieved",
            EPlayLevelType.Extend => "AchievedLevelExtend",
            EPlayLevelType.Loop => "AchievedLevelLoop",
            _ => null,
        };
        if (name == null) return;
        SFacebook.Inst.LogEvent(name, ("fb_level", aLevel.IsDesign ? aLevel.Id : aLevel.LevelNumber), ("level_id", aLevel.Id),
            ("level_show_id", aLevel.ShowId), ("level_number", aLevel.LevelNumber));
        if (!aLevel.IsDesign) return;
        SFirebase.Inst.LogEvent("level_up", ("level", aLevel.Id), ("level_name", aLevel.LevelNumber), ("level_id", aLevel.Id),
            ("level_show_id", aLevel.ShowId), ("level_number", aLevel.LevelNumber));
        if (aLevel.Id != 5) return;
        SFacebook.Inst.LogEvent("fb_mobile_tutorial_completion", ("fb_success", 1), ("fb_content_id", "5"));
        SFirebase.Inst.LogEvent("tutorial_complete", ("success", 1));
    }
}
