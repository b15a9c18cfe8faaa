using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Vantra.Ui;

/// <summary>A sign of the font in its place; lengths are shares of the font size.</summary>
internal struct Glyph
{
    public ushort Id;

    /// <summary>Index of the first character that it stands for.</summary>
    public int Character;

    public float Advance, OffsetX, OffsetY;
    public FontFace Face;
    public int Look;
}

/// <summary>One weight and width of a font, with what shaping and drawing need of it. Kept for ever.</summary>
internal sealed class FontFace(SKTypeface typeface, Font? shaper, float scale = 1)
{
    /// <summary>Units of the em square times 64, the precision that the shaper works in.</summary>
    public const int Precision = 2048 * 64;

    private static readonly Feature[] Features = Parse("kern", "tnum", "lnum");

    // Letters that stand apart must not melt into one sign.
    private static readonly Feature[] SpacedFeatures = Parse("kern", "tnum", "lnum", "-liga", "-clig");

    private readonly Buffer _buffer = new();
    private readonly Dictionary<float, SKFont> _fonts = [];
    private readonly Dictionary<float, GlyphStrip> _strips = [];

    /// <summary>For scripts whose signs join or stand on each other, such as Arabic, Hindi and Thai.</summary>
    public bool Joins { get; init; }

    public SKFont At(float size)
    {
        ref var font = ref CollectionsMarshal.GetValueRefOrAddDefault(_fonts, size, out _);
        return font ??= new SKFont(typeface, size * scale)
        {
            Subpixel = true,
            Hinting = SKFontHinting.Slight,
            Edging = SKFontEdging.Antialias,
            LinearMetrics = true,
            EmbeddedBitmaps = false,
        };
    }

    /// <summary>Single characters of this size, for numbers that change each frame.</summary>
    public GlyphStrip StripAt(float size)
    {
        ref var strip = ref CollectionsMarshal.GetValueRefOrAddDefault(_strips, size, out _);
        return strip ??= new GlyphStrip(At(size));
    }

    public bool Contains(int codepoint) => At(16).ContainsGlyph(codepoint);

    /// <summary>Adds the signs in the text's order, whatever their direction.</summary>
    public void Shape(string text, int start, int length, bool spaced, Direction direction, int look, List<Glyph> glyphs)
    {
        if (shaper is null) PlaceOneByOne(text.AsSpan(start, length), start, look, glyphs);
        else Shape(text, start, length, spaced && !Joins ? SpacedFeatures : Features, direction, look, glyphs);
    }

    private void Shape(string text, int start, int length, Feature[] features, Direction direction, int look, List<Glyph> glyphs)
    {
        _buffer.ClearContents();
        _buffer.AddUtf16(text, start, length);
        _buffer.Direction = direction;
        _buffer.GuessSegmentProperties();
        shaper!.Shape(_buffer, features);
        var places = _buffer.GetGlyphPositionSpan();
        var signs = _buffer.GetGlyphInfoSpan();
        var unit = scale / Precision;
        for (var i = 0; i < signs.Length; i++)
        {
            glyphs.Add(new Glyph
            {
                Id = (ushort)signs[i].Codepoint,
                Character = (int)signs[i].Cluster,
                Advance = places[i].XAdvance * unit,
                OffsetX = places[i].XOffset * unit,
                OffsetY = -places[i].YOffset * unit,
                Face = this,
                Look = look,
            });
        }
        if (direction == Direction.RightToLeft) glyphs.Reverse(glyphs.Count - signs.Length, signs.Length);
    }

    /// <summary>Enough for Chinese, Japanese and Korean, whose signs stand in squares.</summary>
    private void PlaceOneByOne(ReadOnlySpan<char> text, int start, int look, List<Glyph> glyphs)
    {
        const float measure = 100;
        var font = At(measure);
        for (var i = 0; i < text.Length;)
        {
            System.Text.Rune.DecodeFromUtf16(text[i..], out var rune, out var used);
            var id = font.GetGlyph(rune.Value);
            Span<float> width = [0];
            font.GetGlyphWidths([id], width, default);
            glyphs.Add(new Glyph { Id = id, Character = start + i, Advance = width[0] / measure, Face = this, Look = look });
            i += used;
        }
    }

    private static Feature[] Parse(params string[] names) => Array.ConvertAll(names, Feature.Parse);
}
