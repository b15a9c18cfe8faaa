using System.Numerics;
using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The ring of blocks round the rev counter. The shapes are cached as an image, and a single draw call colours them all: drawn
/// separately, every block would cost as much as the whole ring.
/// </summary>
internal sealed class DialBlocks : IDisposable
{
    private const int PerThousand = 4;
    private const float Radius = 206, Width = 28, Gap = 1.1f, ThousandGap = 2.2f, Soft = 1;

    private readonly CachedImage _shapes;
    private readonly SKPaint _paint = new();
    private SKImage? _shaded;
    private int _count;
    private SKPoint[] _corners = [], _places = [];
    private SKColor[] _colors = [];
    private ushort[] _triangles = [];
    private int _pieces;

    public DialBlocks() => _shapes = new(2 * (Radius + Width), DrawShapes);

    /// <summary>Thousands on the scale.</summary>
    public int Thousands
    {
        set
        {
            var count = Math.Max(1, value * PerThousand);
            if (_count == count) return;
            _count = count;
            _shapes.Forget();
            var pieces = count + 1; // one block has two colours
            (_corners, _places, _colors) = (new SKPoint[pieces * 4], new SKPoint[pieces * 4], new SKColor[pieces * 4]);
            _triangles = [.. Enumerable.Range(0, pieces).SelectMany(i => (int[])[0, 1, 2, 2, 1, 3], (i, corner) => (ushort)(i * 4 + corner))];
        }
    }

    /// <summary>Returns the colours of a block for its place on the scale: up to the needle, and beyond it.</summary>
    public delegate (Color Lit, Color Unlit) Colors(float from, float to);

    public void Draw(Painter painter, Vector2 center, float value, Colors colors)
    {
        var shapes = _shapes.Get(painter);
        if (_shaded != shapes)
        {
            _shaded = shapes;
            _paint.Shader?.Dispose();
            _paint.Shader = shapes.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear));
        }
        _pieces = 0;
        for (var i = 0; i < _count; i++)
        {
            float from = (float)i / _count, to = (float)(i + 1) / _count, end = Math.Clamp(value, from, to);
            var (lit, unlit) = colors(from, to);
            if (end > from) Add(painter, center, from, end, lit);
            if (end < to) Add(painter, center, end, to, unlit);
        }
        while (_pieces <= _count) Add(painter, center, 1, 1, default);
        using var vertices = SKVertices.CreateCopy(SKVertexMode.Triangles, _corners, _places, _colors, _triangles);
        painter.Canvas.DrawVertices(vertices, SKBlendMode.Modulate, _paint);
    }

    public void Dispose()
    {
        _paint.Shader?.Dispose();
        _paint.Dispose();
        _shapes.Dispose();
    }

    private void DrawShapes(Painter painter, Vector2 center)
    {
        for (var i = 0; i < _count; i++)
        {
            var left = RpmDial.Angle((float)i / _count) + (i % PerThousand == 0 && i > 0 ? ThousandGap : Gap) / 2;
            var right = RpmDial.Angle((float)(i + 1) / _count) - ((i + 1) % PerThousand == 0 && i + 1 < _count ? ThousandGap : Gap) / 2;
            painter.Arc(center, Radius, Width, left, right - left, Color.White);
        }
    }

    /// <summary>Adds a piece of the ring between two places on the scale.</summary>
    private void Add(Painter painter, Vector2 center, float from, float to, Color color)
    {
        var skia = color.ToSkia(painter.Opacity);
        for (var corner = 0; corner < 4; corner++)
        {
            var (sin, cos) = MathF.SinCos(Maths.ToRadians(RpmDial.Angle(corner < 2 ? from : to)));
            // The outer side is straight, and must not cut into the round shape.
            var place = new Vector2(sin, -cos) * (corner % 2 == 0 ? Radius - Width / 2 - Soft : Radius + Width / 2 + 2 * Soft);
            var index = _pieces * 4 + corner;
            _corners[index] = new(center.X + place.X, center.Y + place.Y);
            _places[index] = new(place.X * painter.Scale + _shapes.Middle, place.Y * painter.Scale + _shapes.Middle);
            _colors[index] = skia;
        }
        _pieces++;
    }
}
