namespace tern.Game;

/// <summary>The game's own name of the seeded generator.</summary>
public class MersenneTwisterRandom : SMersenneTwisterRandom;

/// <summary>An <see cref="SRandom"/> on the generator's default seed.</summary>
public class RandomHelper() : SRandom(DefaultSeed);
