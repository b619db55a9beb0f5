namespace tern.Game;

public enum EGameFailType
{
    Timeover = 1,
    Impasse = 2,
}

/// <summary>
/// Gives and takes what a finished level is worth. A play is settled once, whoever asks: its identity is remembered. The
/// player's progress, the difficulty and the command for the server change together and are saved at once.
/// </summary>
public sealed class SLevelSettlement : SSingleton<SLevelSettlement>
{
    private string won = "";
    private string lost = "";
    private string more = "";

    /// <summary>The events that levels feed, in the order in which they count.</summary>
    public static IEnumerable<ILevelEvent> Events => [];

    /// <summary>The event of that kind, while the player takes part.</summary>
    public static T? Find<T>() where T : class, ILevelEvent => Events.OfType<T>().FirstOrDefault(static row => row.IsTaking);

    public static bool IsTaking(EEventId aEventId) => Events.Any(row => row.EventId == aEventId && row.IsTaking);

    /// <summary>Tells whether home decoration is open, which pays a point a level.</summary>
    public Func<bool> PaysFurniturePoint { get; set; } = static () => false;

    private static SPlayer Player => SPlayer.Inst;

    /// <summary>Tells the server at once that the play has stopped; the loss itself comes when the player gives up.</summary>
    public void LevelFail(SGame aGame, EGameFailType aFailType) =>
        SCommandService.Inst.CmdLevelFail(aGame.PlayLevel!.LevelCode, aGame.LevelLog.PbData, (int)aFailType);

    /// <summary>Settles a win; none when this play has been settled already.</summary>
    public SLevelGains? LevelWin(SGame aGame)
    {
        if (!Once(ref won, aGame)) return null;
        var (level, log) = (aGame.PlayLevel!, aGame.LevelLog);
        SLevelRecordMgr.Inst.LogLevel(level, log, true);
        if (level.ShowId == 1) SLogService.CreateLog("winLevel1").CommitLauncher();
        logger.DebugFormat("GameWin: Id={0}, ShowId={1}, Number={2}", level.Id, level.ShowId, level.LevelNumber);
        Advance(level, log);

        var multiple = level.SettleMultiple;
        var gains = new SLevelGains { Stars = log.Stars * multiple, Coins = log.Coins * multiple };
        Player.AddStar(gains.Stars);
        if (PaysFurniturePoint())
        {
            gains.FurniturePoints = 1;
            Player.AddFurniturePoint(1);
        }
        if (gains.Coins >= 1) Player.AddCoin(gains.Coins);
        if (level.IsWinStreakUnlocked) Player.AddWinStreak(1);
        log.IsWinStreakUnlocked = level.IsWinStreakUnlocked;
        log.FurniturePoints = gains.FurniturePoints;
        log.WinStreakRankingEventMultiple = 1;
        var win = new SLevelWin(level, log.Stars, log.CollectItems, multiple);
        EachEvent(gains, row => row.Win(win, log));

        var salt = ClaimPackage(aGame.RewardPackage, level, gains);
        SCommandService.Inst.CmdLevelWin(level.LevelCode, log.PbData, salt);
        SPlayLevel.ClearEvents();
        Player.Save();
        TellAnalytics(level);
        return gains;
    }

    /// <summary>Settles a loss; false when this play has been settled already.</summary>
    public bool LevelLoss(SGame aGame)
    {
        if (!Once(ref lost, aGame)) return false;
        var (level, log) = (aGame.PlayLevel!, aGame.LevelLog);
        SLevelRecordMgr.Inst.LogLevel(level, log, false);
        logger.DebugFormat("GameLoss: Id={0}, ShowId={1}, Number={2}", level.Id, level.ShowId, level.LevelNumber);
        if (level.ShowId == 1) SLogService.CreateLog("lossLevel1").CommitLauncher();
        if (!level.IsBuffEnable(EBuffId.LifeLimitless)) Player.ConsumeLife(1);
        switch (level.Type)
        {
            case EPlayLevelType.Design:
                Player.LossLevel();
                EaseAfterLosses();
                break;
            case EPlayLevelType.Extend:
                Player.LossExtendLevel();
                break;
            case EPlayLevelType.Loop:
                Player.LossLoopLevel();
                break;
        }
        EachEvent(null, static row =>
        {
            row.Loss();
            return 0;
        });
        SCommandService.Inst.CmdLevelLoss(level.LevelCode, log.PbData);
        Player.Save();
        return true;
    }

    /// <summary>After a rewarded ad: the win's gains once more.</summary>
    public SLevelGains? LevelDoubleSettle(SGame aGame, double aRevenue)
    {
        if (won != aGame.GUID || !Once(ref more, aGame)) return null;
        var (level, log) = (aGame.PlayLevel!, aGame.LevelLog);
        LogMore(level, "GameDoubleSettle", "doubleSettleLevel1");
        var multiple = level.SettleMultiple;
        var gains = new SLevelGains { Stars = log.Stars * multiple, Coins = log.Coins * multiple };
        Player.AddStar(gains.Stars);
        if (gains.Coins >= 1) Player.AddCoin(gains.Coins);
        EachEvent(gains, row => row.DoubleSettle(log));
        SCommandService.Inst.CmdLevelDoubleSettle(level.LevelCode, log.PbData, aRevenue);
        Player.Save();
        return gains;
    }

