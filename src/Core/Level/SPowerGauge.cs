namespace tern.Game;

/// <summary>The gauge on which an arrow swings over five zones: where it stops, it multiplies the coins of a win.</summary>
/// <param name="Zone">1 to 5 from the left.</param>
/// <param name="Multiple">How many times the coins are paid in all.</param>
public readonly record struct SPowerGauge(int Zone, int Multiple)
{
    private const float Middle = 54;
    private const float Edge = 162.48f;
    private static readonly int[] multiples = [2, 3, 5, 3, 2];

    /// <param name="aX">The arrow's distance from the middle of the gauge. A bound belongs to the inner zone.</param>
    /// <param name="aHard">Hard levels pay twice as much.</param>
    public static SPowerGauge At(float aX, bool aHard)
    {
        var zone = aX < -Edge ? 1 : aX > Edge ? 5 : aX < -Middle ? 2 : aX > Middle ? 4 : 3;
        return new SPowerGauge(zone, MultipleOf(zone, aHard));
    }

    public static int MultipleOf(int aZone, bool aHard) => multiples[aZone - 1] * (aHard ? 2 : 1);

    /// <summary>The zone in the middle.</summary>
    public static int Best(bool aHard) => MultipleOf(3, aHard);

    /// <summary>Whether an arrow can have stopped there.</summary>
    public static bool Has(int aMultiple, bool aHard) => Enumerable.Range(1, multiples.Length).Any(zone => MultipleOf(zone, aHard) == aMultiple);
}
