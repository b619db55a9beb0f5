namespace Tern.GameServer.People;

/// <summary>Draws that depend on nothing but their seeds.</summary>
public struct Dice(long a, long b, long c)
{
    private ulong state = Mix(Mix(Mix((ulong)a) + (ulong)b) + (ulong)c);

    /// <summary>From 0 to below 1.</summary>
    public double Roll() => (Mix(state += 0x9E3779B97F4A7C15) >> 11) * (1.0 / (1L << 53));

    /// <summary>One of a billion, from 1.</summary>
    public int Number() => 1 + (int)(Roll() * 1_000_000_000);

    /// <summary>Mean 0, deviation 1, never beyond 3.5.</summary>
    public double Bell() => (Roll() + Roll() + Roll() + Roll() - 2) * 1.7320508;

    private static ulong Mix(ulong x)
    {
        x = (x ^ (x >> 30)) * 0xBF58476D1CE4E5B9;
        x = (x ^ (x >> 27)) * 0x94D049BB133111EB;
        return x ^ (x >> 31);
    }
}
