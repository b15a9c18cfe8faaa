using SkiaSharp;
using Vantra;

namespace QVX.UI;

/// <summary>
/// What stands for the game on a desktop: a dial that is also a tyre, with its hands at a quarter to midnight. The quarter that is left
/// is lit, and is a quarter mile too.
/// </summary>
public static class ProgramIcon
{
    /// <summary>Below this many pixels the hours would only be dirt.</summary>
    private const int SmallestWithHours = 48;

    private static readonly SKColor Night = new(0x0B, 0x0E, 0x14), Dusk = new(0x5A, 0x1B, 0x5E), Lime = new(0xC6, 0xFF, 0x3D);

    /// <param name="margin">Left free around it, as a share: macOS wants a tenth.</param>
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

    /// <summary>On a square of 100.</summary>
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
        canvas.DrawLine(51, 51, 27.5f, 51, paint); // the minutes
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
