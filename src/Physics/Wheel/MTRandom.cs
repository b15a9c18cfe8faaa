/*
 * Hands out 624 state words one by one, scrambled by Next; when p reaches N, GenState renews the
 * whole block.
 */
namespace Vyro.Internal;

/// <summary>The Mersenne Twister MT19937: the same numbers for the same seed on every machine.</summary>
public sealed class MTRandom
{
    public const int N = 624;
    public const int M = 397;
    private const uint DefaultSeed = 5489;

    private readonly uint[] state = new uint[N];
    private int p;

    public MTRandom(uint seed = DefaultSeed) => Seed(seed);

    public void Seed(uint s)
    {
        state[0] = s;
        for (uint i = 1; i < N; i++)
            state[i] = 1812433253 * (state[i - 1] ^ (state[i - 1] >> 30)) + i;
        // Marks the block as used up, so the first Next generates before it reads.
        p = N;
    }

    public uint Next()
    {
        if (p == N)
            GenState();

        uint x = state[p++];
        x ^= x >> 11;
        x ^= (x << 7) & 0x9d2c5680;
        x ^= (x << 15) & 0xefc60000;
        return x ^ (x >> 18);
    }

    private void GenState()
    {
        // Renewed in place, so the ascending order matters: from i = 227 on, (i + M) % N picks
        // words already renewed, starting at 0.
        for (int i = 0; i < N; i++)
            state[i] = state[(i + M) % N] ^ Twiddle(state[i], state[(i + 1) % N]);
        p = 0;
    }

    private static uint Twiddle(uint u, uint v)
    {
        uint mixed = (u & 0x80000000) | (v & 0x7fffffff);
        // The factor is 0 or 1, so only an odd v mixes in the constant.
        return (mixed >> 1) ^ ((v & 1) * 0x9908b0df);
    }
}
