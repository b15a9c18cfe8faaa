using System.Numerics;
using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>One of the large round buttons beside the dial. It fades in and out, and is hidden at first.</summary>
public sealed class RoundButton : Control, IHasText
{
    private const float FadeSeconds = .25f, Radius = 88;

    private static readonly TextStyle MainText = new(36, 900, 75, .01f, Capitals: true), GaugeText = new(24, 800, 75, .03f, Capitals: true), NumberText = new(84, 850, 75);

    private readonly TextBlock _caption = new() { HasMarkup = false };
    private readonly Halo _shade = new(Style.Ink.WithAlpha(.85f), Radius, Radius + 4);
    private readonly Halo _glow = new(Style.Go.WithAlpha(.5f), Radius - 4, Radius + 48);
    private double _fadeStartedAt = double.NegativeInfinity;

    public RoundButton() => CatchesPointer = false;

    /// <summary>Main buttons, such as shift and throttle, are lime while they can be pressed. The others are gauges in a colour of their own.</summary>
    [Authored] public bool IsMain { get; set => SetPaint(ref field, value); } = true;

    /// <summary>Without an icon, the text is large and in the middle.</summary>
    [Authored(Optional = true)] public Sprite? Icon { get; set => SetPaint(ref field, value); }
    [Authored] public string Text { get => _caption.Text; set { _caption.Text = value; MarkPaint(); } }

    /// <summary>Whether it glows, as the shift button does while a shift would be perfect.</summary>
    public bool Glows { get; set => SetPaint(ref field, value); }

    /// <summary>The ring of a gauge, 0 to 1.</summary>
    public float Gauge { get; set => SetPaint(ref field, value); } = 1;

    /// <summary>Fades the button in or out within a quarter of a second. It cannot be pressed while it fades out.</summary>
    public bool IsShown
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            CatchesPointer = value;
            _fadeStartedAt = GameTime.UnscaledNow - FadeSeconds * (1 - Math.Clamp(FadeProgress, 0, 1));
            MarkPaint();
        }
    }

    /// <summary>Raised when the press begins, not when the finger lifts: a tenth of a second decides races.</summary>
    public event Action? Pressed;

    /// <summary>Opacity while it fades in or out, 0 to 1.</summary>
    internal float FadeOpacity => IsShown ? Ease.Out.At(FadeProgress) : 1 - Ease.Out.At(FadeProgress);

    private float FadeProgress => (float)(GameTime.UnscaledNow - _fadeStartedAt) / FadeSeconds;

    protected override void OnPress(PointerEvent e)
    {
        if (IsShown) Pressed?.Invoke();
    }

    protected override float PressedScale => .94f;

    protected override bool Contains(Vector2 point, SKRect box) =>
        Vector2.Distance(point, new(box.MidX, box.MidY)) <= Radius;

    protected override void Draw(Painter painter, SKRect box)
    {
        painter.Opacity *= FadeOpacity;
        if (FadeProgress < 1) MarkPaint();
        if (painter.Opacity <= 0) return;

        var center = new Vector2(box.MidX, box.MidY);
        if (!IsInteractable) DrawOff(painter, center);
        else if (IsMain) DrawMain(painter, center);
        else DrawGauge(painter, center);
    }

    private void DrawMain(Painter painter, Vector2 center)
    {
        if (Glows) _glow.Draw(painter, center);
        painter.Disc(center, Radius, IsPressed ? Style.GoPressed : Style.Go);
        painter.Arc(center, Radius - 6.5f, 3, 0, 360, Style.Ink.WithAlpha(.3f));
        DrawContent(painter, center, Style.Ink, Style.Ink);
    }

    private void DrawGauge(Painter painter, Vector2 center)
    {
        _shade.Draw(painter, center);
        var color = OwnColor ?? Style.Nitro;
        painter.Disc(center, 66, Color.Lerp(Style.Ink, color, IsHovered ? .22f : .15f));
        painter.Arc(center, 78, 10, 0, 360, Style.Track);
        painter.Arc(center, 78, 10, 0, 360 * Math.Clamp(Gauge, 0, 1), color);
        DrawContent(painter, center, Style.Text, color);
    }

    private void DrawOff(Painter painter, Vector2 center)
    {
        _shade.Draw(painter, center);
        painter.Arc(center, 78, 10, 0, 360, Color.White.WithAlpha(.16f));
        DrawContent(painter, center, Style.QuietText, Style.QuietText);
    }

    private void DrawContent(Painter painter, Vector2 center, Color icon, Color text)
    {
        if (Icon is null)
        {
            _caption.Style = NumberText;
            painter.Text(_caption, new SKRect(center.X - 60, center.Y - 50, center.X + 60, center.Y + 50), icon, Align.Center);
            return;
        }
        var size = IsMain ? 96 : 72;
        var middle = center.Y + (IsMain ? -26 : -12);
        Icon.Draw(painter, new SKRect(center.X - size / 2f, middle - size / 2f, center.X + size / 2f, middle + size / 2f), icon);
        _caption.Style = IsMain ? MainText : GaugeText;
        var (line, room) = IsMain ? (center.Y + 35, 64) : (center.Y + 43, 58);
        painter.Text(_caption, new SKRect(center.X - room, line - 20, center.X + room, line + 20), text, Align.Center);
    }

    protected override void OnDestroyed()
    {
        _caption.Dispose();
        _shade.Dispose();
        _glow.Dispose();
        base.OnDestroyed();
    }
}
