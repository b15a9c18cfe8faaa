using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The race from above: how far you and the rival have come, on a track with its marks.</summary>
public sealed class LaneBars : Graphic
{
    private const float BarHeight = 12, FirstBar = 22, SecondBar = 56, Tip = 22, Square = 8;

    /// <summary>Keeps the marks readable in front of the strip's lamps.</summary>
    private static readonly Shadow MarkShadow = new(Style.Night, 10);

    private readonly SKPath _arrow = Arrow(0), _rim = Arrow(5);
    private readonly SKPaint _paint = new() { IsAntialias = true };
    private readonly List<(float Share, TextBlock Text)> _marks = [];

    /// <summary>0 to 1. Without a rival there is no second bar.</summary>
    public float Player { get; set => SetPaint(ref field, value); }
    public float? Rival { get; set => SetPaint(ref field, value); }

    /// <summary>Sets the distances to mark, as shares of the whole.</summary>
    public void SetMarks(params ReadOnlySpan<(float Share, string Text)> marks)
    {
        ClearMarks();
        foreach (var (share, text) in marks) _marks.Add((share, new TextBlock { Text = text, Style = Style.Note }));
        MarkPaint();
    }

    protected override void Draw(Painter painter, SKRect box)
    {
        painter.Fill(Bar(box, FirstBar), Style.Track, BarHeight / 2);
        if (Rival is not null) painter.Fill(Bar(box, SecondBar), Style.Track, BarHeight / 2);
        DrawFinish(painter, box);
        DrawCar(painter, box, FirstBar, Player, Style.Go);
        if (Rival is { } rival) DrawCar(painter, box, SecondBar, rival, Style.Rival);
        foreach (var (share, text) in _marks)
        {
            var x = box.Left + box.Width * share;
            painter.Fill(new SKRect(x - 1, box.Top + 14, x + 2, box.Top + 76), Style.Text.WithAlpha(.55f));
            painter.Text(text, new SKRect(x - 60, box.Top + 82, x + 60, box.Top + 112), Style.SecondText, Align.Center, MarkShadow);
        }
    }

    protected override void OnDestroyed()
    {
        ClearMarks();
        _arrow.Dispose();
        _rim.Dispose();
        _paint.Dispose();
        base.OnDestroyed();
    }

    private static SKRect Bar(SKRect box, float top) =>
        new(box.Left, box.Top + top, box.Right - 2 * Square, box.Top + top + BarHeight);

    private void DrawCar(Painter painter, SKRect box, float top, float share, Color color)
    {
        var nose = box.Left + Tip + (box.Width - 2 * Square - Tip) * Math.Clamp(share, 0, 1);
        var tail = nose - Tip - 6;
        if (tail > box.Left) painter.Fill(new SKRect(box.Left, box.Top + top, tail, box.Top + top + BarHeight), color, BarHeight / 2);
        if (tail > box.Left + BarHeight) painter.Fill(new SKRect(tail - BarHeight, box.Top + top, tail, box.Top + top + BarHeight), color);
        painter.Canvas.Save();
        painter.Canvas.Translate(nose, box.Top + top + BarHeight / 2);
        _paint.Color = Style.Ink.ToSkia(painter.Opacity);
        painter.Canvas.DrawPath(_rim, _paint);
        _paint.Color = color.ToSkia(painter.Opacity);
        painter.Canvas.DrawPath(_arrow, _paint);
        painter.Canvas.Restore();
    }

    /// <summary>A chequered post, two squares wide.</summary>
    private static void DrawFinish(Painter painter, SKRect box)
    {
        for (var row = 0; row < 8; row++)
            for (var column = 0; column < 2; column++)
            {
                var (x, y) = (box.Right - (2 - column) * Square, box.Top + 13 + row * Square);
                painter.Fill(new SKRect(x, y, x + Square, y + Square), (row + column) % 2 == 0 ? Style.Ink : Style.Text);
            }
    }

    /// <summary>A car's nose at the origin, seen from above.</summary>
    private static SKPath Arrow(float grown)
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(-Tip - grown, -10 - grown);
        builder.LineTo(-8 + grown / 3, -10 - grown);
        builder.LineTo(grown, 0);
        builder.LineTo(-8 + grown / 3, 10 + grown);
        builder.LineTo(-Tip - grown, 10 + grown);
        builder.Close();
        return builder.Detach();
    }

    private void ClearMarks()
    {
        foreach (var (_, text) in _marks) text.Dispose();
        _marks.Clear();
    }
}
