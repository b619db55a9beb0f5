namespace tern.Game;

/// <summary>One day of the calendar with its level. It can be played until it is won.</summary>
/// <param name="aMonth">Its month.</param>
/// <param name="aDay">Counted from 1.</param>
public sealed class SDailyChallengeDay(SDailyChallengeMonth aMonth, int aDay)
{
    public SDailyChallengeMonth Month { get; } = aMonth;
    public int Day { get; } = aDay;

    /// <summary>How often its level was started.</summary>
    public int Times { get; internal set; }
    public bool Completed { get; internal set; }

    public bool Unlocked => STime.NowDate().Day >= Day;

    /// <summary>Testers don't wait for a day to come.</summary>
    public bool HasCome => Unlocked || STester.Inst.EnableDailyChallengeTest;

    /// <summary>Today's first try costs nothing, every other one an ad.</summary>
    public bool IsFree => Times < 1 && Month.Today == this;

    /// <summary>None when the configuration names none.</summary>
    public SChallengeLevelConfig? Level => Month.Config?.Days.ElementAtOrDefault(Day - 1)?.Level;

    /// <summary>A new play of its level; none when the layout is missing.</summary>
    public SPlayLevel? PlayLevel
    {
        get
        {
            if (Level is not { } config || !config.IsExist()) return null;
            var level = SPlayLevel.Create(config);
            level.Userdata = this;
            return level;
        }
    }

    /// <summary>False once its month is over: the play goes on, but the day takes no new one.</summary>
    public bool Start(PbLevelCode aLevelCode, bool aAdModel) => SCommandService.Inst.CmdDailyChallengeEventStart(
        Month.Year, Month.Month, Day, aLevelCode, aAdModel);

    public void Loss(PbLevelCode aLevelCode, PbLevelLog aLevelLog) => SCommandService.Inst.CmdDailyChallengeEventLoss(
        Month.Year, Month.Month, Day, aLevelCode, aLevelLog);

    /// <summary>The first win pays the level's card pack; every later one nothing, and is false.</summary>
    public bool Win(PbLevelCode aLevelCode, PbLevelLog aLevelLog, SRewardPackage? aRewardPackage) =>
        SCommandService.Inst.CmdDailyChallengeEventWin(Month.Year, Month.Month, Day, aLevelCode, aLevelLog, aRewardPackage?.Salt ?? 0);

    internal void OnStarted()
    {
        Times++;
        SPlayer.Inst.OnLevelPlayActive();
    }
}
