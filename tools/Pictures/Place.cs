using QVX;
using QVX.Presentation;
using QVX.Render;
using SkiaSharp;
using Vantra;

namespace Pictures;

/// <summary>Renders scenes that exist only for their pictures: "Show/Pictures/Campaign/D" becomes "Pictures/Campaign/D".</summary>
internal static class Place
{
    private const string Show = "Show/";
    /// <summary>Supersampling: pixels rendered for one of the final picture, along each side.</summary>
    private const int Supersampling = 2;

    public static bool IsPictureScene(string address) => address.StartsWith(Show + "Pictures/", StringComparison.Ordinal);
    public static string PictureOf(string address) => address[Show.Length..];

    /// <summary>
    /// Returns a picture's size and blur. Those of the campaign are later cut into quarters; those behind whole screens have the
    /// screen's shape.
    /// </summary>
    private static (int Width, int Height, float Blur) FormatOf(string picture) =>
        picture == "Pictures/Street" ? (960, 540, 9)
        : picture.StartsWith("Pictures/Loading/", StringComparison.Ordinal) ? (1920, 1080, 0)
        : picture.StartsWith("Pictures/Classes/", StringComparison.Ordinal) ? (692, 1440, 0)
        : (2560, 1280, 0);

    public static SKImage Take(string picture)
    {
        var (width, height, blur) = FormatOf(picture);
        using var host = new GameHost(GameApp.Title, width * Supersampling, height * Supersampling, offscreen: true);
        Quality.Settings.QualityLevel = QualityLevel.High;
        CarSource.KeepFullDetail();
        if (!Scenes.Load(Show + picture)) throw new InvalidOperationException($"The scene {Show}{picture} cannot be loaded.");
        for (var i = 0; i < 4; i++) host.Step(1 / 60.0); // some effects use previous frames

        using var photograph = host.Capture();
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        using var image = SKImage.FromBitmap(photograph);
        using var soft = new SKPaint { ImageFilter = blur > 0 ? SKImageFilter.CreateBlur(blur, blur, SKShaderTileMode.Clamp) : null };
        surface.Canvas.DrawImage(image, new SKRect(0, 0, width, height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), soft);
        return surface.Snapshot();
    }
}
