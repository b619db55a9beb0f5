namespace Tern.Trials;

/// <summary>How somebody plays. Times are in seconds.</summary>
/// <param name="Glance">Looking at one of the goods while searching.</param>
/// <param name="Overlook">How likely a set that lies in sight is not noticed.</param>
/// <param name="Move">Taking one card from shelf to shelf.</param>
/// <param name="Slip">How often a card is let go beside its shelf and has to be taken again.</param>
/// <param name="Choice">Sets in sight among which the best is taken; the others are not thought of.</param>
/// <param name="Ahead">Sets that are planned at once; more than one means that the back rows are looked at too.</param>
public sealed record PlayerHabits(string Name, double Glance, double Overlook, double Move, double Slip, int Choice, int Ahead)
{
    /// <summary>Until a search begins.</summary>
    private const double Reaction = 0.4;

    /// <summary>How much searches differ, and how much the same person differs from play to play.</summary>
    private const double SearchSpread = 0.4;
    private const double FormSpread = 0.1;

    public static readonly PlayerHabits Careful = new("careful", 0.017, 0.05, 0.8, 0.03, 4, 3);
    public static readonly PlayerHabits Average = new("average", 0.024, 0.15, 1.05, 0.06, 2, 1);
    public static readonly PlayerHabits Careless = new("careless", 0.030, 0.25, 1.3, 0.1, 1, 1);

    public static IReadOnlyList<PlayerHabits> All { get; } = [Careful, Average, Careless];

    /// <summary>Takes a freeze and a hammer when time runs short.</summary>
    public bool HasItems { get; init; }

    /// <summary>How slow a person is in one play; 1 is as always.</summary>
    public static double Form(Random aRandom) => Spread(aRandom, FormSpread);

    /// <summary>
    /// Seconds until a set is found: one of the goods is picked out and the shelves are searched for its like, in vain
    /// until it happens to be one of a set. So crowded shelves, many kinds and few sets all take longer.
    /// </summary>
    /// <param name="aCounts">How many of each kind are in sight.</param>
    public double Search(ReadOnlySpan<int> aCounts, Random aRandom)
    {
        var (goods, kinds, sets) = (0, 0, 0);
        foreach (var count in aCounts)
        {
            goods += count;
            if (count > 0) kinds++;
            if (count >= 3 && aRandom.NextDouble() >= Overlook) sets++;
        }
        var vain = (kinds - sets) / (sets + 1.0);
        return (Reaction + Glance * goods * (vain + 2 / 3.0)) * Spread(aRandom, SearchSpread);
    }

    /// <summary>The sets in sight that the player thinks of, a bit for each kind.</summary>
    public ulong Notice(ReadOnlySpan<int> aCounts, Random aRandom)
    {
        var (noticed, sets) = (0UL, 0);
        for (var kind = 0; kind < aCounts.Length; kind++)
            if (aCounts[kind] >= 3)
                sets++;
        for (var (kind, wanted) = (0, Choice); kind < aCounts.Length && wanted > 0; kind++)
            if (aCounts[kind] >= 3 && aRandom.Next(sets--) < wanted)
            {
                noticed |= 1UL << kind;
                wanted--;
            }
        return noticed;
    }

    private static double Spread(Random aRandom, double aWidth) =>
        Math.Exp(aWidth * Math.Sqrt(-2 * Math.Log(1 - aRandom.NextDouble())) * Math.Cos(2 * Math.PI * aRandom.NextDouble()));
}

public enum ETrialEnd
{
    Win,
    Timeout,

    /// <summary>No slot is free.</summary>
    Impasse,

    /// <summary>Slots are free, but there is neither a set nor a row to uncover.</summary>
    DeadBoard,
}

/// <summary>One level played by nobody. Seconds are those of the game.</summary>
/// <param name="Moves">Cards taken to another slot.</param>
/// <param name="Given">All the seconds that the level gave.</param>
/// <param name="Left">Seconds left on the clock at the end.</param>
/// <param name="Thinking">Seconds of looking for a set.</param>
/// <param name="Moving">Seconds with a card in hand.</param>
/// <param name="Waiting">Seconds in which nothing could be done but wait for a shelf.</param>
public sealed record TrialResult(ETrialEnd End, int Stars, int Moves, int Sets, double Seconds, int Given, int Left, double Thinking, double Moving, double Waiting);
