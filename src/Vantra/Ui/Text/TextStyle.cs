namespace Vantra.Ui;

/// <summary>The font of one role; <see cref="Style"/> holds them all.</summary>
/// <param name="Size">In canvas units.</param>
/// <param name="Weight">100 to 900.</param>
/// <param name="Width">75 (narrow) to 100 per cent.</param>
/// <param name="Spacing">Space added after each letter, as a share of the size.</param>
/// <param name="Capitals">Whether the text is shown in capitals.</param>
/// <param name="Line">Distance of two lines, as a share of the size.</param>
public sealed record TextStyle(
    float Size, int Weight, int Width, float Spacing = 0, bool Capitals = false, float Line = 1.2f)
{
    /// <summary>Height of one line, by the metrics of the font.</summary>
    public float Height => Ascent + Descent;

    // Computed each time, since a copy with another size must not keep them.
    private float Ascent => MathF.Round(.9277f * Size);
    private float Descent => MathF.Round(.2441f * Size);

    /// <summary>Returns the distance from the top of a line box of this height down to the baseline.</summary>
    public float Baseline(float lineHeight) => (lineHeight - Ascent - Descent) / 2 + Ascent;
}
