using System.Numerics;
using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A round glow or shadow: full up to one radius, gone at another.</summary>
internal sealed class Halo(Color color, float fullRadius, float radius) : IDisposable
{
    private readonly SKPaint _paint = new()
    {
        IsDither = true,
        Shader = SKShader.CreateRadialGradient(
            SKPoint.Empty, radius,
            [color.ToSkia(), color.ToSkia(), color.ToSkia(.4f), color.ToSkia(0)],
            [0, fullRadius / radius, (fullRadius + (radius - fullRadius) * .45f) / radius, 1],
            SKShaderTileMode.Clamp),
    };

    public void Draw(Painter painter, Vector2 center, float opacity = 1)
    {
        _paint.Color = Color.White.ToSkia(opacity * painter.Opacity);
        painter.Canvas.Save();
        painter.Canvas.Translate(center.X, center.Y);
        painter.Canvas.DrawCircle(0, 0, radius, _paint);
        painter.Canvas.Restore();
    }

    public void Dispose()
    {
        _paint.Shader?.Dispose();
        _paint.Dispose();
    }
}
