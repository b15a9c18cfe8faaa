using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.Render;

/// <summary>Texture atlas of the neon signs, one per row. Red holds letters and frame, green their glow.</summary>
public static class SignAtlas
{
    public const int Rows = 8;
    private const int Width = 1024, Height = 145;

    private static readonly string[] Texts =
        ["HALDEN OIL", "TORQUE UNION", "QUARTER MILE", "NIGHT STRIP", "MERIDIAC", "LAST LIGHT", "", "FINISH"];

    /// <summary>Row of the sign that hangs over the finish; all others stand beside the road.</summary>
    public const int Finish = Rows - 1;

    private static readonly Lazy<Texture2D> Painted = new(Create);

    public static Texture2D Texture => Painted.Value;

    private static Texture2D Create()
    {
        var texture = Texture2D.Paint(Width, Height * Rows, Paint, mipmaps: true);
        texture.Name = "signs";
        texture.Anisotropy = 8;
        return texture;
    }

    private static void Paint(SKCanvas canvas)
    {
        canvas.Clear(SKColors.Black);
        using var glow = new SKPaint { Color = new(0, 255, 0), BlendMode = SKBlendMode.Plus, IsAntialias = true };
        using var ink = new SKPaint { Color = new(255, 0, 0), BlendMode = SKBlendMode.Plus, IsAntialias = true };
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 16);
        glow.MaskFilter = blur;
        for (var row = 0; row < Rows; row++)
        {
            canvas.Save();
            canvas.ClipRect(new(0, row * Height, Width, (row + 1) * Height));
            canvas.Translate(0, row * Height);
            Draw(canvas, Texts[row], glow);
            Draw(canvas, Texts[row], ink);
            canvas.Restore();
        }
    }

    private static void Draw(SKCanvas canvas, string text, SKPaint paint)
    {
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 7;
        canvas.DrawRect(7, 7, Width - 14, Height - 14, paint);
        paint.Style = SKPaintStyle.Fill;
        if (text == "")
        {
            for (var x = 90; x < Width - 130; x += 96) Chevron(canvas, x, paint);
            return;
        }
        using var block = new TextBlock { Text = text, Style = new(104, 900, 75, Spacing: .03f) };
        block.Draw(canvas, new(0, 0, Width, Height), Align.Center, paint);
    }

    private static void Chevron(SKCanvas canvas, float x, SKPaint paint)
    {
        using var shape = SKPath.ParseSvgPathData(FormattableString.Invariant(
            $"M{x} 34h34l32 {Height / 2f - 34}l-32 {Height / 2f - 34}h-34l32 {34 - Height / 2f}z"));
        canvas.DrawPath(shape, paint);
    }
}
