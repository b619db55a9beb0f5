namespace tern.Game;

/// <summary>What levels have brought, from their settlement until the hall has shown it.</summary>
internal sealed class SGainBook
{
    private IReadOnlyList<SReward> flying = [];

    /// <summary>Won, and still to be shown by the hall.</summary>
    public SLevelGains Hall { get; set; } = new();

    /// <summary>Won in levels that were played one after the other without a look into the hall.</summary>
    public SLevelGains Run { get; private set; } = new();

    /// <summary>What flies into the hall when the player is back there.</summary>
    public IReadOnlyList<SReward> Flying => flying;

    /// <summary>The player goes straight on to the next level: what the last one brought waits with the rest.</summary>
    public void ChangeWinRewardCount()
    {
        Run.Add(Hall);
        Hall = new SLevelGains();
    }

    public void ClearWinReward() => Run = new SLevelGains();

    /// <summary>The player returns to the hall: it shows all gains at once.</summary>
    public void AddGainReward()
    {
        Hall = Run;
        ClearWinReward();
        flying =
        [
            .. new SReward[]
            {
                new SRewardCollectEventItem(SPlayerFeatures.CollectedKind, Hall.GainItemCollectCount),
                new SRewardFurniturePoint(Hall.GainFurniturePoint),
                new SRewardCoin(Hall.GainCoinCount),
            }.Where(static reward => reward.Amount > 0),
        ];
    }

    /// <summary>Hands out what shall fly, once.</summary>
    public IReadOnlyList<SReward> Take()
    {
        var rewards = flying;
        flying = [];
        return rewards;
    }
}
