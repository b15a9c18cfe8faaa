using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Vantra.Ui;

/// <summary>A glyph in its place; lengths are shares of the font size.</summary>
internal struct Glyph
{
    public ushort Id;

    /// <summary>Index of the first character that it stands for.</summary>
    public int Character;

    public float Advance, OffsetX, OffsetY;
    public FontFace Face;
    public int Look;
}

/// <summary>One weight and width of a font, with everything that shaping and drawing need. Never disposed.</summary>
internal sealed class FontFace(SKTypeface typeface, Font? shaper, float scale = 1)
{
    /// <summary>Units of the em square times 64, the precision that the shaper works in.</summary>
    public const int Precision = 2048 * 64;

    private static readonly Feature[] Features = Parse("kern", "tnum", "lnum");

    // Letters with extra spacing must not form ligatures.
    private static readonly Feature[] SpacedFeatures = Parse("kern", "tnum", "lnum", "-liga", "-clig");

    private readonly Buffer _buffer = new();
    private readonly Dictionary<float, SKFont> _fonts = [];
    private readonly Dictionary<float, GlyphStrip> _strips = [];

    /// <summary>Whether letters join or stack, as in Arabic, Hindi and Thai.</summary>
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

    /// <summary>Returns single characters of this size, for numbers that change in each frame.</summary>
    public GlyphStrip StripAt(float size)
    {
        ref var strip = ref CollectionsMarshal.GetValueRefOrAddDefault(_strips, size, out _);
        return strip ??= new GlyphStrip(At(size));
    }

    public bool Contains(int codepoint) => At(16).ContainsGlyph(codepoint);

    /// <summary>Adds the glyphs in the text's order, regardless of their direction.</summary>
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
        var positions = _buffer.GetGlyphPositionSpan();
        var infos = _buffer.GetGlyphInfoSpan();
        var unit = scale / Precision;
        for (var i = 0; i < infos.Length; i++)
        {
            glyphs.Add(new Glyph
            {
                Id = (ushort)infos[i].Codepoint,
                Character = (int)infos[i].Cluster,
                Advance = positions[i].XAdvance * unit,
                OffsetX = positions[i].XOffset * unit,
                OffsetY = -positions[i].YOffset * unit,
                Face = this,
                Look = look,
            });
        }
        if (direction == Direction.RightToLeft) glyphs.Reverse(glyphs.Count - infos.Length, infos.Length);
    }

    /// <summary>Places glyphs without a shaper. Sufficient for Chinese, Japanese and Korean, whose characters fill squares.</summary>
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
