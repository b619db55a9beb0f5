/*
 * Draws repeatable numbers from a seeded state of 624 words. Each int32 takes the next word and
 * scrambles its bits; when the words are used up, Generate renews them all. An index above N marks
 * a generator without a seed, which int32 then seeds with DefaultSeed.
 */
namespace Quill.Common;

/// <summary>MT19937: a seed gives the same draws on every machine.</summary>
public class SMersenneTwisterRandom
{
    public const uint DefaultSeed = 5489;

    private const int N = 624;
    private const int M = 397;
    private readonly uint[] state = new uint[N];
    private uint index = N + 1;

    public void init(uint seed)
    {
        state[0] = seed;
        for (uint i = 1; i < N; i++) state[i] = 1812433253 * (state[i - 1] ^ (state[i - 1] >> 30)) + i;
        index = N;
    }

    public static uint twist(uint m, uint u, uint v) =>
        m ^ (((u & 0x80000000) | (v & 0x7fffffff)) >> 1) ^ ((v & 1) == 0 ? 0 : 0x9908b0df);

    public uint int32()
    {
        if (index > N) init(DefaultSeed);
        if (index == N) Generate();
        var y = state[index++];
        y ^= y >> 11;
        y ^= (y << 7) & 0x9d2c5680;
        y ^= (y << 15) & 0xefc60000;
        return y ^ (y >> 18);
    }

    public uint int31() => int32() >> 1;

    private void Generate()
    {
        // Works in place and in ascending order: from i = 227 on, it reads words already renewed
        // in this pass, so another order would change the draws.
        for (var i = 0; i < N; i++) state[i] = twist(state[(i + M) % N], state[i], state[(i + 1) % N]);
        index = 0;
    }
}

/// <summary>Reproducible draws for one purpose, as the opening of one card pack.</summary>
public class SRandom : SMersenneTwisterRandom
{
    public SRandom(uint aSeed) => init(aSeed);

    /// <summary>Both ends included.</summary>
    public uint random(uint aMin, uint aMax) => unchecked(aMin + int32() % (aMax - aMin + 1));

    public bool roll(int aProb)
    {
        // Drawn before aProb is checked, so a negative chance also uses up one number. The range
        // is 0 to 100, so 100 always hits.
        var drawn = int32() % 101;
        return aProb >= 0 && drawn <= aProb;
    }
}
