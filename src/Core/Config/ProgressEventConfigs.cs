/*
 * Describes the rewards and goals of the daily gifts, the to-do list, the star chests and the
 * treasure hunt. Each event class owns a list of records, and its Setup fills that list from a
 * server message through SRecords.Refill. The records copy their plain values and parse their
 * rewards. Conditions are not stored with an event: they are built on each read from the feature
 * levels, so a changed level takes effect without another Setup of the event.
 */
namespace tern.Game;

// The four events that a player plays alone. Each opens at a level that the server tunes.

public sealed class SSignInDayConfig : IConfigRecord<PbSignInDayConfig>
{
    public List<SReward> Rewards { get; private set; } = [];

    /// <summary>
    /// Replaces the whole reward list, so a list read before this call is not the one that Rewards
    /// returns afterwards.
    /// </summary>
    public void Setup(PbSignInDayConfig aPbData) => Rewards = SReward.Parse(aPbData.Rewards);
}

/// <summary>Daily gifts.</summary>
public sealed class SSignInEventConfig
{
    public List<SSignInDayConfig> Days { get; } = [];
    /// <summary>
    /// Each read makes a new list holding the level of that moment, 19 unless the server has
    /// changed it. A list kept from an earlier read does not follow later changes.
    /// </summary>
    public List<SCondition> Conditions => SFeatureUnlockConditionConfig.Level(unlock => unlock.SignInEventLvRequired);

    public void Setup(PbSignInEventConfig? aPbData)
    {
        // Without a message the present days stay in force. Days itself is never replaced, so
        // whoever holds the list sees the refilled content.
        if (aPbData is not null)
            SRecords.Refill(Days, aPbData.Days);
    }
}

public sealed class SPassMissionConfig : IConfigRecord<PbPassMissionConfig>
{
    /// <summary>Levels to win.</summary>
    public int TargetLvs { get; private set; }
    public List<SReward> Rewards { get; private set; } = [];

    /// <summary>
    /// The target is taken as sent, 0 included; the filter for positive values applies to the
    /// feature levels only.
    /// </summary>
    public void Setup(PbPassMissionConfig aPbData) => (TargetLvs, Rewards) = (aPbData.TargetLvs, SReward.Parse(aPbData.Rewards));
}

/// <summary>The to-do list.</summary>
public sealed class SPassMissionEventConfig
{
    public List<SPassMissionConfig> PassMissions { get; } = [];
    public List<SCondition> Conditions => SFeatureUnlockConditionConfig.Level(unlock => unlock.PassMissionEventLvRequired);

    public void Setup(PbPassMissionEventConfig? aPbData)
    {
        if (aPbData is not null)
            SRecords.Refill(PassMissions, aPbData.PassMissions);
    }
}

public sealed class SStarTreasureChestConfig : IConfigRecord<PbStarTreasureChestConfig>
{
    /// <summary>Stars to collect.</summary>
    public int TargetStars { get; private set; }
    public List<SReward> Rewards { get; private set; } = [];

    public void Setup(PbStarTreasureChestConfig aPbData) => (TargetStars, Rewards) = (aPbData.TargetStars, SReward.Parse(aPbData.Rewards));
}

/// <summary>Star chests.</summary>
public sealed class SStarTreasureChestEventConfig
{
    public List<SStarTreasureChestConfig> StarTreasureChests { get; } = [];
    public List<SCondition> Conditions => SFeatureUnlockConditionConfig.Level(unlock => unlock.StarTreasureChestEventLvRequired);

    public void Setup(PbStarTreasureChestEventConfig? aPbData)
    {
        // A missing message means no change here, not an event without chests.
        if (aPbData is not null)
            SRecords.Refill(StarTreasureChests, aPbData.StarTreasureChests);
    }
}

public sealed class SItemCollectMissionConfig : IConfigRecord<PbItemCollectMissionConfig>
{
    public int ItemCount { get; private set; }
    public List<SReward> Rewards { get; private set; } = [];

    /// <summary>
    /// Count and rewards are set together, so a mission does not keep the rewards of an earlier
    /// target.
    /// </summary>
    public void Setup(PbItemCollectMissionConfig aPbData) => (ItemCount, Rewards) = (aPbData.ItemCount, SReward.Parse(aPbData.Rewards));
}

/// <summary>One run of the treasure hunt.</summary>
public sealed class SItemCollectConfig : IConfigRecord<PbItemCollectConfig>
{
    /// <summary>The card to find on the shelves.</summary>
    public string ItemUid { get; private set; } = "";

    /// <summary>Seconds.</summary>
    public int Duration { get; private set; }
    public int Interval { get; private set; }
    public string Background { get; private set; } = "";
    public List<SItemCollectMissionConfig> Missions { get; private set; } = [];

    public void Setup(PbItemCollectConfig aPbData)
    {
        (ItemUid, Duration, Interval, Background) = (aPbData.ItemUid, aPbData.Duration, aPbData.Interval, aPbData.Background);
        // Missions gets a new list before it is filled, so a list handed out earlier keeps its
        // content. Collects in the event class works the other way: it stays the same list and is
        // refilled in place.
        SRecords.Refill(Missions = [], aPbData.Missions);
    }
}

/// <summary>The treasure hunt.</summary>
public sealed class SItemCollectEventConfig
{
    public List<SItemCollectConfig> Collects { get; } = [];
    public List<SCondition> Conditions => SFeatureUnlockConditionConfig.Level(unlock => unlock.ItemCollectEventLvRequired);

    public void Setup(PbItemCollectEventConfig? aPbData)
    {
        if (aPbData is not null)
            SRecords.Refill(Collects, aPbData.Collects);
    }
}
