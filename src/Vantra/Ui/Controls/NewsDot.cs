using SkiaSharp;

namespace Vantra.Ui;

/// <summary>Something new waits here. 20 across, with a rim that parts it from what lies below.</summary>
public sealed class NewsDot : Graphic, IHasContentSize
{
    private const float Radius = 10, Rim = 4;

    private static readonly BoxStyle Halo = new()
    {
        Fill = Style.Ink, Radius = Radius + Rim, Glow = Style.News.WithAlpha(.4f), GlowSize = 18,
    };

    public float ContentWidth => 2 * Radius;
    public float ContentHeight(float width) => 2 * Radius;

    protected internal override void Draw(Painter painter, SKRect box)
    {
        const float outer = Radius + Rim;
        painter.Box(Halo, new SKRect(box.MidX - outer, box.MidY - outer, box.MidX + outer, box.MidY + outer));
        painter.Disc(new(box.MidX, box.MidY), Radius, OwnColor ?? Style.News);
    }
}
