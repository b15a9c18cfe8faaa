using SkiaSharp;

namespace Vantra.Ui;

/// <summary>Fades a list out at the sides where there is more of it.</summary>
internal sealed class FadingEdges
{
    /// <summary>Smaller distances are rounding errors, or a spring that comes to rest.</summary>
    public const float LeastHidden = 1;

    // Erases what is there: all of it at the left, nothing at the right.
    private readonly SKPaint _paint = new()
    {
        BlendMode = SKBlendMode.DstOut,
        Shader = SKShader.CreateLinearGradient(
            new(0, 0), new(1, 0), [SKColors.Black, SKColors.Black.WithAlpha(96), SKColors.Transparent], [0, .45f, 1], SKShaderTileMode.Clamp),
    };

    public static bool AreSeen(Padding hidden) =>
        hidden.Left > LeastHidden || hidden.Top > LeastHidden || hidden.Right > LeastHidden || hidden.Bottom > LeastHidden;

    public void Draw(SKCanvas canvas, SKRect box, Padding hidden, float length)
    {
        FadeSide(hidden.Left, new(box.Left, box.Top), 0, box.Height);
        FadeSide(hidden.Top, new(box.Right, box.Top), 90, box.Width);
        FadeSide(hidden.Right, new(box.Right, box.Bottom), 180, box.Height);
        FadeSide(hidden.Bottom, new(box.Left, box.Bottom), 270, box.Width);

        void FadeSide(float beyond, SKPoint corner, float degrees, float width)
        {
            if (beyond <= LeastHidden) return;
            const float margin = 200; // glows extend beyond the box
            _paint.Color = SKColors.Black.WithAlpha((byte)(255 * MathF.Min(1, beyond / length)));
            canvas.Save();
            canvas.Translate(corner.X, corner.Y);
            canvas.RotateDegrees(degrees);
            canvas.Scale(length, 1);
            canvas.DrawRect(0, -margin, 1, width + 2 * margin, _paint);
            canvas.Restore();
        }
    }
}
