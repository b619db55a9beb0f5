namespace tern.Game;

/// <summary>How somebody plays. Times are in seconds.</summary>
/// <param name="Think">Finding a set, from the fastest to the slowest.</param>
/// <param name="Move">Taking one card from shelf to shelf.</param>
/// <param name="Ahead">Sets that are planned at once; more than one means that the back rows are looked at too.</param>
public sealed record PlayerHabits(string Name, (double Least, double Most) Think, double Move, int Ahead)
{
    public static readonly PlayerHabits Careful = new("careful", (1, 2), 0.7, 3);
    public static readonly PlayerHabits Average = new("average", (2, 4), 1, 1);
    public static readonly PlayerHabits Careless = new("careless", (3, 6), 1.35, 1);

    public static IReadOnlyList<PlayerHabits> All { get; } = [Careful, Average, Careless];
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
/// <param name="Thinking">Seconds of looking for a set.</param>
/// <param name="Moving">Seconds with a card in hand.</param>
/// <param name="Waiting">Seconds in which nothing could be done but wait for a shelf.</param>
public sealed record TrialResult(ETrialEnd End, int Stars, int Moves, int Sets, double Seconds, int Given, double Thinking, double Moving, double Waiting);
