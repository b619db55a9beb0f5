namespace tern.Game;

/// <summary>The months of the daily challenge; month m stands at position m - 1.</summary>
public sealed class SDailyChallengeEventConfig
{
    public List<SDailyChallengeMonthConfig> Months { get; } = [];

    public void Setup(PbDailyChallengeEventConfig? aPbData)
    {
        if (aPbData is null)
            return;
        Months.Clear();
        foreach (var pb in aPbData.Months)
        {
            var month = new SDailyChallengeMonthConfig(Months.Count + 1);
            month.Setup(pb);
            Months.Add(month);
        }
    }
}

/// <summary>A calendar month, as long as it is in the present year: a server goes from one into the next.</summary>
public sealed class SDailyChallengeMonthConfig(int aMonth)
{
    private readonly List<SDailyChallengeDayConfig> days = [];

    public int Month { get; } = aMonth;
    public int Year => STime.NowDate(true).Year;
    public int DayCount => STime.MonthDays(Year, Month);
    public IReadOnlyList<SDailyChallengeDayConfig> Days => days.Count > DayCount ? days[..DayCount] : days;
    public List<SDailyChallengeNodeConfig> Nodes { get; } = [];

    public void Setup(PbDailyChallengeMonthConfig? aPbData)
    {
        if (aPbData is null)
            return;
        days.Clear();
        foreach (var pb in aPbData.Days)
        {
            var day = new SDailyChallengeDayConfig(Month, days.Count + 1);
            day.Setup(pb);
            days.Add(day);
        }
        Nodes.Clear();
        foreach (var pb in aPbData.Nodes)
        {
            var node = new SDailyChallengeNodeConfig(Nodes.Count);
            node.Setup(pb);
            Nodes.Add(node);
        }
    }
}

/// <summary>A day, counted from 1, with its level; none when the configuration names none.</summary>
public sealed class SDailyChallengeDayConfig(int aMonth, int aDay)
{
    public int Month { get; } = aMonth;
    public int Day { get; } = aDay;
    public SChallengeLevelConfig? Level { get; private set; }

    public void Setup(PbDailyChallengeDayConfig aPbData)
    {
        Level = null;
        if (aPbData.Level is { } pb)
            (Level = new()).Setup(pb);
    }
}

/// <summary>A gift of the month, opened by days won.</summary>
public sealed class SDailyChallengeNodeConfig(int aIndex)
{
    public int Index { get; } = aIndex;
    public int Score { get; private set; }
    public List<SReward> Rewards { get; private set; } = [];

    public void Setup(PbDailyChallengeNodeConfig aPbData) => (Score, Rewards) = (aPbData.Score, SReward.Parse(aPbData.Rewards));
}

/// <summary>Names the level of a day.</summary>
public sealed class SChallengeLevelConfig
{
    public int id { get; private set; }
    public string levelNumber { get; private set; } = "";

    public bool IsExist() => SGameConfig.LevelExists(levelNumber);

    public void Setup(PbChallengeLevelConfig aPbData) => (id, levelNumber) = (aPbData.Id, aPbData.LevelNumber);
}
