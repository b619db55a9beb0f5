namespace tern.Game;

/// <summary>A wide shelf that does something of its own.</summary>
/// <param name="Behavior">What it does.</param>
/// <param name="Sign">How level recipes write it.</param>
/// <param name="Look">The picture that tells it from afar.</param>
public sealed record SBoxKind(EBoxBehavior Behavior, char Sign, EBox3Style Look)
{
    public static readonly IReadOnlyList<SBoxKind> All =
    [
        new(EBoxBehavior.Swap, 'T', EBox3Style.Box3_4_1),
        new(EBoxBehavior.Freeze, 'C', EBox3Style.Box3_4_2),
    ];
}
