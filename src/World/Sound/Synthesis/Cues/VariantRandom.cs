using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>The random source of one variant of a sound, which returns the same values in every run.</summary>
public sealed class VariantRandom(uint seed, int variant)
{
    public WhiteNoise Noise = new(seed + (uint)variant);

    /// <summary>Number of the variant, from 0.</summary>
    public int Variant => variant;
    public float Next() => Noise.Next();
}
