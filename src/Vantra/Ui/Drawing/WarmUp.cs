using SkiaSharp;

namespace Vantra.Ui;

/// <summary>
/// Draws one of each kind out of sight. The graphics card builds a program for each at its first use, 0.15 s in all,
/// which would otherwise be felt in the first race.
/// </summary>
internal static class WarmUp
{
    public static void Run(GRContext context)
    {
        var info = new SKImageInfo(512, 512, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(context, true, info);
        using var text = new TextBlock { Text = "0" };
        var painter = new Painter();
        var box = new SKRect(4, 4, 28, 28);
        painter.Begin(surface.Canvas, 1, context);
        painter.Box(Style.Panel, box);
        painter.Box(Style.Field, box); // one without a glow
        painter.Fill(box, Style.Go, radius: 4, leans: true);
        painter.Disc(new(16, 16), 8, Style.Go);
        painter.Arc(new(16, 16), 8, 2, 0, 200, Style.Go);
        painter.Outline(box, Style.Go, 2, 4);
        painter.Text(text, box, Style.Go, Align.Center, new Shadow(Style.Go, 8));

        // Large letters that grow, like the count before a start, are drawn in another way.
        text.Style = text.Style with { Size = 200 };
        surface.Canvas.Scale(1.1f);
        painter.Text(text, new(0, 0, 460, 460), Style.Go, Align.Center, new Shadow(Style.Go, 100));
        surface.Canvas.ResetMatrix();

        Icon.Flag.Draw(painter, box, Style.Go);
        surface.Canvas.ClipRoundRect(new SKRoundRect(box, 4), antialias: true);
        painter.Fill(box, Style.Go);
        context.Flush();
    }
}
