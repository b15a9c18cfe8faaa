using System.Runtime.InteropServices;
using SkiaSharp;

namespace Vantra.Ui;

/// <summary>
/// Cached characters of one face and size. Digits have no kerning, so a number drawn in this way looks like a shaped one, but
/// needs no string and no allocation.
/// </summary>
internal sealed class GlyphStrip(SKFont font)
{
    private readonly Dictionary<char, (SKTextBlob? Blob, float Advance)> _characters = [];

    /// <param name="spacing">Added after each character, in canvas units.</param>
    public float Measure(ReadOnlySpan<char> text, float spacing)
    {
        var width = 0f;
        foreach (var character in text) width += Get(character).Advance + spacing;
        return width;
    }

    public void Draw(SKCanvas canvas, ReadOnlySpan<char> text, float x, float y, float spacing, SKPaint paint)
    {
        foreach (var character in text)
        {
            var (blob, advance) = Get(character);
            if (blob is not null) canvas.DrawText(blob, x, y, paint);
            x += advance + spacing;
        }
    }

    private (SKTextBlob? Blob, float Advance) Get(char character)
    {
        ref var entry = ref CollectionsMarshal.GetValueRefOrAddDefault(_characters, character, out var exists);
        if (!exists) entry = (SKTextBlob.Create([character], font), font.MeasureText([character]));
        return entry;
    }
}
