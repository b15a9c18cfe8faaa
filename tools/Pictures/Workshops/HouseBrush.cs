using SkiaSharp;

namespace Pictures;

/// <summary>
/// Draws a house seen from its left front corner. Coordinates are in the house's own units: across the front, back from it, and up.
/// Walls are drawn as seen from the front, roofs as seen from above.
/// </summary>
/// <param name="isMirrored">Whether this is the reflection on the wet ground.</param>
internal sealed class HouseBrush(SKCanvas canvas, bool isMirrored) : IDisposable
{
    private static readonly SKPoint Corner = new(318, 566), Across = new(43, -10), Back = new(-24.2f, -16.8f);

    private readonly SKPaint _paint = new() { IsAntialias = true };
    private readonly float _up = isMirrored ? 43 : -43;

    public bool IsMirrored => isMirrored;

    /// <summary>Until the scope is disposed, draws on a wall that faces the street.</summary>
    public SKAutoCanvasRestore Front(float back = 0, float x = 0, float z = 0) => On(x, back, z, Across, new(0, _up));

    /// <summary>Until the scope is disposed, draws on a wall that faces left and runs from front to back.</summary>
    public SKAutoCanvasRestore Side(float x = 0, float back = 0, float z = 0) => On(x, back, z, Back, new(0, _up));

    public SKAutoCanvasRestore Flat(float z, float x = 0, float back = 0) => On(x, back, z, Across, Back);

    public SKAutoCanvasRestore Moved(float x, float y)
    {
        var scope = new SKAutoCanvasRestore(canvas);
        canvas.Translate(x, y);
        return scope;
    }

    public void Fill(float left, float bottom, float right, float top, SKColor color)
    {
        _paint.Color = color;
        canvas.DrawRect(left, bottom, right - left, top - bottom, _paint);
    }

    public void Fill(string shape, SKColor color)
    {
        using var path = SKPath.ParseSvgPathData(shape);
        _paint.Color = color;
        canvas.DrawPath(path, _paint);
    }

    /// <summary>Draws a lit window, brightest at the bottom, with bars in front of it.</summary>
    public void Window(float left, float bottom, float right, float top, SKColor low, SKColor high, int columns = 1, int rows = 1, SKColor? bars = null)
    {
        using (_paint.Shader = SKShader.CreateLinearGradient(new(left, bottom), new(right, top), [low, high], SKShaderTileMode.Clamp))
            Fill(left, bottom, right, top, SKColors.White);
        _paint.Shader = null;
        var (width, height) = ((right - left) / columns, (top - bottom) / rows);
        for (var i = 1; i < columns; i++) Fill(left + i * width - .04f, bottom, left + i * width + .04f, top, bars ?? Palette.Frame);
        for (var i = 1; i < rows; i++) Fill(left, bottom + i * height - .04f, right, bottom + i * height + .04f, bars ?? Palette.Frame);
    }

    /// <summary>Draws a neon tube: a white core in a coloured glow.</summary>
    public void Tube(string shape, SKColor color, float width = .11f)
    {
        using var path = SKPath.ParseSvgPathData(shape);
        (_paint.Style, _paint.StrokeCap, _paint.StrokeJoin) = (SKPaintStyle.Stroke, SKStrokeCap.Round, SKStrokeJoin.Round);
        using (_paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, .28f)) Stroke(width * 4, color.WithAlpha(190));
        _paint.MaskFilter = null;
        Stroke(width * 1.7f, color);
        Stroke(width * .7f, Palette.Mix(color, SKColors.White, .75f));
        _paint.Style = SKPaintStyle.Fill;

        void Stroke(float wide, SKColor tone)
        {
            (_paint.StrokeWidth, _paint.Color) = (wide, tone);
            canvas.DrawPath(path, _paint);
        }
    }

    public void Line(string shape, SKColor color, float width)
    {
        using var path = SKPath.ParseSvgPathData(shape);
        (_paint.Style, _paint.StrokeWidth, _paint.Color, _paint.StrokeCap) = (SKPaintStyle.Stroke, width, color, SKStrokeCap.Butt);
        canvas.DrawPath(path, _paint);
        _paint.Style = SKPaintStyle.Fill;
    }

    /// <summary>Draws a glow in the air or on the ground.</summary>
    public void Glow(float x, float y, float radius, SKColor color)
    {
        using (_paint.Shader = SKShader.CreateRadialGradient(new(x, y), radius, [color, color.WithAlpha(0)], SKShaderTileMode.Clamp))
            Fill(x - radius, y - radius, x + radius, y + radius, SKColors.White);
        _paint.Shader = null;
    }

    /// <summary>Draws a sloping roof, which is left out of the reflection.</summary>
    public void Roof(SKColor color, params ReadOnlySpan<(float X, float Back, float Z)> corners)
    {
        if (isMirrored) return;
        using var lines = new SKPathBuilder();
        for (var i = 0; i < corners.Length; i++)
        {
            var place = At(corners[i].X, corners[i].Back, corners[i].Z);
            if (i == 0) lines.MoveTo(place);
            else lines.LineTo(place);
        }
        lines.Close();
        using var path = lines.Detach();
        _paint.Color = color;
        canvas.DrawPath(path, _paint);
    }

    /// <summary>Draws a box with its left wall, front and top.</summary>
    public void Box(float x, float back, float z, float width, float depth, float height, SKColor color)
    {
        using (Side(x, back, z)) Fill(0, 0, depth, height, Palette.Side(color));
        using (Front(back, x, z)) Fill(0, 0, width, height, Palette.Front(color));
        if (!isMirrored) using (Flat(z + height, x, back)) Fill(0, 0, width, depth, Palette.Top(color));
    }

    public void Dispose() => _paint.Dispose();

    private SKPoint At(float x, float back, float z) =>
        new(Corner.X + x * Across.X + back * Back.X, Corner.Y + x * Across.Y + back * Back.Y + z * _up);

    private SKAutoCanvasRestore On(float x, float back, float z, SKPoint right, SKPoint up)
    {
        var scope = new SKAutoCanvasRestore(canvas);
        var corner = At(x, back, z);
        canvas.Concat(new SKMatrix(right.X, up.X, corner.X, right.Y, up.Y, corner.Y, 0, 0, 1));
        return scope;
    }
}
