namespace Vantra.Audio;

/// <summary>Samples at the mixer's rate. They must not be changed, since the clip may be playing.</summary>
/// <param name="right">Null for a clip that is the same on both sides.</param>
public sealed class Clip(string name, float[] left, float[]? right = null)
{
    public string Name => name;
    public float[] Left => left;
    public float[] Right => right ?? left;
    public int Samples => left.Length;
    public float Seconds => (float)left.Length / Mixer.SampleRate;
}
