namespace tern.Game;

// The timed competitions. Each opens at a level that the server tunes; the conditions in the messages play no part.

/// <summary>Events that the server plans together.</summary>
public sealed class SEventSchedule : IConfigRecord<PbEventSchedule>
{
    public List<int> EventIds { get; private set; } = [];
    public int Duration { get; private set; }

    public void Setup(PbEventSchedule aPbData) => (EventIds, Duration) = ([.. aPbData.EventIds], aPbData.Duration);
}

public sealed class SEventScheduleConfig
{
    public string Version { get; private set; } = "";
    public List<SEventSchedule> Schedules { get; } = [];

    public void Setup(PbEventScheduleConfig? aPbData)
    {
        if (aPbData is null)
            return;
        Version = aPbData.Version;
        SRecords.Refill(Schedules, aPbData.Schedules);
    }
}

/// <summary>Level race: who wins enough levels first.</summary>
public sealed class SLevelRaceEventConfig
{
    /// <summary>As it was told last.</summary>
    public PbLevelRaceEventConfig PbData { get; private set; } = new();

    public long TargetScore { get; private set; }
    public long Duration { get; private set; }
    public long Interval { get; private set; }
    public List<SReward> WinerRewards { get; private set; } = [];
    public List<SReward> LooserRewards { get; private set; } = [];
    public List<SCondition> Conditions => SFeatureUnlockConditionConfig.Level(unlock => unlock.LevelRaceEventLvRequired);

    public void Setup(PbLevelRaceEventConfig? aPbData)
    {
        if (aPbData is null)
            return;
        PbData = aPbData;
        (TargetScore, Duration, Interval) = (aPbData.TargetScore, aPbData.Duration, aPbData.Interval);
        (WinerRewards, LooserRewards) = (SReward.Parse(aPbData.WinerRewards), SReward.Parse(aPbData.LooserRewards));
    }
}

/// <summary>A floor of the tower.</summary>
public sealed class SLevelTimeNodeConfig : IConfigRecord<PbLevelTimeNodeConfig>
{
    /// <summary>The score that reaches it, counted from the ground.</summary>
    public int Value { get; private set; }
    public List<SReward> Rewards { get; private set; } = [];
    public string RewardIcon { get; private set; } = "";

    public void Setup(PbLevelTimeNodeConfig aPbData) => (Value, Rewards, RewardIcon) = (aPbData.Value, SReward.Parse(aPbData.Rewards), aPbData.RewardIcon);
}

/// <summary>Tower climb: levels won in a limited time.</summary>
public sealed class SLevelTimeEventConfig
{
    /// <summary>As it was told last.</summary>
    public PbLevelTimeEventConfig PbData { get; private set; } = new();

    public long Duration { get; private set; }
    public long Interval { get; private set; }
    public List<SLevelTimeNodeConfig> Nodes { get; } = [];
    public List<SCondition> Conditions => SFeatureUnlockConditionConfig.Level(unlock => unlock.LevelTimeEventLvRequired);

    public void Setup(PbLevelTimeEventConfig? aPbData)
    {
        if (aPbData is null)
            return;
        PbData = aPbData;
        (Duration, Interval) = (aPbData.Duration, aPbData.Interval);
        SRecords.Refill(Nodes, aPbData.Nodes);
    }
}

/// <summary>What a place in a cup wins.</summary>
public abstract class SCupPrize
{
    public List<SReward> Rewards { get; protected set; } = [];
    public string RewardIcon { get; protected set; } = "";
}

public sealed class SStarRankingConfig : SCupPrize, IConfigRecord<PbStarRankingConfig>
{
    public void Setup(PbStarRankingConfig aPbData) => (Rewards, RewardIcon) = (SReward.Parse(aPbData.Rewards), aPbData.RewardIcon);
}

/// <summary>Star cup: prizes by rank, the first entry for the first.</summary>
public sealed class SStarRankingEventConfig
{
    /// <summary>As it was told last.</summary>
    public PbStarRankingEventConfig PbData { get; private set; } = new();

    public int Duration { get; private set; }
    public int Interval { get; private set; }
    public List<SStarRankingConfig> Rankings { get; } = [];
    public List<SCondition> Conditions => SFeatureUnlockConditionConfig.Level(unlock => unlock.StarRankingEventLvRequired);

    public void Setup(PbStarRankingEventConfig? aPbData)
    {
        if (aPbData is null)
            return;
        PbData = aPbData;
        (Duration, Interval) = (aPbData.Duration, aPbData.Interval);
        SRecords.Refill(Rankings, aPbData.Rankings);
    }
}

public sealed class SWinStreakRankingConfig : SCupPrize, IConfigRecord<PbWinStreakRankingConfig>
{
    public void Setup(PbWinStreakRankingConfig aPbData) => (Rewards, RewardIcon) = (SReward.Parse(aPbData.Rewards), aPbData.RewardIcon);
}

/// <summary>Streak cup: prizes by rank, and what a win counts by the length of the streak.</summary>
public sealed class SWinStreakRankingEventConfig
{
    /// <summary>As it was told last.</summary>
    public PbWinStreakRankingEventConfig PbData { get; private set; } = new();

    public int Duration { get; private set; }
    public int Interval { get; private set; }
    public List<int> Multiples { get; } = [];
    public List<SWinStreakRankingConfig> Rankings { get; } = [];
    public List<SCondition> Conditions => SFeatureUnlockConditionConfig.Level(unlock => unlock.WinStreakRankingEventLvRequired);

    /// <summary>Merges place by place: a message with fewer entries keeps the later ones.</summary>
    public void Setup(PbWinStreakRankingEventConfig? aPbData)
    {
        if (aPbData is null)
            return;
        PbData = aPbData;
        (Duration, Interval) = (aPbData.Duration, aPbData.Interval);
        for (var i = 0; i < aPbData.Multiples.Count; i++)
        {
            if (i == Multiples.Count)
                Multiples.Add(0);
            Multiples[i] = aPbData.Multiples[i];
        }
        for (var i = 0; i < aPbData.Rankings.Count; i++)
        {
            if (i == Rankings.Count)
                Rankings.Add(new());
            Rankings[i].Setup(aPbData.Rankings[i]);
        }
    }
}
