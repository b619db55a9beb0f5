namespace tern.Game;

/// <summary>
/// An event that levels feed: a feature of <see cref="SPlayerFeatures.All"/> that also answers here. It scores 0 while it
/// does not take part. The score goes into the play's log first; what the log says is then added, here and at the server,
/// up to the most that <see cref="SLevelWorth"/> has for it: one for each level, unless a row there says more.
/// </summary>
public interface ILevelEvent
{
    EEventId EventId { get; }

    /// <summary>The player takes part now.</summary>
    bool IsTaking => false;

    /// <summary>How far the player is, for the window before a level; none while there is nothing to show.</summary>
    SEventProgress? Progress => null;

    /// <summary>Writes into the log what a win is worth. Nothing is added yet.</summary>
    void Score(SLevelWin aWin, SLevelLog aLog);

    /// <summary>Adds the logged score, and tells what the hall shall show.</summary>
    int Win(PbLevelCode aLevel, PbLevelLog aLog);

    /// <summary>How the win screen shows what a win has counted; none for what it tells in another way.</summary>
    SReward? Shown(int aScore) => null;

    /// <summary>The win is about to count once more: takes out of its log what no longer does.</summary>
    void ScoreAgain(SLevelLog aLog)
    {
    }

    /// <summary>Adds the logged score once more.</summary>
    int DoubleSettle(PbLevelCode aLevel, PbLevelLog aLog) => Win(aLevel, aLog);

    void Loss()
    {
    }
}

/// <summary>An event as the window before a level shows it.</summary>
/// <param name="TimeLeft">Seconds; it is over at 0 and then comes first.</param>
/// <param name="Claimable">Rewards that wait to be taken.</param>
/// <param name="Fill">The way to the next reward, from 0 to 1.</param>
public sealed record SEventProgress(int TimeLeft, int Claimable, float Fill);

/// <summary>A race over levels, as the windows before and after a level show it.</summary>
public interface ILevelRace : ILevelEvent
{
    /// <summary>In the order in which they came; empty before the player has joined.</summary>
    IReadOnlyList<SRacer> Racers { get; }

    /// <summary>The score that wins.</summary>
    int Finish { get; }

    /// <summary>It runs, and the player has come far enough for it.</summary>
    bool IsThere { get; }
}

public sealed record SRacer(string Name, int Score, bool IsSelf);

/// <summary>A cup in which each win in a row counts more than the last.</summary>
public interface IStreakCup : ILevelEvent
{
    int WinStreak { get; }

    /// <summary>What a win counts on each of the five steps.</summary>
    IReadOnlyList<int> Multiples { get; }
}

/// <summary>What a win brings before any event looks at it.</summary>
/// <param name="Level">The level that was won.</param>
/// <param name="Stars">1 to 3.</param>
/// <param name="CollectCount">Event cards that were matched.</param>
/// <param name="Multiple">1, 2 or 4, as the player's buffs have it.</param>
public sealed record SLevelWin(SPlayLevel Level, int Stars, int CollectCount, int Multiple);

/// <summary>What a settlement has given, for the screens that show it. Each shows it once.</summary>
public sealed class SLevelGains
{
    public int Stars { get; set; }
    public int GainCoinCount { get; set; }
    public int GainFurniturePoint { get; set; }
    public List<SReward> Rewards { get; } = [];

    /// <summary>What each event has counted.</summary>
    public Dictionary<EEventId, int> Events { get; } = [];

    public int GainRewardStar => Of(EEventId.LocalStarTreasureChest);
    public int GainLvCount => Of(EEventId.LocalPassMission);
    public int GainItemCollectCount => Of(EEventId.LocalItemCollect);
    public int GainPassCount => Of(EEventId.OnlinePassEvent);
    public int GainRacingCount => Of(EEventId.OnlineLevelRace);
    public int GainLevelTimeCount => Of(EEventId.OnlineLevelTime);
    public int GainWinStreakRankingCount => Of(EEventId.OnlineWinStreakRanking);
    public int GainStarRankingCount => Of(EEventId.OnlineStarRanking);

    /// <summary>More than the levels alone would have paid.</summary>
    public bool IsMultiplied { get; set; }

    public void Add(SLevelGains aGains)
    {
        IsMultiplied |= aGains.IsMultiplied;
        Stars += aGains.Stars;
        GainCoinCount += aGains.GainCoinCount;
        GainFurniturePoint += aGains.GainFurniturePoint;
        Rewards.AddRange(aGains.Rewards);
        foreach (var (id, gain) in aGains.Events) Events[id] = Of(id) + gain;
    }

    /// <summary>What one event has counted; the older ones also have a name above.</summary>
    public int Of(EEventId aEventId) => Events.GetValueOrDefault(aEventId);
}
