namespace Vantra.Audio;

/// <summary>A sawtooth wave. Its jump is rounded over two samples to prevent aliasing.</summary>
public static class Saw
{
    /// <param name="phase">Phase of the tone, 0 to 1; the step is added to it.</param>
    /// <param name="step">Periods per sample.</param>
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
