using System.Text;

namespace Vantra.Ui;

/// <summary>A text as signs of fonts in their order, before it is broken into lines.</summary>
internal sealed class ShapedText
{
    private readonly List<Glyph> _glyphs = [];
    private StyledText _styled = new("", []);
    private TextStyle _style = Style.Body;

    public List<Glyph> Glyphs => _glyphs;

    /// <summary>The text as it is shown: without tags, in capitals where the style wants them.</summary>
    public string Text => _styled.Text;

    public void Set(string text, TextStyle style, bool hasMarkup, TextLook look)
    {
        _style = style;
        _styled = hasMarkup ? Markup.Parse(text, look) : new(Printable(text), [(0, look)]);
        if (style.Capitals) _styled = _styled with { Text = _styled.Text.ToUpperInvariant().Replace('ß', 'ẞ') };
        _glyphs.Clear();
        for (var i = 0; i < _styled.Looks.Count; i++)
        {
            var end = i + 1 < _styled.Looks.Count ? _styled.Looks[i + 1].Start : Text.Length;
            Shape(_styled.Looks[i].Start, end, i);
        }
    }

    public TextLook LookOf(Glyph glyph) => _styled.Looks[glyph.Look].Look;

    public bool IsLineEnd(Glyph glyph) => Text[glyph.Character] == '\n';

    public bool IsSpace(Glyph glyph) => Text[glyph.Character] == ' ';

    /// <summary>Width in canvas units, with the room that the style adds after each letter.</summary>
    public float Advance(Glyph glyph) => (glyph.Advance + _style.Spacing) * _style.Size * LookOf(glyph).Scale;

    /// <summary>The ellipsis in the face of the glyph that it follows.</summary>
    public Glyph Ellipsis(Glyph after)
    {
        var glyphs = new List<Glyph>(1);
        FaceFor(after.Look).Shape("…", 0, 1, false, after.Look, glyphs);
        return glyphs[0] with { Character = after.Character };
    }

    /// <summary>Cuts at line ends and wherever another font must help out.</summary>
    private void Shape(int start, int end, int look)
    {
        var wanted = FaceFor(look);
        var weight = WeightOf(look);
        var current = wanted;
        for (var i = start; i < end;)
        {
            Rune.DecodeFromUtf16(Text.AsSpan(i), out var rune, out var length);
            var isLineEnd = Text[i] == '\n';
            var face = isLineEnd ? wanted : Fonts.For(rune.Value, wanted, weight);
            if (isLineEnd || face != current)
            {
                Add(start, i, current, look);
                start = i;
                current = face;
            }
            if (isLineEnd)
            {
                _glyphs.Add(new Glyph { Character = i, Face = wanted, Look = look });
                start = i + 1;
            }
            i += length;
        }
        Add(start, end, current, look);
    }

    private void Add(int start, int end, FontFace face, int look)
    {
        if (end > start) face.Shape(Text, start, end - start, _style.Spacing != 0, look, _glyphs);
    }

    private FontFace FaceFor(int look) => Fonts.Get(WeightOf(look), _style.Width);

    private int WeightOf(int look) =>
        _styled.Looks[look].Look.Bold ? Math.Clamp(_style.Weight + 250, 700, 900) : _style.Weight;

    /// <summary>Text by other people may hold control characters, which no font shows.</summary>
    private static string Printable(string text) =>
        text.Any(IsControl) ? string.Concat(text.Where(sign => !IsControl(sign))) : text;

    private static bool IsControl(char sign) => char.IsControl(sign) && sign != '\n';
}
