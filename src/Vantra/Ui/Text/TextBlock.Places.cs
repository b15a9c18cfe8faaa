using SkiaSharp;

namespace Vantra.Ui;

/// <summary>Positions of characters, for carets, selections and links.</summary>
public sealed partial class TextBlock
{
    /// <summary>Returns the upper end of the caret before a character.</summary>
    public SKPoint CaretAt(int character, SKRect box, Align align)
    {
        Arrange(box.Size);
        var index = _lines.Count - 1;
        while (index > 0 && character < FirstCharacter(_lines[index])) index--;
        var x = Left(index, box, align);
        var line = _lines[index];
        for (var i = line.Start; i < line.End && _shaped.Glyphs[i].Character < character; i++)
            x += _shaped.Advance(_shaped.Glyphs[i]) * _scale;
        return new(MirrorIfFromRight(x, index, box, align), LineTop(index, box, align));
    }

    /// <summary>Returns the position between characters that is nearest to a point.</summary>
    public int CharacterAt(SKPoint point, SKRect box, Align align)
    {
        Arrange(box.Size);
        var index = Math.Clamp(
            (int)((point.Y - Top(box, align)) / (LineHeight * _scale)), 0, _lines.Count - 1);
        var x = Left(index, box, align);
        point.X = MirrorIfFromRight(point.X, index, box, align);
        var line = _lines[index];
        for (var i = line.Start; i < line.End; i++)
        {
            var advance = _shaped.Advance(_shaped.Glyphs[i]) * _scale;
            if (point.X < x + advance / 2) return _shaped.Glyphs[i].Character;
            x += advance;
        }
        return line.End < _shaped.Glyphs.Count ? _shaped.Glyphs[line.End].Character : _shaped.Text.Length;
    }

    public TextLink? LinkAt(SKPoint point, SKRect box, Align align)
    {
        Arrange(box.Size);
        foreach (var run in _runs)
        {
            if (run.Look.Link is not { } link) continue;
            var x = Left(run.Line, box, align) + run.X;
            var y = LineTop(run.Line, box, align);
            if (point.X >= x && point.X < x + run.Width && point.Y >= y && point.Y < y + LineHeight * _scale) return link;
        }
        return null;
    }

    /// <summary>
    /// Mirrors a position in a line that runs from right to left. A line with both directions counts as if
    /// all of it ran as its paragraph does.
    /// </summary>
    private float MirrorIfFromRight(float x, int line, SKRect box, Align align) =>
        _shaped.IsFromRight(_lines[line].Start, _lines[line].End) ? 2 * Left(line, box, align) + _lines[line].Width * _scale - x : x;

    private int FirstCharacter(Line line) =>
        line.Start < _shaped.Glyphs.Count ? _shaped.Glyphs[line.Start].Character : _shaped.Text.Length;

    private float Left(int line, SKRect box, Align align) =>
        box.Left + (box.Width - _lines[line].Width * _scale) * align.X();

    private float Top(SKRect box, Align align) =>
        box.Top + (box.Height - _lines.Count * LineHeight * _scale) * align.Y();

    private float LineTop(int line, SKRect box, Align align) => Top(box, align) + line * LineHeight * _scale;
}
