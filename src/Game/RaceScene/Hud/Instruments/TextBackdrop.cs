using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A soft dark background that keeps text readable over the strip, where bright skies and neon boards pass. It has no visible edge.</summary>
public sealed class TextBackdrop : Graphic
{
    // How far it extends beyond the text, in sizes of its type. The limit is for large texts: above the countdown are the start lamps.
    private const float Reach = 1.9f, MaxReach = 114;

    private static readonly SKShader Shade = SKShader.CreateRadialGradient(
        SKPoint.Empty, 1, [.. new[] { .66f, .52f, .17f, 0 }.Select(static strength => Style.Night.ToSkia(strength))], [0, .4f, .72f, 1], SKShaderTileMode.Clamp);

    /// <summary>Draws the background of a text that is centred in a box.</summary>
    public static void Draw(Painter painter, TextBlock text, SKRect box)
    {
        var (size, reach) = (text.Style.Size, MathF.Min(Reach * text.Style.Size, MaxReach));
        var (width, height) = (MathF.Min(text.PreferredWidth, box.Width) / 2 + reach, .5f * size + .8f * reach);
        Fill(painter, new SKRect(box.MidX - width, box.MidY - height, box.MidX + width, box.MidY + height));
    }

    protected override void Draw(Painter painter, SKRect box) => Fill(painter, box);

    /// <summary>Draws two round ends, and between them the same gradient from top to bottom.</summary>
    private static void Fill(Painter painter, SKRect box)
    {
        var end = MathF.Min(box.Width, box.Height) / 2;
        float left = painter.Snap(box.Left + end), right = painter.Snap(box.Right - end);
        painter.Shade(Shade, new(-1, -1, 0, 1), box with { Right = left });
        painter.Shade(Shade, new(-.001f, -1, .001f, 1), box with { Left = left, Right = right });
        painter.Shade(Shade, new(0, -1, 1, 1), box with { Left = right });
    }
}
