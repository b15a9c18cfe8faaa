namespace Vantra.Audio;

/// <summary>Ready samples at the mixer's rate. Whoever holds a clip leaves them alone: it may be sounding.</summary>
/// <param name="right">None for a clip that is the same on both sides.</param>
public sealed class Clip(string name, float[] left, float[]? right = null)
{
    public string Name => name;
    public float[] Left => left;
    public float[] Right => right ?? left;
    public int Samples => left.Length;
    public float Seconds => (float)left.Length / Mixer.SampleRate;
}
