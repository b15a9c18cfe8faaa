namespace Vantra.Audio;

/// <summary>White noise: deterministic for a seed, and cheap enough for every sample.</summary>
public struct WhiteNoise(uint seed)
{
    private uint _state = seed * 2654435769u | 1;

    /// <summary>-1 to 1.</summary>
    public float Next()
    {
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return (int)_state * (1f / int.MaxValue);
    }

    /// <summary>0 to 1.</summary>
    public float Share() => .5f + .5f * Next();
    public float Between(float a, float b) => a + (b - a) * Share();
    public int Below(int bound) => Math.Min((int)(Share() * bound), bound - 1);

    /// <summary>Roughly normally distributed around 0, within -3 to 3.</summary>
    public float Bell() => Next() + Next() + Next();
}
