namespace Vantra.Audio;

/// <summary>A rising ramp whose jump is rounded over two samples, so that it does not ring with false tones.</summary>
public static class Saw
{
    /// <param name="phase">Of the tone, 0 to 1; moved on by the step.</param>
    /// <param name="step">Turns a sample.</param>
    public static float Next(ref float phase, float step)
    {
        phase += step;
        phase -= (int)phase;
        var value = 2 * phase - 1;
        if (phase < step)
        {
            var t = phase / step;
            return value - (t + t - t * t - 1);
        }
        if (phase > 1 - step)
        {
            var t = (phase - 1) / step;
            return value - (t * t + t + t + 1);
        }
        return value;
    }
}
