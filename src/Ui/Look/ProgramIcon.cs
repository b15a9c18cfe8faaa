using SkiaSharp;
using Vantra;

namespace QVX.UI;

/// <summary>
/// The game's desktop icon: a clock that is also a tyre, with its hands at a quarter to midnight. The last quarter is highlighted, and
/// also stands for the quarter mile.
/// </summary>
public static class ProgramIcon
{
    /// <summary>Smaller icons, in pixels, have no hour marks, which would be unreadable.</summary>
    private const int SmallestWithHours = 48;

    private static readonly SKColor Night = new(0x0B, 0x0E, 0x14), Dusk = new(0x5A, 0x1B, 0x5E), Lime = new(0xC6, 0xFF, 0x3D);

    /// <param name="margin">Empty border as a share of the size. macOS expects a tenth.</param>
    public static SKImage Draw(int size, float margin = 0)
    {
        using var surface = SKSurface.Create(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul));
        var canvas = surface.Canvas;
        canvas.Clear(SKColors.Transparent);
        canvas.Translate(size * margin, size * margin);
        canvas.Scale(size * (1 - 2 * margin) / 100);
        Draw(canvas, hasHours: size >= SmallestWithHours);
        return surface.Snapshot();
    }

    /// <summary>Draws the icon in a 100×100 square.</summary>
    private static void Draw(SKCanvas canvas, bool hasHours)
    {
        using var paint = new SKPaint { IsAntialias = true };
        using (paint.Shader = SKShader.CreateLinearGradient(new(20, 0), new(60, 80), [Dusk, Night], SKShaderTileMode.Clamp))
            canvas.DrawRoundRect(0, 0, 100, 100, 22, 22, paint);
        paint.Shader = null;

        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = hasHours ? 11 : 13;
        paint.Color = SKColors.White.WithAlpha(46);
        var tyre = new SKRect(16, 16, 84, 84);
        canvas.DrawArc(tyre, -90, 270, false, paint);
        paint.Color = Lime;
        canvas.DrawArc(tyre, 180, 90, false, paint);
        if (hasHours) DrawHours(canvas, paint);

        paint.StrokeCap = SKStrokeCap.Round;
        paint.StrokeWidth = hasHours ? 7.5f : 11;
        paint.Color = SKColors.White;
        canvas.DrawLine(51, 51, 27.5f, 51, paint); // the minute hand
        canvas.DrawLine(51, 51, 48.8f, 34, paint);
    }

    private static void DrawHours(SKCanvas canvas, SKPaint paint)
    {
        paint.StrokeWidth = 2;
        paint.Color = Night;
        for (var hour = 0; hour < 12; hour++)
        {
            var (sin, cos) = MathF.SinCos(hour * MathF.PI / 6);
            canvas.DrawLine(50 + 28 * sin, 50 - 28 * cos, 50 + 40 * sin, 50 - 40 * cos, paint);
        }
    }
}
