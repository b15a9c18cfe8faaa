using QVX;
using QVX.Render;
using SkiaSharp;
using Vantra;

namespace Pictures;

/// <summary>Scenes that are made to be photographed: "Show/Pictures/Campaign/D" becomes "Pictures/Campaign/D".</summary>
internal static class Place
{
    private const string Show = "Show/";
    private const int Width = 2560, Height = 1280;

    /// <summary>Pixels of the photograph for one of the print, along each side.</summary>
    private const int Finer = 2;

    public static bool IsOne(string address) => address.StartsWith(Show + "Pictures/", StringComparison.Ordinal);
    public static string PictureOf(string address) => address[Show.Length..];

    public static SKImage Take(string picture)
    {
        using var host = new GameHost(GameApp.Title, Width * Finer, Height * Finer, offscreen: true);
        Quality.Settings.QualityLevel = QualityLevel.High;
        if (!Scenes.Load(Show + picture)) throw new InvalidOperationException($"{Show}{picture} does not open.");
        for (var i = 0; i < 4; i++) host.Step(1 / 60.0); // effects look back at the frames before

        using var photograph = host.Capture();
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        using var image = SKImage.FromBitmap(photograph);
        surface.Canvas.DrawImage(image, new SKRect(0, 0, Width, Height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return surface.Snapshot();
    }
}
