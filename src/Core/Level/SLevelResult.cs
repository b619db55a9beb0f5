namespace tern.Game;

/// <summary>A settled win as its screen shows it. Taken when the win is settled: the level may be gone while it is shown.</summary>
public sealed class SLevelResult
{
    public SLevelResult(SGame aGame, SLevelGains aGains)
    {
        Level = aGame.PlayLevel!;
        Stars = aGame.Stars;
        TimeLeft = aGame.LevelLog.TimeLeft;
        Coins = aGains.GainCoinCount;
        Multiple = Level.SettleMultiple;
        StreakMultiple = aGame.LevelLog.WinStreakRankingEventMultiple;
        Package = aGame.RewardPackage;
        Rewards = List(aGains);
    }

    public SPlayLevel Level { get; }

    /// <summary>1 to 3.</summary>
    public int Stars { get; }

    /// <summary>Seconds that were left on the clock.</summary>
    public int TimeLeft { get; }

    public int Coins { get; }

    /// <summary>How often the player's buffs have counted everything but the furniture points.</summary>
    public int Multiple { get; }

    /// <summary>How often the streak cup has counted the win.</summary>
    public int StreakMultiple { get; }

    /// <summary>Card packs that are still to be opened before the player's eyes.</summary>
    public SRewardPackage? Package { get; }

    /// <summary>Everything but the coins, which stand on the button.</summary>
    public IReadOnlyList<SReward> Rewards { get; }

    public bool IsHard => Level.ShowDifficulty > 0;

    private static List<SReward> List(SLevelGains gains)
    {
        var events = SLevelSettlement.Events.Select(row => row.Shown(gains.Of(row.EventId))).OfType<SReward>();
        IEnumerable<SReward> all = [new SRewardStar(gains.Stars), .. events, new SRewardFurniturePoint(gains.GainFurniturePoint)];
        return [.. all.Where(static reward => reward.Amount > 0)];
    }
}
