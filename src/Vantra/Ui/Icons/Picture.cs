using SkiaSharp;

namespace Vantra.Ui;

/// <summary>A photograph or a picture drawn by code, or a part of one.</summary>
public sealed class Picture : Sprite
{
    private readonly SKRect _source;

    /// <param name="window">The visible part, in shares of the image from its lower left; null for all of it.</param>
    public Picture(string name, SKImage image, Area? window = null)
    {
        (Name, Image) = (name, image);
        Window = window ?? new(0, 0, 1, 1);
        _source = new(
            Window.X * image.Width, (1 - Window.Max.Y) * image.Height,
            Window.Max.X * image.Width, (1 - Window.Y) * image.Height);
    }

    public SKImage Image { get; }

    /// <summary>The part of the image that the sprite shows.</summary>
    public Area Window { get; }

    /// <summary>In pixels.</summary>
    public SKSize Size => _source.Size;

    public override float Aspect => _source.Width / MathF.Max(1, _source.Height);

    /// <summary>Decodes a PNG, JPEG or WebP file, on any thread; returns null for anything else.</summary>
    public static Picture? Decode(string name, ReadOnlySpan<byte> file)
    {
        using var bitmap = PictureFile.Decode(file);
        if (bitmap is null) return null;
        // The surfaces of the interface have no colour space, so that colours are not converted.
        using var plain = new SKPixmap(bitmap.Info.WithColorSpace(null), bitmap.GetPixels());
        return new(name, SKImage.FromPixelCopy(plain));
    }

    /// <summary>Creates a picture that code draws once, with y down.</summary>
    public static Picture Paint(string name, int width, int height, Action<SKCanvas> paint)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear(SKColors.Transparent);
        paint(surface.Canvas);
        return new(name, surface.Snapshot());
    }

    public override void Draw(Painter painter, SKRect box, Color? tint) => Draw(painter, box, tint, radius: 0);

    public void Draw(Painter painter, SKRect box, Color? tint, float radius) =>
        painter.Picture(Image, _source, box, tint ?? Color.White, radius);

    /// <summary>Draws nine slices: the edges keep their size, the middle stretches.</summary>
    internal void DrawSliced(Painter painter, SKRect box, Color? tint, Padding edges)
    {
        Span<float> from = [0, edges.Left, _source.Width - edges.Right, _source.Width];
        Span<float> to = [0, edges.Left, box.Width - edges.Right, box.Width];
        Span<float> fromY = [0, edges.Top, _source.Height - edges.Bottom, _source.Height];
        Span<float> toY = [0, edges.Top, box.Height - edges.Bottom, box.Height];
        for (var y = 0; y < 3; y++)
            for (var x = 0; x < 3; x++)
            {
                var source = new SKRect(from[x], fromY[y], from[x + 1], fromY[y + 1]);
                var target = new SKRect(to[x], toY[y], to[x + 1], toY[y + 1]);
                source.Offset(_source.Location);
                target.Offset(box.Location);
                if (source is { Width: > 0, Height: > 0 } && target is { Width: > 0, Height: > 0 })
                    painter.Picture(Image, source, target, tint ?? Color.White);
            }
    }

    /// <summary>Draws copies side by side, each as high as the box.</summary>
    internal void DrawTiled(Painter painter, SKRect box, Color? tint)
    {
        var width = box.Height * Aspect;
        painter.Canvas.Save();
        painter.Canvas.ClipRect(box);
        for (var x = box.Left; width > 0 && x < box.Right; x += width)
            painter.Picture(Image, _source, new SKRect(x, box.Top, x + width, box.Bottom), tint ?? Color.White);
        painter.Canvas.Restore();
    }

    protected override void OnDestroyed() => Image.Dispose();
}
