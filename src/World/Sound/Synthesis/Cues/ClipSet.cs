using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>
/// Variants of one sound, generated when it is first needed, on the calling thread. The same variant is never returned twice in a row.
/// </summary>
/// <param name="make">Generates a variant from its pitch, which is near 1, and its own random source.</param>
public sealed class ClipSet(string name, int variants, float loudness, Func<float, VariantRandom, SampleBuffer> make)
{
    private const float PitchSpread = .03f;

    private readonly Lazy<Clip[]> _clips = new(() => [.. Enumerable.Range(0, variants).Select(i => Make(name, i, variants, loudness, make))]);
    private int _last = -1;

    public string Name => name;
    public IReadOnlyList<Clip> Clips => _clips.Value;

    public Clip Next()
    {
        var index = Random.Shared.Next(variants);
        if (index == _last) index = (index + 1) % variants;
        _last = index;
        return Clips[index];
    }

    private static Clip Make(string name, int index, int variants, float loudness, Func<float, VariantRandom, SampleBuffer> make)
    {
        var pitch = variants == 1 ? 1 : 1 + PitchSpread * (2f * index / (variants - 1) - 1);
        return make(pitch, new(SoundEvents.IdOf(name), index)).ToClip(name, loudness);
    }
}
