using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// A short word over the road: a shift's grade, the start's count. It lands a little larger, stays, and fades. A new
/// one that comes while another stands takes its place without landing again.
/// </summary>
public sealed class FlashText : Graphic
{
    private const float LandSeconds = .12f, FadeSeconds = .16f, LandScale = 1.25f;

    private readonly TextBlock _text = new() { Fit = TextFit.Shrink };
    private double _landed = double.NegativeInfinity, _ends = double.NegativeInfinity;
    private Color _color;

    [Authored] public TextStyle Role { get => _text.Style; set { _text.Style = value; MarkPaint(); } }

    /// <summary>How long a text stays.</summary>
    [Authored] public float Seconds { get; set; } = 1;

    /// <summary>Every text lands, also one that replaces another: a count.</summary>
    [Authored] public bool AlwaysLands { get; set; }

    public bool IsShown => GameTime.UnscaledNow < _ends;
    public string Text => IsShown ? _text.Text : "";

    public void Show(string text, Color color)
    {
        if (!IsShown || AlwaysLands) _landed = GameTime.UnscaledNow;
        (_text.Text, _color, _ends) = (text, color, GameTime.UnscaledNow + Seconds);
        MarkPaint();
    }

    /// <summary>Fades now.</summary>
    public void Hide() => _ends = Math.Min(_ends, GameTime.UnscaledNow);

    protected override void Draw(Painter painter, SKRect box)
    {
        var now = GameTime.UnscaledNow;
        var fading = (float)(now - _ends) / FadeSeconds;
        if (fading >= 1) return;
        MarkPaint();
        var landing = (float)(now - _landed) / LandSeconds;
        var scale = Maths.Lerp(LandScale, 1, Ease.Out.At(landing));
        painter.Opacity *= MathF.Min(Ease.Out.At(landing * 2), 1 - Math.Clamp(fading, 0, 1));
        painter.Canvas.Save();
        if (landing < 1) painter.Canvas.Scale(scale, scale, box.MidX, box.MidY);
        SoftGround.Draw(painter, _text, box);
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
