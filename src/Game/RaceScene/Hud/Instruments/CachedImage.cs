using System.Numerics;
using SkiaSharp;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Caches a part of an instrument that seldom changes as an image, in the resolution of the window.</summary>
/// <param name="size">Side of the square image, in canvas units.</param>
/// <param name="draw">Draws it round a point.</param>
internal sealed class CachedImage(float size, Action<Painter, Vector2> draw) : IDisposable
{
    private readonly Painter _painter = new();
    private SKImage? _image;
    private (float Scale, GRContext? Context) _madeFor;

    /// <summary>Centre of the image in pixels: half its size.</summary>
    public float Middle => _image!.Width / 2f;

    /// <summary>Discards the image; it is drawn again when it is next requested.</summary>
    public void Forget()
    {
        _image?.Dispose();
        _image = null;
    }

    public SKImage Get(Painter painter)
    {
        if (_madeFor != (painter.Scale, painter.Context)) Forget();
        if (_image is not null) return _image;
        _madeFor = (painter.Scale, painter.Context);
        var pixels = (int)MathF.Ceiling(size * painter.Scale);
        var info = new SKImageInfo(pixels, pixels, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var surface = painter.Context is null ? SKSurface.Create(info) : SKSurface.Create(painter.Context, true, info);
        surface.Canvas.Clear(SKColors.Transparent);
        _painter.Begin(surface.Canvas, painter.Scale, painter.Context);
        draw(_painter, new(pixels / 2f / painter.Scale));
        return _image = surface.Snapshot();
    }

    public void Dispose() => Forget();
}
