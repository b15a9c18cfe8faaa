using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;
using HarfBuzzSharp;

namespace Vantra.Ui;

/// <summary>A text as a sequence of glyphs, before it is broken into lines.</summary>
internal sealed class ShapedText
{
    private readonly List<Glyph> _glyphs = [], _line = [];
    private StyledText _styled = new("", []);
    private TextStyle _style = Style.Body;
    private byte[]? _levels;

    public List<Glyph> Glyphs => _glyphs;

    /// <summary>The text as it is shown: without tags, and in capitals if the style requires them.</summary>
    public string Text => _styled.Text;

    /// <summary>Whether a replacement character stands for one that no font has.</summary>
    public bool LacksSign { get; private set; }

    public void Set(string text, TextStyle style, bool hasMarkup, TextLook look)
    {
        _style = style;
        _styled = hasMarkup ? Markup.Parse(text, look) : new(Printable(text), [(0, look)]);
        // Few fonts have Georgian capitals.
        if (style.Capitals && !Text.AsSpan().ContainsAnyInRange('\u10D0', '\u10FF'))
            _styled = _styled with { Text = _styled.Text.ToUpperInvariant().Replace('ß', 'ẞ') };
        _levels = BidirectionalText.LevelsOf(Text);
        LacksSign = false;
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

    /// <summary>Whether a glyph is a part of the previous one, such as a mark on a letter.</summary>
    public bool IsPart(int glyph) => glyph > 0 && glyph < _glyphs.Count && _glyphs[glyph].Character == _glyphs[glyph - 1].Character;

    /// <summary>Whether a line runs from right to left, apart from numbers and other scripts within it.</summary>
    public bool IsFromRight(int start, int end) => _levels is not null && end > start && _levels[_glyphs[start].Character] != 0 &&
        _glyphs.Take(start..end).All(glyph => _levels[glyph.Character] != 0 || IsSpace(glyph)) &&
        _glyphs.Take(start..end).Any(glyph => _levels[glyph.Character] == 1 && !IsSpace(glyph));

    /// <summary>Returns the width in canvas units, including the style's extra spacing, which does not apply to letters that join.</summary>
    public float Advance(Glyph glyph) => (glyph.Advance + (glyph.Face.Joins ? 0 : _style.Spacing)) * _style.Size * LookOf(glyph).Scale;

    /// <summary>Returns the ellipsis in the face of the glyph that it follows.</summary>
    public Glyph Ellipsis(Glyph after) => CreateGlyph("…", after.Look, after.Character);

    /// <summary>Returns the glyphs of a line from left to right, with an ellipsis if it is cut.</summary>
    public ReadOnlySpan<Glyph> FromLeft(int start, int end, bool isCut)
    {
        var line = CollectionsMarshal.AsSpan(_glyphs)[start..end];
        if (line.IsEmpty || _levels is null && !isCut) return line;
        _line.Clear();
        _line.AddRange(line);
        if (isCut) _line.Add(Ellipsis(line[^1]));
        // Spaces at the end extend beyond the line on the right.
        else while (line is [.., var last] && IsSpace(last)) line = line[..^1];
        var arranged = CollectionsMarshal.AsSpan(_line);
        if (_levels is not null) BidirectionalText.Arrange(isCut ? arranged : arranged[..line.Length], _levels);
        return arranged;
    }

    private Glyph CreateGlyph(string sign, int look, int character)
    {
        var glyphs = new List<Glyph>(1);
        FaceFor(look).Shape(sign, 0, 1, false, Direction.LeftToRight, look, glyphs);
        return glyphs[0] with { Character = character };
    }

    /// <summary>Shapes text in parts, which end at line ends, where direction or script change, and wherever another font is needed.</summary>
    private void Shape(int start, int end, int look)
    {
        var wanted = FaceFor(look);
        var weight = WeightOf(look);
        var current = wanted;
        var script = Script.Common;
        for (var i = start; i < end;)
        {
            Rune.DecodeFromUtf16(Text.AsSpan(i), out var rune, out var length);
            var isLineEnd = Text[i] == '\n';
            var face = isLineEnd ? wanted : current.Joins && IsMark(rune) ? current : Fonts.For(rune.Value, wanted, weight);
            var before = script;
            if (face is { Joins: true }) script = ScriptOf(rune, before);
            if (isLineEnd || face != current || script != before || _levels?[i] != _levels?[start])
            {
                Add(start, i, current, look);
                start = i;
                current = face ?? wanted;
            }
            if (isLineEnd || face is null)
            {
                if (isLineEnd) _glyphs.Add(new Glyph { Character = i, Face = wanted, Look = look });
                else if (!IsMark(rune))
                {
                    LacksSign = true;
                    _glyphs.Add(CreateGlyph("\uFFFD", look, i));
                }
                start = i + length;
            }
            i += length;
        }
        Add(start, end, current, look);
    }

    private void Add(int start, int end, FontFace face, int look)
    {
        if (end <= start) return;
        var direction = _levels?[start] == 1 ? Direction.RightToLeft : Direction.LeftToRight;
        face.Shape(Text, start, end - start, _style.Spacing != 0, direction, look, _glyphs);
    }

    /// <summary>Punctuation and marks belong to the script around them.</summary>
    private static Script ScriptOf(Rune rune, Script before) =>
        UnicodeFunctions.Default.GetScript(rune.Value) is var own && own != Script.Common && own != Script.Inherited ? own : before;

    /// <summary>Whether a character is a part of the letter before it, or invisible.</summary>
    public static bool IsMark(Rune rune) =>
        Rune.GetUnicodeCategory(rune) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark or UnicodeCategory.Format;

    private FontFace FaceFor(int look) => Fonts.Get(WeightOf(look), _style.Width);

    private int WeightOf(int look) =>
        _styled.Looks[look].Look.Bold ? Math.Clamp(_style.Weight + 250, 700, 900) : _style.Weight;

    /// <summary>Removes control characters, which text by other people may contain and no font shows.</summary>
    private static string Printable(string text) =>
        text.Any(IsControl) ? string.Concat(text.Where(sign => !IsControl(sign))) : text;

    private static bool IsControl(char sign) => char.IsControl(sign) && sign != '\n';
}
