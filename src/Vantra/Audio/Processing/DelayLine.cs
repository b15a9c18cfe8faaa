using System.Numerics;

namespace Vantra.Audio;

/// <summary>Keeps the latest samples.</summary>
/// <param name="longest">The longest delay that will be read, in samples.</param>
public sealed class DelayLine(int longest)
{
    private readonly float[] _samples = new float[BitOperations.RoundUpToPowerOf2((uint)longest + 2)];
    private int _next;

    /// <param name="delay">1 is the sample written last.</param>
    public float Read(int delay) => _samples[(_next - delay) & (_samples.Length - 1)];

    /// <summary>Interpolates between two samples.</summary>
    public float Read(float delay)
    {
        var whole = (int)delay;
        var nearer = Read(whole);
        return nearer + (Read(whole + 1) - nearer) * (delay - whole);
    }

    public void Write(float sample)
    {
        _samples[_next] = sample;
        _next = (_next + 1) & (_samples.Length - 1);
    }
}
