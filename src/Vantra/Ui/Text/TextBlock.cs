using System.Runtime.InteropServices;
using SkiaSharp;

namespace Vantra.Ui;

/// <summary>What a text does when its box is too small; nine languages share every button.</summary>
public enum TextFit
{
    /// <summary>Shrinks to a limit, then ends in an ellipsis.</summary>
    Shrink,

    /// <summary>Ends in an ellipsis at its full size.</summary>
    Cut,

    /// <summary>Extends beyond the box.</summary>
    Spill,
}

/// <summary>A soft copy under a text: a shadow, or a glow in the text's own colour.</summary>
public readonly record struct Shadow(Color Color, float Softness, float X = 0, float Y = 0);

/// <summary>
/// A text, shaped when it changes and broken into lines when its box does. Boxes are canvas units, y down.
/// </summary>
public sealed partial class TextBlock : IDisposable
{
    private const float SmallestScale = .7f;
    private const float ScaleStep = .05f;

    /// <summary>Minimum width of a last line, in font sizes; shorter ones are avoided.</summary>
    private const float ShortestLastLine = 2.5f;
    private const float ShortestShare = .77f;
    private const int MostEvenLines = 6;

    private readonly ShapedText _shaped = new();
    private readonly List<Line> _lines = [];
    private readonly List<Run> _runs = [];
    private bool _isShaped;
    private SKSize? _arrangedFor;
    private float _scale = 1;

    private readonly record struct Line(int Start, int End, float Width, bool IsCut = false);
    private readonly record struct Run(SKTextBlob Blob, int Line, float X, float Width, float Size, TextLook Look);

    public string Text { get; set => Set(ref field, value); } = "";
    public TextStyle Style { get; set => Set(ref field, value); } = Ui.Style.Body;
    public bool Wraps { get; set => Set(ref field, value); }
    public TextFit Fit { get; set => Set(ref field, value); }
    public bool IsBold { get; set => Set(ref field, value); }
    public bool IsUnderlined { get; set => Set(ref field, value); }

    /// <summary>Scale by which the size in <see cref="Style"/> was reduced before.</summary>
    internal float ScaledBefore { get; set; } = 1;

    /// <summary>Whether text is still being added. Line breaks then stay where they are.</summary>
    public bool IsGrowing { get; set => Set(ref field, value); }

    /// <summary>Whether tags have an effect. Off for text by other people, where they are shown as text.</summary>
    public bool HasMarkup { get; set => Set(ref field, value); } = true;

    /// <summary>The text as it is shown: without tags, and in capitals if the style requires them.</summary>
    public string ShownText
    {
        get
        {
            Shape();
            return _shaped.Text;
        }
    }

    public float LineHeight => MathF.Round(Style.Size * Style.Line);

    /// <summary>Width of the longest line without wrapping.</summary>
    public float PreferredWidth
    {
        get
        {
            Shape();
            float longest = 0, width = 0;
            foreach (var glyph in _shaped.Glyphs)
            {
                width = _shaped.IsLineEnd(glyph) ? 0 : width + _shaped.Advance(glyph);
                longest = MathF.Max(longest, width);
            }
            return MathF.Ceiling(longest);
        }
    }

    /// <summary>Returns the height of the text in a box of this width.</summary>
    public float HeightFor(float width)
    {
        Shape();
        _scale = 1;
        _arrangedFor = null;
        Break(width);
        return _lines.Count * LineHeight;
    }

    public void Draw(SKCanvas canvas, SKRect box, Align align, SKPaint paint)
    {
        Arrange(box.Size);
        var color = paint.Color;
        foreach (var run in _runs)
        {
            if (run.Look.Color is { } own) paint.Color = own.ToSkia(color.Alpha / 255f);
            var x = Left(run.Line, box, align) + run.X;
            var y = Top(box, align) + run.Line * LineHeight * _scale + Style.Baseline(LineHeight) * _scale;
            canvas.DrawText(run.Blob, x, y, paint);
            if (run.Look.Underlined)
                canvas.DrawRect(x, y + .12f * Style.Size * _scale, run.Width, .07f * Style.Size * _scale, paint);
            if (run.Look.Struck)
                canvas.DrawRect(x, y - .28f * run.Size, run.Width, .08f * run.Size, paint);
            paint.Color = color;
        }
    }

