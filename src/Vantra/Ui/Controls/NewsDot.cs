using SkiaSharp;

namespace Vantra.Ui;

/// <summary>
/// Marks something new with a dot, 20 across, and a rim that separates it from what lies below. Together with a
/// <see cref="Label"/> on the same object, it stands after the end of the text.
/// </summary>
public sealed class NewsDot : Graphic, IHasContentSize
{
    private const float Radius = 10, Rim = 4, Gap = 14;

    private static readonly BoxStyle Halo = new()
    {
        Fill = Style.Ink, Radius = Radius + Rim, Glow = Style.News.WithAlpha(.4f), GlowSize = 18,
    };

    public float ContentWidth => 2 * Radius;
    public float ContentHeight(float width) => 2 * Radius;

    protected internal override void Draw(Painter painter, SKRect box) =>
        Draw(painter, Get<Label>() is { } label ? MiddleBehind(label.EndIn(box)) : box.MidX, box.MidY, OwnColor);

    /// <summary>Returns the position of its middle after a text that ends there.</summary>
    internal static float MiddleBehind(float textEnd) => textEnd + Gap + Radius;

    internal static void Draw(Painter painter, float x, float y, Color? color = null)
    {
        const float outer = Radius + Rim;
        painter.Box(Halo, new SKRect(x - outer, y - outer, x + outer, y + outer));
        painter.Disc(new(x, y), Radius, color ?? Style.News);
    }
}
