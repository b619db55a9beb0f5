namespace Tern.Economy;

/// <summary>How somebody plays, day after day.</summary>
/// <param name="Name">As the tables call them.</param>
/// <param name="Sittings">Of a quarter of an hour, some hours apart.</param>
/// <param name="Pays">For the beginner bundle, one VIP pass and the premium side of each shop pass.</param>
internal sealed record Habit(string Name, int Sittings, bool Pays)
{
    public static IReadOnlyList<Habit> All { get; } =
    [
        new("15 min, free", 1, false),
        new("15 min, paying", 1, true),
        new("45 min, free", 3, false),
        new("45 min, paying", 3, true),
    ];
}
