namespace tern.Game;

/// <summary>
/// Counts what a finished level is worth, from what its command says: its code, its log and the salt of its card pack. The
/// device and the server count alike. A play is settled once, won or lost.
/// </summary>
public sealed class SLevelLedger : SSingleton<SLevelLedger>
{
    private string? settled;
    private bool isMore;

    /// <summary>What the last settlement has given.</summary>
    public SLevelGains Gains { get; private set; } = new();

    /// <summary>The last win as it counted: whatever is paid on top goes by it. None after a loss.</summary>
    public PbLevelWinRequest? Won { get; private set; }

    private static SPlayer Player => SPlayer.Inst;

    /// <summary>Remembers what became of a play that was settled before this run.</summary>
    public void Restore(string aGuid, PbLevelWinRequest? aWon, bool aMore) => (settled, Won, isMore) = (aGuid, aWon, aMore);

    public ECode CheckEnd(PbLevelCode aLevel) => aLevel.Guid == settled ? ECode.GameSettled : ECode.Succ;

    /// <summary>More for a win is given once, in one way or the other.</summary>
    public ECode CheckMore(PbLevelCode aLevel) =>
        aLevel.Guid != Won?.LevelCode.Guid ? ECode.NotCompleted : isMore ? ECode.GameAdSettled : ECode.Succ;

    public void Win(PbLevelCode aLevel, PbLevelLog aLog, int aSalt)
    {
        (settled, Won, isMore) = (aLevel.Guid, SLevelWorth.Of(aLevel, aLog), false);
        // Whoever wins again without a start would keep the buffs of this one for ever.
        Player.OnLevelPlayActive();
        var log = Won.LevelLog;
        Advance(aLevel, aLog.Score);
        Pay(log, row => row.Win(aLevel, log));
        Gains.GainFurniturePoint = log.FurniturePoints;
        Player.AddFurniturePoint(log.FurniturePoints);
        if (log.IsWinStreakUnlocked) Player.AddWinStreak(1);
        Gains.Rewards.AddRange(PayPack((EPlayLevelType)aLevel.Type, Won.LevelCode.ShowLv, aSalt));
    }

    /// <summary>Opens and pays the card pack of a won level; a salt of 0 stands for none.</summary>
    public static List<SReward> PayPack(EPlayLevelType aType, int aShowLv, int aSalt)
    {
        if (aSalt == 0 || SPlayLevel.CardPackOf(aType, aShowLv) is not { Length: > 0 } pack) return [];
        var package = SRewardPackage.Create([new SRewardThemeCardPackage(pack, 1)]);
        package.Unpack(aSalt);
        Player.ClaimRewards(package.TotalRewards);
        return package.TotalRewards;
    }

    public void Loss(PbLevelCode aLevel)
    {
        (settled, Won) = (aLevel.Guid, null);
        Gains = new SLevelGains();
        if (aLevel.Player?.Buffs.GetValueOrDefault((int)EBuffId.LifeLimitless) is not > 0) Player.ConsumeLife(1);
        switch ((EPlayLevelType)aLevel.Type)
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
        EachEvent(static row => row.Loss());
    }

    /// <summary>The win's gains once more.</summary>
    public void DoubleSettle(PbLevelLog aLog)
    {
        isMore = true;
        var log = SLevelWorth.Again(Won!.LevelLog, aLog);
        Pay(log, row => row.DoubleSettle(Won.LevelCode, log));
        Player.AddLevelDoubleSettleTimes();
    }

    /// <summary>The win's coins so many times in all.</summary>
    public void AdSettle(int aMultiple)
    {
        isMore = true;
        var (level, log) = (Won!.LevelCode, Won.LevelLog);
        var multiple = Math.Min(aMultiple, SPowerGauge.Best(SPlayLevel.IsShownHard(level.ShowLv)));
        Gains = new SLevelGains { GainCoinCount = log.Coins * level.SettleMultiple * (multiple - 1) };
        Player.AddCoin(Gains.GainCoinCount);
    }

    /// <summary>An event that fails costs neither the others nor the win.</summary>
    internal static void EachEvent(Action<ILevelEvent> aStep)
    {
        foreach (var row in SLevelSettlement.Events)
        {
            try
            {
                aStep(row);
            }
            catch (Exception e)
            {
                logger.Error($"{row.EventId} could not be settled.", e);
            }
        }
    }

    private void Pay(PbLevelLog log, Func<ILevelEvent, int> score)
    {
        var multiple = Won!.LevelCode.SettleMultiple;
        var gains = Gains = new SLevelGains { Stars = log.Stars * multiple, GainCoinCount = log.Coins * multiple };
        Player.AddStar(gains.Stars);
        if (gains.GainCoinCount >= 1) Player.AddCoin(gains.GainCoinCount);
        EachEvent(row =>
        {
            if (score(row) is not 0 and var gain) gains.Events[row.EventId] = gain;
        });
    }

    private static void Advance(PbLevelCode aLevel, int aScore)
    {
        switch ((EPlayLevelType)aLevel.Type)
        {
            case EPlayLevelType.Design:
                Player.WinLevel(aScore);
                AdaptAfterWin();
                break;
            case EPlayLevelType.Extend:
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
}