    /// <summary>Returns how the text fitted into the box in which it was drawn last.</summary>
    internal DrawnText Measure() => new(
        string.Join('\n', _lines.Select(TextOf)), _scale * ScaledBefore, _lines.Any(line => line.IsCut), _lines.Any(BeginsInWord),
        _shaped.LacksSign);

    private bool BeginsInWord(Line line) => line.Start > 0 && line.Start < line.End && !_shaped.IsLineEnd(_shaped.Glyphs[line.Start - 1]) &&
        !LineBreaks.Allowed(_shaped.Text, _shaped.Glyphs[line.Start].Character);

    private string TextOf(Line line)
    {
        if (line.Start >= line.End) return "";
        var end = line.End < _shaped.Glyphs.Count ? _shaped.Glyphs[line.End].Character : _shaped.Text.Length;
        return _shaped.Text[_shaped.Glyphs[line.Start].Character..end] + (line.IsCut ? "…" : "");
    }

    public void Dispose() => ClearRuns();

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        _isShaped = false;
    }

    private void Shape()
    {
        if (_isShaped) return;
        _isShaped = true;
        _arrangedFor = null;
        _shaped.Set(Text, Style, HasMarkup, new TextLook(Bold: IsBold, Underlined: IsUnderlined));
    }

    private void Arrange(SKSize box)
    {
        Shape();
        if (_arrangedFor == box) return;
        _arrangedFor = box;
        for (_scale = 1; ; _scale -= ScaleStep)
        {
            Break(box.Width / _scale);
            if (Fit != TextFit.Shrink || _scale <= SmallestScale || FitsInto(box)) break;
        }
        if (Fit != TextFit.Spill) Cut(box);
        MakeRuns();
    }

    private bool FitsInto(SKSize box)
    {
        // A single line is not shrunk because it is a little higher than its box.
        if (_lines.Count > 1 && _lines.Count * LineHeight * _scale > box.Height + 1) return false;
        foreach (var line in _lines)
            if (line.Width * _scale > box.Width + .5f) return false;
        return true;
    }

    /// <summary>Breaks the text into lines. All get a little shorter if only a character or two would be left for the last one.</summary>
    private void Break(float width)
    {
        SetLines(width);
        var count = _lines.Count;
        for (var share = .95f; HasShortLastLine(); share -= .05f)
        {
            SetLines(width * share);
            if (_lines.Count == count && share > ShortestShare) continue;
            SetLines(width);
            return;
        }
    }

    private bool HasShortLastLine() => Wraps && !IsGrowing && _lines is { Count: > 1 and <= MostEvenLines } && _lines[^2].End == _lines[^1].Start &&
        _lines[^1].Width < ShortestLastLine * Style.Size;

    /// <summary>Breaks the text into lines of a maximum width, in which spaces at their ends do not count.</summary>
    private void SetLines(float width)
    {
        _lines.Clear();
        var glyphs = _shaped.Glyphs;
        var isJapanese = Wraps && LineBreaks.IsJapanese(_shaped.Text);
        int start = 0, lastBreak = 0, phrase = 0;
        float used = 0, inked = 0, inkedAtBreak = 0, inkedAtPhrase = 0;
        for (var i = 0; i < glyphs.Count; i++)
        {
            var glyph = glyphs[i];
            if (_shaped.IsLineEnd(glyph))
            {
                _lines.Add(new(start, i, inked));
                start = lastBreak = i + 1;
                used = inked = 0;
                continue;
            }
            if (Wraps && i > start && LineBreaks.Allowed(_shaped.Text, glyph.Character) && !_shaped.IsPart(i))
            {
                (lastBreak, inkedAtBreak) = (i, inked);
                if (isJapanese && LineBreaks.BeginsPhrase(_shaped.Text, glyph.Character)) (phrase, inkedAtPhrase) = (i, inked);
            }
            used += _shaped.Advance(glyph);
            if (!_shaped.IsSpace(glyph)) inked = used;
            if (!Wraps || inked <= width || i == start) continue;

            // It is better to keep a Japanese phrase together than to fill the line.
            if (phrase > start && inkedAtPhrase > width * .4f) (lastBreak, inkedAtBreak) = (phrase, inkedAtPhrase);
            // A word that is longer than the line is broken where the line ends.
            if (lastBreak == start)
            {
                (lastBreak, inkedAtBreak) = (i, used - _shaped.Advance(glyph));
                while (lastBreak > start + 1 && _shaped.IsPart(lastBreak)) inkedAtBreak -= _shaped.Advance(glyphs[--lastBreak]);
            }
            _lines.Add(new(start, lastBreak, inkedAtBreak));
            i = (start = lastBreak) - 1;
            used = inked = 0;
        }
        _lines.Add(new(start, glyphs.Count, inked));
    }

    /// <summary>Ends lines that still do not fit with an ellipsis.</summary>
    private void Cut(SKSize box)
    {
        var room = Math.Max(1, (int)((box.Height + 1) / (LineHeight * _scale)));
        var isShort = Wraps && _lines.Count > room;
        if (isShort) _lines.RemoveRange(room, _lines.Count - room);
        for (var i = 0; i < _lines.Count; i++)
        {
            var line = _lines[i];
            var mustCut = line.Width * _scale > box.Width + .5f || isShort && i == _lines.Count - 1;
            if (!mustCut || line.End == line.Start) continue;
            var width = line.Width;
            var end = line.End;
            var ellipsis = _shaped.Advance(_shaped.Ellipsis(_shaped.Glyphs[line.Start]));
            while (end > line.Start && ((width + ellipsis) * _scale > box.Width || _shaped.IsPart(end))) width -= _shaped.Advance(_shaped.Glyphs[--end]);
            _lines[i] = new(line.Start, end, width + ellipsis, IsCut: true);
        }
    }

    private void MakeRuns()
    {
        ClearRuns();
        var ids = new List<ushort>();
        var points = new List<SKPoint>();
        using var builder = new SKTextBlobBuilder();
        for (var l = 0; l < _lines.Count; l++)
        {
            var line = _lines[l];
            var x = 0f;
            var glyphs = _shaped.FromLeft(line.Start, line.End, line.IsCut);
            for (var i = 0; i < glyphs.Length;)
            {
                var first = glyphs[i];
                var left = x;
                for (; i < glyphs.Length && glyphs[i] is var glyph && glyph.Look == first.Look && glyph.Face == first.Face; i++)
                    Append(glyph);
                Finish(first, l, left);

                void Append(Glyph glyph)
                {
                    var size = Style.Size * _scale * _shaped.LookOf(glyph).Scale;
                    ids.Add(glyph.Id);
                    points.Add(new(x - left + glyph.OffsetX * size, glyph.OffsetY * size));
                    x += _shaped.Advance(glyph) * _scale;
                }
            }

            void Finish(Glyph first, int lineIndex, float left)
            {
                var look = _shaped.LookOf(first);
                builder.AddPositionedRun(
                    CollectionsMarshal.AsSpan(ids),
                    first.Face.At(Style.Size * _scale * look.Scale),
                    CollectionsMarshal.AsSpan(points));
                ids.Clear();
                points.Clear();
                if (builder.Build() is { } blob) _runs.Add(new(blob, lineIndex, left, x - left, Style.Size * _scale * look.Scale, look));
            }
        }
    }

    private void ClearRuns()
    {
        foreach (var run in _runs) run.Blob.Dispose();
        _runs.Clear();
    }
}
