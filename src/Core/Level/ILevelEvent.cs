namespace tern.Game;

/// <summary>
/// An event that levels feed. A feature joins by its line in <see cref="SLevelSettlement.Events"/>; each answers 0 while it
/// does not take part.
/// </summary>
public interface ILevelEvent
{
    EEventId EventId { get; }

    /// <summary>Adds what a win is worth, writes it into the log, and tells what the hall shall show.</summary>
    int Win(SLevelWin aWin, SLevelLog aLog);

    /// <summary>Adds the logged score once more.</summary>
    int DoubleSettle(SLevelLog aLog) => 0;

    void Loss()
    {
    }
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
    public int Coins { get; set; }
    public int FurniturePoints { get; set; }
    public List<SReward> Rewards { get; } = [];
    public Dictionary<EEventId, int> Events { get; } = [];

    public void Add(SLevelGains aGains)
    {
        Stars += aGains.Stars;
        Coins += aGains.Coins;
        FurniturePoints += aGains.FurniturePoints;
        Rewards.AddRange(aGains.Rewards);
        foreach (var (id, gain) in aGains.Events) Events[id] = Events.GetValueOrDefault(id) + gain;
    }
}
