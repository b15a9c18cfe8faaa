using SkiaSharp;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Draws characters with flat areas of light: the dark of the night, a cyan lamp on their left, and a pink one on their right.</summary>
internal sealed class PortraitBrush(SKCanvas canvas) : IDisposable
{
    public static readonly SKColor Cyan = Style.Nitro.ToSkia(), Pink = Style.Rival.ToSkia(), Dusk = new(0x1C, 0x14, 0x3A);

    private readonly SKPaint _paint = new() { IsAntialias = true };

    /// <summary>Colour of the lamp on this side of the drawing. Swapped while mirrored, since the lamps stay in place on the picture.</summary>
    public SKColor Left { get; private set; } = Cyan;
    public SKColor Right { get; private set; } = Pink;

    /// <summary>Fills a shape with one colour.</summary>
    public void Fill(string shape, SKColor color, float opacity = 1)
    {
        using var path = SKPath.ParseSvgPathData(shape);
        Fill(path, color, opacity);
    }

    public void Line(string shape, SKColor color, float width, float opacity = 1)
    {
        (_paint.Style, _paint.StrokeWidth, _paint.StrokeCap) = (SKPaintStyle.Stroke, width, SKStrokeCap.Round);
        Fill(shape, color, opacity);
        _paint.Style = SKPaintStyle.Fill;
    }

    /// <summary>Fills a shape that is lit at night: it darkens downwards, and its edges take the light of both lamps.</summary>
    /// <param name="left">Width of the lit edge on the left.</param>
    /// <param name="right">Width of the lit edge on the right.</param>
    /// <param name="glow">Strength of the light that reaches inwards from lit edges.</param>
    public void Body(string shape, SKColor color, float left = 5, float right = 5, float glow = .45f)
    {
        using var path = SKPath.ParseSvgPathData(shape);
        var box = path.TightBounds;
        Shade(path, new(0, box.Top), new(0, box.Bottom), [color, Mix(color, Dusk, .6f)], [0, 1]);
        Shade(path, new(box.Left, 0), new(box.Right, 0), [Glow(Left, left), Left.WithAlpha(0), Right.WithAlpha(0), Glow(Right, right)], [0, .3f, .72f, 1]);
        Edge(path, left, Left);
        Edge(path, -right, Right);

        SKColor Glow(SKColor lamp, float width) => lamp.WithAlpha((byte)(width > 0 ? 255 * glow : 0));
    }

    /// <summary>Draws a lock of hair or a fold, tapered at both ends.</summary>
    /// <param name="width">Extends to the lower right, or to the upper left if negative.</param>
    public void Strand(SKPoint from, SKPoint bend, SKPoint to, float width, SKColor color, float opacity = .6f)
    {
        using var lines = new SKPathBuilder();
        lines.MoveTo(from);
        lines.QuadTo(bend, to);
        lines.QuadTo(bend + new SKPoint(width, width), from);
        using var path = lines.Detach();
        Fill(path, color, opacity);
    }

    public void Dots(ReadOnlySpan<SKPoint> places, float radius, SKColor color)
    {
        _paint.Color = color;
        foreach (var place in places) canvas.DrawCircle(place, radius, _paint);
    }

    /// <summary>Draws only the light of the lamps on a shape's edges.</summary>
    public void Rim(string shape, float left, float right)
    {
        using var path = SKPath.ParseSvgPathData(shape);
        Edge(path, left, Left);
        Edge(path, -right, Right);
    }

    /// <summary>Clips drawing to a shape until the scope ends.</summary>
    public SKAutoCanvasRestore Inside(string shape)
    {
        var scope = new SKAutoCanvasRestore(canvas);
        using var path = SKPath.ParseSvgPathData(shape);
        canvas.ClipPath(path, antialias: true);
        return scope;
    }

    public SKAutoCanvasRestore Moved(float x, float y, float width = 1, float height = 1)
    {
        var scope = new SKAutoCanvasRestore(canvas);
        canvas.Translate(x, y);
        canvas.Scale(width, height);
        return scope;
    }

    /// <summary>Tilts drawing around the neck until the scope ends.</summary>
    public SKAutoCanvasRestore Head(float degrees, float size = 1.08f)
    {
        var scope = new SKAutoCanvasRestore(canvas);
        canvas.Translate(184, 272);
        canvas.RotateDegrees(degrees);
        canvas.Scale(size);
        canvas.Translate(-184, -262);
        return scope;
    }

    /// <summary>Mirrors drawing until the scope ends, for characters that look to the left.</summary>
    public SKAutoCanvasRestore Mirrored()
    {
        (Left, Right) = (Pink, Cyan);
        var scope = new SKAutoCanvasRestore(canvas);
        canvas.Translate(2 * 184, 0);
        canvas.Scale(-1, 1);
        return scope;
    }

    /// <summary>Fades out everything drawn so far towards the bottom.</summary>
    public void FadeOut(SKRect box)
    {
        (_paint.BlendMode, _paint.Color) = (SKBlendMode.DstIn, SKColors.White);
        using (_paint.Shader = SKShader.CreateLinearGradient(new(0, box.Top), new(0, box.Bottom), [SKColors.White, SKColors.White.WithAlpha(20)], SKShaderTileMode.Clamp))
            canvas.DrawRect(box, _paint);
        (_paint.Shader, _paint.BlendMode) = (null, SKBlendMode.SrcOver);
    }

    public static SKColor Mix(SKColor from, SKColor to, float share) => new(
        (byte)(from.Red + (to.Red - from.Red) * share), (byte)(from.Green + (to.Green - from.Green) * share),
        (byte)(from.Blue + (to.Blue - from.Blue) * share));

    /// <summary>Returns a colour as it appears in the shade.</summary>
    public static SKColor Shade(SKColor color, float share = .6f) => Mix(color, Dusk, share);

    public void Dispose() => _paint.Dispose();

    private void Fill(SKPath path, SKColor color, float opacity = 1)
    {
        _paint.Color = color.WithAlpha((byte)(255 * opacity));
        canvas.DrawPath(path, _paint);
    }

    private void Shade(SKPath path, SKPoint from, SKPoint to, SKColor[] colors, float[] places)
    {
        using (_paint.Shader = SKShader.CreateLinearGradient(from, to, colors, places, SKShaderTileMode.Clamp)) Fill(path, SKColors.White);
        _paint.Shader = null;
    }

    private void Edge(SKPath path, float width, SKColor color)
    {
        if (width == 0) return;
        using var moved = new SKPath(path);
        moved.Offset(width, MathF.Abs(width) * .3f);
        using var edge = path.Op(moved, SKPathOp.Difference);
        if (edge is not null) Fill(edge, color, .92f);
    }
}
