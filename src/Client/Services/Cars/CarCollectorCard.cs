using QVX.Cloud.Shared.Data;
using QVX.UI;
using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace Util;

/// <summary>Draws a shareable picture of a tokenised car, on the colours of its class and rarity.</summary>
internal static class CarCollectorCard
{
    private const int Width = 768, Height = 384, CarWidth = 672;
    private const float LineWidth = 8;

    /// <summary>An edition that looks the same in all classes and rarities.</summary>
    private const string HeroEdition = "Limited Edition Hero";

    private static readonly Color Night = Color.Parse("#0B0E16"), Hero = Color.Parse("#FFC845");
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    /// <param name="photograph">A PNG file of the car alone. The result is a PNG file, too.</param>
    public static byte[] CombineTextures(byte[] photograph, CarState car)
    {
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        using (var ground = GetBgTexture(car)) surface.Canvas.DrawImage(ground, 0, 0, Smooth);
        using var photo = SKImage.FromEncodedData(photograph);
        var height = CarWidth * photo.Height / (float)photo.Width;
        surface.Canvas.DrawImage(photo, SKRect.Create((Width - CarWidth) / 2f, (Height - height) / 2, CarWidth, height), Smooth);
        using var card = surface.Snapshot();
        using var png = card.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    private static SKImage GetBgTexture(CarState car)
    {
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        var canvas = surface.Canvas;
        var (light, frame) = car.Edition == HeroEdition ? (Hero, Hero) : (Color.Parse(car.Balance.CarClass.Color), TierColors.Rarity(car.Balance.Rarity.Order));
        SKColor[] colors = [Color.Lerp(Night, light, .55f).ToSkia(), Color.Lerp(Night, light, .12f).ToSkia(), Night.ToSkia()];
        using var shader = SKShader.CreateLinearGradient(default, new(Width, Height), colors, [0, .55f, 1], SKShaderTileMode.Clamp);
        using var ground = new SKPaint { Shader = shader };
        canvas.DrawPaint(ground);

        // Limited editions get a frame, all others a line at the bottom.
        using var line = new SKPaint { Color = frame.ToSkia(), Style = SKPaintStyle.Stroke, StrokeWidth = LineWidth };
        if (car.Edition?.StartsWith("Limited Edition", StringComparison.Ordinal) == true)
            canvas.DrawRect(SKRect.Inflate(SKRect.Create(Width, Height), -LineWidth / 2, -LineWidth / 2), line);
        else canvas.DrawLine(0, Height - LineWidth / 2, Width, Height - LineWidth / 2, line);
        return surface.Snapshot();
    }
}
