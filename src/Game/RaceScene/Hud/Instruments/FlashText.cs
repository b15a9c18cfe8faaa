using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Shows a short text over the road, such as a shift's grade or the countdown. It appears a little larger, stays, and fades. A text that
/// replaces a visible one appears without that animation.
/// </summary>
public sealed class FlashText : Graphic
{
    private const float LandSeconds = .12f, FadeSeconds = .16f, LandScale = 1.25f;

    private readonly TextBlock _text = new() { Fit = TextFit.Shrink };
    private double _shownAt = double.NegativeInfinity, _hiddenAt = double.NegativeInfinity;
    private Color _color;

    [Authored] public TextStyle Role { get => _text.Style; set { _text.Style = value; MarkPaint(); } }

    /// <summary>How long a text stays.</summary>
    [Authored] public float Seconds { get; set; } = 1;

    /// <summary>Whether a text that replaces another one is animated as well, as in a countdown.</summary>
    [Authored] public bool AnimatesReplacements { get; set; }

    public bool IsShown => GameTime.UnscaledNow < _hiddenAt;
    public string Text => IsShown ? _text.Text : "";

    public void Show(string text, Color color)
    {
        if (!IsShown || AnimatesReplacements) _shownAt = GameTime.UnscaledNow;
        (_text.Text, _color, _hiddenAt) = (text, color, GameTime.UnscaledNow + Seconds);
        MarkPaint();
    }

    /// <summary>Fades now.</summary>
    public void Hide() => _hiddenAt = Math.Min(_hiddenAt, GameTime.UnscaledNow);

    protected override void Draw(Painter painter, SKRect box)
    {
        var now = GameTime.UnscaledNow;
        var fading = (float)(now - _hiddenAt) / FadeSeconds;
        if (fading >= 1) return;
        MarkPaint();
        var landing = (float)(now - _shownAt) / LandSeconds;
        var scale = Maths.Lerp(LandScale, 1, Ease.Out.At(landing));
        painter.Opacity *= MathF.Min(Ease.Out.At(landing * 2), 1 - Math.Clamp(fading, 0, 1));
        painter.Canvas.Save();
        if (landing < 1) painter.Canvas.Scale(scale, scale, box.MidX, box.MidY);
        TextBackdrop.Draw(painter, _text, box);
        painter.Text(_text, box, _color, Align.Center, new Shadow(_color.WithAlpha(.5f), Role.Size * .5f));
        painter.Text(_text, box, _color, Align.Center);
        painter.Canvas.Restore();
    }

    protected override void OnDestroyed()
    {
        _text.Dispose();
        base.OnDestroyed();
    }
}
