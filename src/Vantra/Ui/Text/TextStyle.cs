namespace Vantra.Ui;

/// <summary>The type of one role: <see cref="Style"/> holds them all.</summary>
/// <param name="Size">In canvas units.</param>
/// <param name="Weight">100 to 900.</param>
/// <param name="Width">75 (narrow) to 100 per cent.</param>
/// <param name="Spacing">Room added after each letter, as a share of the size.</param>
/// <param name="Capitals">Shown in capitals, whatever the text says.</param>
/// <param name="Line">Distance of two lines, as a share of the size.</param>
public sealed record TextStyle(
    float Size, int Weight, int Width, float Spacing = 0, bool Capitals = false, float Line = 1.2f)
{
    /// <summary>Height of one line as the font asks for it.</summary>
    public float Height => Ascent + Descent;

    // Worked out anew each time: a copy with another size must not keep them.
    private float Ascent => MathF.Round(.9277f * Size);
    private float Descent => MathF.Round(.2441f * Size);

    /// <summary>From the top of a line box of this height down to the baseline.</summary>
    public float Baseline(float lineHeight) => (lineHeight - Ascent - Descent) / 2 + Ascent;
}
