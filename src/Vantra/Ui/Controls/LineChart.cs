using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Vantra.Ui;

/// <summary>Lines over a grid, with numbers at the left and below. To change its content, assign new lists.</summary>
public sealed class LineChart : Graphic
{
    private const float Left = 44, Top = 34, Right = 26, Bottom = 40;
    private const float Dot = 7, ChosenDot = 10, Rim = 3;

    private readonly TextBlock _upUnit = Text(), _acrossUnit = Text(), _limit = Text();

    [Authored] public ChartAxis Across { get; set => SetPaint(ref field, value); } = new(0, 1, 1);
    [Authored] public ChartAxis Up { get; set => SetPaint(ref field, value); } = new(0, 1, 1);
    [Authored] public IReadOnlyList<ChartLine> Lines { get; set => SetPaint(ref field, value); } = [];
    [Authored] public IReadOnlyList<ChartDot> Dots { get; set => SetPaint(ref field, value); } = [];
    [Authored(Optional = true)] public ChartLimit? Limit { get; set => SetPaint(ref field, value); }

    protected internal override void Draw(Painter painter, SKRect box)
    {
        var plot = new SKRect(box.Left + Left, box.Top + Top, box.Right - Right, box.Bottom - Bottom);
        DrawGrid(painter, plot);
        DrawText(painter, _upUnit, Up.Unit, new(box.Left, box.Top, box.Right, box.Top + Style.Note.Height), Align.MiddleLeft);
        DrawText(painter, _acrossUnit, Across.Unit, new(plot.Left, plot.Bottom - 32, plot.Right - 8, plot.Bottom - 6), Align.MiddleRight);
        if (Limit is { } limit) DrawLimit(painter, plot, limit);
        for (var i = 0; i < Lines.Count; i++) DrawLine(painter, plot, Lines[i]);
        for (var i = 0; i < Dots.Count; i++) DrawDot(painter, plot, Dots[i]);
    }

    protected override void OnDestroyed()
    {
        _upUnit.Dispose();
        _acrossUnit.Dispose();
        _limit.Dispose();
        base.OnDestroyed();
    }

    private Vector2 Place(SKRect plot, Vector2 point) => new(
        plot.Left + plot.Width * (point.X - Across.Start) / (Across.End - Across.Start),
        plot.Bottom - plot.Height * (point.Y - Up.Start) / (Up.End - Up.Start));

    private void DrawGrid(Painter painter, SKRect plot)
    {
        for (var i = 1; Across.Step > 0 && Across.Start + i * Across.Step is var value && value <= Across.End + Across.Step / 100; i++)
        {
            var x = Place(plot, new(value, Up.Start)).X;
            Fill(x, plot.Top, x, plot.Bottom, .05f);
            DrawNumber(painter, value, new(x - 40, plot.Bottom + 8, x + 40, plot.Bottom + 36), Align.Center);
        }
        for (var i = 1; Up.Step > 0 && Up.Start + i * Up.Step is var value && value <= Up.End + Up.Step / 100; i++)
        {
            var y = Place(plot, new(Across.Start, value)).Y;
            Fill(plot.Left, y, plot.Right, y, .07f);
            DrawNumber(painter, value, new(plot.Left - 60, y - 14, plot.Left - 10, y + 14), Align.MiddleRight);
        }
        Fill(plot.Left, plot.Top, plot.Left, plot.Bottom, .3f);
        Fill(plot.Left, plot.Bottom, plot.Right, plot.Bottom, .3f);

        void Fill(float left, float top, float right, float bottom, float strength) =>
            painter.Fill(new SKRect(left, top, right + 1.5f, bottom + 1.5f), Color.White.WithAlpha(strength));
    }

    private static void DrawNumber(Painter painter, float value, SKRect box, Align align)
    {
        Span<char> text = stackalloc char[16];
        if (value.TryFormat(text, out var length, "0.##", CultureInfo.InvariantCulture))
            painter.Number(text[..length], Style.Note, box, Style.QuietText, align);
    }

    private static TextBlock Text() => new() { HasMarkup = false, Style = Style.Note };

    private static void DrawText(Painter painter, TextBlock block, string text, SKRect box, Align align, Color? color = null)
    {
        block.Text = text;
        painter.Text(block, box, color ?? Style.QuietText, align);
    }

    private void DrawLimit(Painter painter, SKRect plot, ChartLimit limit)
    {
        var start = Place(plot, new(Across.Start, limit.At));
        painter.Line(start, start with { X = plot.Right }, Style.Bad, 2, dash: 10, gap: 7);
        DrawText(painter, _limit, limit.Text, new(start.X + 8, start.Y - 32, plot.Right, start.Y - 4), Align.MiddleLeft, Style.BadText);
    }

    private void DrawLine(Painter painter, SKRect plot, ChartLine line)
    {
        var (color, width) = line.Look switch
        {
            ChartLook.Chosen => (Style.Go, 4.5f),
            ChartLook.Faint => (Style.Text.WithAlpha(.28f), 3f),
            ChartLook.Strong => (Style.Text, 6f),
            _ => (Style.Text, 3f),
        };
        for (var i = 1; i < line.Points.Count; i++)
            painter.Line(Place(plot, line.Points[i - 1]), Place(plot, line.Points[i]), color, width);
    }

    private void DrawDot(Painter painter, SKRect plot, ChartDot dot)
    {
        var at = Place(plot, dot.At);
        var radius = dot.IsChosen ? ChosenDot : Dot;
        if (dot.PointsAtAxes)
        {
            painter.Line(at with { X = plot.Left }, at, Style.SecondText, 2, dash: 2, gap: 5);
            painter.Line(at with { Y = plot.Bottom }, at, Style.SecondText, 2, dash: 2, gap: 5);
        }
        painter.Disc(at, radius + Rim, Style.Ink);
        painter.Disc(at, radius, dot.IsChosen ? Style.Go : Style.Text);
    }
}
