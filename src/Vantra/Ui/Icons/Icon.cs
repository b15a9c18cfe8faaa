using SkiaSharp;

namespace Vantra.Ui;

/// <summary>One path of an icon, on a grid of 24.</summary>
/// <param name="Path">As in an SVG file.</param>
/// <param name="Fill">Null for a line drawing.</param>
/// <param name="Stroke">Null for the text's colour, or for no line if the shape is filled.</param>
public sealed record IconShape(string Path, Color? Fill = null, Color? Stroke = null, float Width = Icon.Line)
{
    /// <summary>Lengths of dash and gap.</summary>
    public (float Dash, float Gap)? Dashes { get; init; }
}

/// <summary>
/// A vector drawing: a line drawing in the text's colour, or a filled one in its own. Each is drawn once per size into a cached
/// image, since a path that is drawn in every frame costs ten times as much.
/// </summary>
public sealed partial class Icon : Sprite
{
    /// <summary>Size of the grid that icons are drawn on.</summary>
    public const float Grid = 24;

    /// <summary>Width of their lines.</summary>
    public const float Line = 1.8f;

    private const int Margin = 2;

    private readonly IconShape[] _shapes;

    // Icons are shared by all threads, images belong to the thread that draws.
    [ThreadStatic] private static Dictionary<(Icon Icon, int Size, float Stroke, bool IsMask), SKImage>? _images;

    public Icon(string name, string path) : this(name, new IconShape(path)) { }

    public Icon(string name, params IconShape[] shapes)
    {
        Name = name;
        _shapes = shapes;
    }

    private bool HasColors => _shapes[0].Fill is not null;

    public override void Draw(Painter painter, SKRect box, Color? tint) => Draw(painter, box, tint, Line);

    /// <summary>Draws the icon into the largest square in the middle of the box.</summary>
    public void Draw(Painter painter, SKRect box, Color? tint, float stroke)
    {
        var size = (int)MathF.Round(MathF.Min(box.Width, box.Height) * painter.Scale);
        if (size <= 0) return;
        var isMask = tint is not null || !HasColors || painter.IsPlain;
        _images ??= [];
        if (!_images.TryGetValue((this, size, stroke, isMask), out var image))
            _images.Add((this, size, stroke, isMask), image = MakeImage(size, stroke, isMask));
        painter.Image(image, box.MidX, box.MidY, isMask ? tint ?? painter.Ink : Color.White);
    }

    private SKImage MakeImage(int size, float stroke, bool isMask)
    {
        var pixels = size + 2 * Margin;
        var format = isMask ? SKColorType.Alpha8 : SKColorType.Rgba8888;
        using var surface = SKSurface.Create(new SKImageInfo(pixels, pixels, format, SKAlphaType.Premul));
        surface.Canvas.Clear(SKColors.Transparent);
        surface.Canvas.Translate(Margin, Margin);
        surface.Canvas.Scale(size / Grid);
        foreach (var shape in _shapes) Draw(surface.Canvas, shape, stroke, isMask);
        return surface.Snapshot();
    }

    private void Draw(SKCanvas canvas, IconShape shape, float stroke, bool isMask)
    {
        using var path = SKPath.ParseSvgPathData(shape.Path);
        using var paint = new SKPaint { IsAntialias = true, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round };
        if (shape.Fill is { } fill)
        {
            paint.Color = isMask ? SKColors.White : fill.ToSkia();
            // In a single colour, ink on top of another shape is cut out of it.
            if (isMask && fill == Style.Ink && shape != _shapes[0]) paint.BlendMode = SKBlendMode.DstOut;
            canvas.DrawPath(path, paint);
            paint.BlendMode = SKBlendMode.SrcOver;
        }
        if (shape is { Fill: not null, Stroke: null }) return;
        if (isMask && shape.Stroke is { A: < .5f }) return; // faint lines would only blur a drawing in a single colour

        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = HasColors ? shape.Width : stroke;
        paint.Color = (isMask ? Color.White.WithAlpha(shape.Stroke?.A ?? 1) : shape.Stroke ?? Color.White).ToSkia();
        // In a single colour, lines inside a filled shape are cut out of it.
        if (isMask && shape.Stroke is { } inner && inner != shape.Fill) paint.BlendMode = SKBlendMode.DstOut;
        if (shape.Dashes is { } dashes)
        {
            paint.StrokeCap = SKStrokeCap.Butt;
            paint.PathEffect = SKPathEffect.CreateDash([dashes.Dash, dashes.Gap], 0);
        }
        canvas.DrawPath(path, paint);
    }
}
