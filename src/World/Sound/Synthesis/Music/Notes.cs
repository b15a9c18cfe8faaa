namespace QVX.Sound.Synthesis;

/// <summary>Notes by their MIDI numbers: 69 is the A of 440 Hz, 12 are an octave.</summary>
internal static class Notes
{
    public static float Hertz(float note) => 440 * MathF.Pow(2, (note - 69) / 12);
}