    /// <summary>After a rewarded ad: the win's coins so many times in all.</summary>
    public SLevelGains? LevelAdSettle(SGame aGame, int aSettleMultiple)
    {
        if (won != aGame.GUID || aSettleMultiple < 1 || !Once(ref more, aGame)) return null;
        var (level, log) = (aGame.PlayLevel!, aGame.LevelLog);
        LogMore(level, "GameAdSettle", "adSettleLevel1");
        var gains = new SLevelGains { Coins = log.Coins * level.SettleMultiple * (aSettleMultiple - 1) };
        Player.AddCoin(gains.Coins);
        SCommandService.Inst.CmdLevelAdSettle(level.LevelCode, log.PbData, aSettleMultiple);
        Player.Save();
        return gains;
    }

    private static bool Once(ref string aSettled, SGame aGame)
    {
        if (aSettled == aGame.GUID) return false;
        aSettled = aGame.GUID;
        return true;
    }

    private static void LogMore(SPlayLevel aLevel, string aWord, string aEvent)
    {
        if (aLevel.ShowId == 1) SLogService.CreateLog(aEvent).CommitLauncher();
        logger.DebugFormat(aWord + ": Id={0}, ShowId={1}, Number={2}", aLevel.Id, aLevel.ShowId, aLevel.LevelNumber);
    }

    /// <summary>An event that fails costs neither the win nor its command.</summary>
    private static void EachEvent(SLevelGains? aGains, Func<ILevelEvent, int> aScore)
    {
        foreach (var row in Events)
        {
            try
            {
                var score = aScore(row);
                if (score != 0 && aGains != null) aGains.Events[row.EventId] = score;
            }
            catch (Exception e)
            {
                logger.Error($"{row.EventId} could not be settled.", e);
            }
        }
    }

    private static void Advance(SPlayLevel aLevel, SLevelLog aLog)
    {
        switch (aLevel.Type)
        {
            case EPlayLevelType.Design:
                Player.WinLevel(aLog.Score);
                AdaptAfterWin();
                break;
            case EPlayLevelType.Extend:
                Player.ExtendLevelPool.Complete(Player.ExtendLv);
                Player.WinExtendLevel();
                break;
            case EPlayLevelType.Loop:
                Player.WinLoopLevel(aLevel.Id);
                break;
        }
    }

    /// <summary>Who wins easily gets harder levels, who struggles easier ones.</summary>
    private static void AdaptAfterWin()
    {
        var (config, score) = (SServerConfig.Inst, Player.LevelRecentScore);
        if (score < config.LevelDifficultyUpScore)
            logger.DebugFormat("GameWin -> UpLevelDifficulty: LevelRecentScore={0}, Result={1}", score, Player.UpLevelDifficulty());
        else if (score > config.LevelDifficultyKeepScore)
            logger.DebugFormat("GameWin -> DownLevelDifficulty: LevelRecentScore={0}, Result={1}", score, Player.DownLevelDifficulty(false));
        else
            logger.DebugFormat("GameWin -> KeepLevelDifficulty: LevelRecentScore={0}", score);
    }

    private static void EaseAfterLosses()
    {
        if (Player.LevelDifficultyPlayTimes >= SServerConfig.Inst.LevelDifficultyDownTimes)
        {
            var eased = Player.DownLevelDifficulty(true);
            logger.DebugFormat("GameLoss -> DownLevelDifficulty: LevelRecentScore={0}, Result={1}", Player.LevelRecentScore, eased);
        }
        else
        {
            logger.DebugFormat("GameLoss -> KeepLevelDifficulty: LevelRecentScore={0}", Player.LevelRecentScore);
        }
    }

    private static uint ClaimPackage(SRewardPackage? aPackage, SPlayLevel aLevel, SLevelGains aGains)
    {
        if (aPackage == null) return 0;
        Player.ClaimRewards(aPackage.TotalRewards);
        aGains.Rewards.AddRange(aPackage.TotalRewards);
        var log = SLogService.CreateLog("levelCardPackage").AddParameter("levelType", aLevel.Type).AddParameter("levelId", aLevel.Id)
            .AddParameter("levelShowId", aLevel.ShowId).AddParameter("levelNumber", aLevel.LevelNumber)
            .AddParameter("levelShowDifficulty", aLevel.ShowDifficulty).AddParameter("salt", (float)aPackage.Salt);
        for (var i = 0; i < aPackage.Rewards.Count; i++) log.AddParameter($"reward({i + 1})", aPackage.Rewards[i]);
        log.Commit();
        return aPackage.Salt;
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
        SOutsideEvents.Commit(name, ("fb_level", aLevel.IsDesign ? aLevel.Id : aLevel.LevelNumber), ("level_id", aLevel.Id),
            ("level_show_id", aLevel.ShowId), ("level_number", aLevel.LevelNumber));
        if (!aLevel.IsDesign) return;
        SOutsideEvents.Commit("level_up", ("level", aLevel.Id), ("level_name", aLevel.LevelNumber), ("level_id", aLevel.Id),
            ("level_show_id", aLevel.ShowId), ("level_number", aLevel.LevelNumber));
        if (aLevel.Id != 5) return;
        SOutsideEvents.Commit("fb_mobile_tutorial_completion", ("fb_success", 1), ("fb_content_id", "5"));
        SOutsideEvents.Commit("tutorial_complete", ("success", 1));
    }
}
