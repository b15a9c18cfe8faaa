using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Night behind words over the strip, where bright skies and neon boards pass. It has no edge that one would see.</summary>
public sealed class SoftGround : Graphic
{
    // Beyond the words, in sizes of their type. Large ones need no more: over the start's count stand its lamps.
    private const float Reach = 1.9f, Farthest = 114;

    private static readonly SKShader Pool = SKShader.CreateRadialGradient(
        SKPoint.Empty, 1, [.. new[] { .66f, .52f, .17f, 0 }.Select(static strength => Style.Night.ToSkia(strength))], [0, .4f, .72f, 1], SKShaderTileMode.Clamp);

    /// <summary>Below a text that stands in the middle of a box.</summary>
    public static void Draw(Painter painter, TextBlock text, SKRect box)
    {
        var (size, reach) = (text.Style.Size, MathF.Min(Reach * text.Style.Size, Farthest));
        var (width, height) = (MathF.Min(text.PreferredWidth, box.Width) / 2 + reach, .5f * size + .8f * reach);
        Fill(painter, new SKRect(box.MidX - width, box.MidY - height, box.MidX + width, box.MidY + height));
    }

    protected override void Draw(Painter painter, SKRect box) => Fill(painter, box);

    /// <summary>Round ends, and between them the same from top to bottom.</summary>
    private static void Fill(Painter painter, SKRect box)
    {
        var end = MathF.Min(box.Width, box.Height) / 2;
        float left = painter.Snap(box.Left + end), right = painter.Snap(box.Right - end);
        painter.Shade(Pool, new(-1, -1, 0, 1), box with { Right = left });
        painter.Shade(Pool, new(-.001f, -1, .001f, 1), box with { Left = left, Right = right });
        painter.Shade(Pool, new(0, -1, 1, 1), box with { Left = right });
    }
}
