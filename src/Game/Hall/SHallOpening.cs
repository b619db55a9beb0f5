namespace tern.Game;

/// <summary>Something that opens by itself over the hall.</summary>
/// <param name="Open">Brings it up.</param>
/// <param name="Prepare">Makes it ready before. Meanwhile the player may still go another way.</param>
public sealed record SHallOpening(Action Open, Func<Task>? Prepare = null);
