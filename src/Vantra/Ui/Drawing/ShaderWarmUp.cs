using SkiaSharp;

namespace Vantra.Ui;

/// <summary>
/// Draws one graphic of each kind, one per frame, where the cameras then cover it. The driver compiles a program for each kind
/// at its first use, which would otherwise cause a hitch in the first race: at the launch, at the first shift.
/// </summary>
internal sealed class ShaderWarmUp
{
    private static readonly SKRect Place = new(4, 4, 28, 28), Beyond = new(-28, -28, 28, 28);

    /// <summary>Skia has separate programs for arcs below, of and above half a circle, and for several at once.</summary>
    private static readonly Action<Painter>[] Kinds =
    [
        painter => painter.Box(Style.Panel, Place),
        painter => painter.Box(Style.Field, Place), // without a glow
        painter => painter.Box(Style.Panel, Place, opacity: .5f),
        painter => painter.Box(Style.Field, Place, opacity: .5f),
        painter => painter.Box(Style.Field, Beyond), // cut off by the window's edge
        painter => painter.Fill(Place, Style.Go),
        painter => painter.Fill(Place, Style.Go, radius: 4, isSlanted: true),
        DrawNeedle,
        painter => painter.Outline(Place, Style.Go, 2, 4),
        painter => painter.Disc(new(16, 16), 8, Style.Go),
        painter => Arcs(painter, roundEnds: false, 360),
        painter => Arcs(painter, roundEnds: false, 90),
        painter => Arcs(painter, roundEnds: false, 180),
        painter => Arcs(painter, roundEnds: false, 200),
        painter => Arcs(painter, roundEnds: false, 90, 200),
        painter => Arcs(painter, roundEnds: true, 90),
        DrawText,
        DrawLargeText,
        DrawTriangle,
        painter => DrawHalo(painter, Color.White),
        painter => DrawHalo(painter, Color.White.WithAlpha(.5f)), // while it fades in
        painter => Icon.Flag.Draw(painter, Place, Style.Go),
        painter => DrawPicture(painter, Color.White),
        painter => DrawPicture(painter, Color.White.WithAlpha(.5f)), // while it fades in
        DrawMesh,
        DrawClipped,

        // The cached pictures of instruments are not the window, so their content needs separate programs.
        painter => DrawCached(painter, cached => DrawHalo(cached, Color.White)),
        painter => DrawCached(painter, cached => Arcs(cached, roundEnds: true, 90, 90)),
        painter => DrawCached(painter, cached => Arcs(cached, roundEnds: false, 90)),
        painter => DrawCached(painter, cached => Arcs(cached, roundEnds: false, 90, 90)),
    ];

    private readonly Painter _painter = new();
    private int _next;

    public bool IsDone => _next == Kinds.Length;

    /// <param name="window">Only the window: another surface needs other programs.</param>
    /// <param name="scale">Only the interface's scale, for the same reason.</param>
    public void DrawNext(SKCanvas window, float scale, GRContext context)
    {
        _painter.Begin(window, scale, context);
        window.Save();
        Kinds[_next++](_painter);
        window.Restore();
        context.Flush();
    }

    private static void Arcs(Painter painter, bool roundEnds, params ReadOnlySpan<float> sweeps)
    {
        foreach (var sweep in sweeps) painter.Arc(new(16, 16), 8, 2, 0, sweep, Style.Go, roundEnds);
    }

    private static void DrawNeedle(Painter painter)
    {
        using var turned = painter.Turned(30, new(16, 16));
        painter.Fill(new(12, 4, 20, 28), Style.Go, radius: 4);
    }

    private static void DrawText(Painter painter)
    {
        using var text = new TextBlock { Text = "0" };
        painter.Text(text, Place, Style.Go, Align.Center, new Shadow(Style.Go, 8));
    }

    /// <summary>Skia has separate programs for large letters that grow, like the countdown before a start.</summary>
    private static void DrawLargeText(Painter painter)
    {
        using var text = new TextBlock { Text = "0" };
        text.Style = text.Style with { Size = 200 };
        painter.Canvas.Scale(1.1f);
        painter.Text(text, new(0, 0, 460, 460), Style.Go, Align.Center, new Shadow(Style.Go, 100));
    }

    private static void DrawTriangle(Painter painter)
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(4, 4);
        builder.LineTo(28, 16);
        builder.LineTo(4, 28);
        builder.Close();
        using var path = builder.Detach();
        using var paint = new SKPaint { IsAntialias = true };
        painter.Canvas.DrawPath(path, paint);
    }

    private static void DrawHalo(Painter painter, Color tint)
    {
        using var shader = SKShader.CreateRadialGradient(new(16, 16), 12, [SKColors.White, SKColors.White, SKColors.Gray, default], [0, .5f, .7f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader, IsDither = true, Color = tint.ToSkia() };
        painter.Canvas.DrawCircle(16, 16, 12, paint);
    }

    private static void DrawPicture(Painter painter, Color tint)
    {
        using var picture = TakePicture(painter);
        painter.Image(picture, 16, 16, tint);
    }

    private static void DrawMesh(Painter painter)
    {
        using var picture = TakePicture(painter);
        using var shader = picture.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear));
        using var paint = new SKPaint { Shader = shader };
        SKPoint[] corners = [new(0, 0), new(8, 0), new(0, 8)];
        using var mesh = SKVertices.CreateCopy(SKVertexMode.Triangles, corners, corners, [SKColors.White, SKColors.Gray, SKColors.White]);
        painter.Canvas.DrawVertices(mesh, SKBlendMode.Modulate, paint);
    }

    private static void DrawCached(Painter painter, Action<Painter> draw)
    {
        using var surface = SKSurface.Create(painter.Context, true, new SKImageInfo(32, 32, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear(SKColors.Transparent);
        var (window, outside) = (painter.Canvas, painter.State);
        painter.Begin(surface.Canvas, painter.Scale, painter.Context);
        draw(painter);
        painter.Continue(window, outside);
        using var picture = surface.Snapshot();
        painter.Image(picture, 16, 16, Color.White);
    }

    private static SKImage TakePicture(Painter painter)
    {
        using var surface = SKSurface.Create(painter.Context, true, new SKImageInfo(8, 8, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear(SKColors.Gray);
        return surface.Snapshot();
    }

    private static void DrawClipped(Painter painter)
    {
        using var corners = new SKRoundRect(Place, 4);
        painter.Canvas.ClipRoundRect(corners, antialias: true);
        painter.Fill(Place, Style.Go);
    }
}
