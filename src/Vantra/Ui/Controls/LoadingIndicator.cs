using SkiaSharp;

namespace Vantra.Ui;

/// <summary>A loading indicator: three slanted bars that light up in turn, every 0.9 s.</summary>
public sealed class LoadingIndicator : Graphic
{
    private const float Width = 16, Height = 48, Gap = 8, CycleSeconds = .9f, FadeInSeconds = .2f;

    private double _since;

    /// <summary>Seconds before it appears. Most waits are shorter, and it would only flash.</summary>
    [Authored] public float Delay { get; init; }

    protected internal override void OnEnable()
    {
        base.OnEnable();
        _since = GameTime.UnscaledNow;
    }

    protected internal override void Draw(Painter painter, SKRect box)
    {
        var turn = (float)(GameTime.UnscaledNow / CycleSeconds % 1) * 3;
        var shown = Delay > 0 ? Maths.SmoothStep(0, 1, (float)(GameTime.UnscaledNow - _since - Delay) / FadeInSeconds) : 1;
        var left = box.MidX - (3 * Width + 2 * Gap) / 2;
        for (var i = 0; i < 3; i++)
        {
            var age = Maths.Repeat(turn - i, 3); // since it was lit
            var bar = new SKRect(left, box.MidY - Height / 2, left + Width, box.MidY + Height / 2);
            painter.Fill(bar, Style.Go.WithAlpha(shown * (1 - .75f * MathF.Min(age / 2, 1))), 3, isSlanted: true);
            left += Width + Gap;
        }
        MarkPaint();
    }
}
