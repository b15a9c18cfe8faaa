namespace Vantra.Audio;

/// <summary>Sines from a lookup table, for sounds that consist of many of them.</summary>
public static class Sine
{
    private const int Steps = 4096;
    private static readonly float[] Table = [.. Enumerable.Range(0, Steps + 1).Select(i => MathF.Sin(MathF.Tau * i / Steps))];

    /// <param name="phase">In periods; any value from 0 on.</param>
    public static float Of(float phase)
    {
        var place = (phase - (int)phase) * Steps;
        var index = (int)place;
        return Table[index] + (Table[index + 1] - Table[index]) * (place - index);
    }
}
