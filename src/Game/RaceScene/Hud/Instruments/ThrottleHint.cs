using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Says what the race is waiting for: it begins with the first touch of the throttle.</summary>
public sealed class ThrottleHint : Graphic
{
    private const float FadeSeconds = .25f, PulseSeconds = 1.6f;

    private readonly TextBlock _text = new() { Style = Style.MediumAction };
    private IHudAccelerator? _throttle;
    private double? _touched;

    public void Init(IHudModels hud) => _throttle = hud.Accelerator;

    protected override void OnWake() => _text.Text = Locales.Localize("lbl_hint_throttle");

    protected override void Update()
    {
        if (_throttle is { Value: > 0 }) _touched ??= GameTime.UnscaledNow;
    }

    protected override void Draw(Painter painter, SKRect box)
    {
        var now = GameTime.UnscaledNow;
        var left = _touched is { } since ? 1 - (float)(now - since) / FadeSeconds : 1;
        if (left <= 0) return;
        painter.Opacity *= left * (.75f + .25f * MathF.Cos((float)(now * Math.Tau / PulseSeconds)));
        painter.Text(_text, box, Style.Text, Align.Center, new Shadow(Style.Night.WithAlpha(.8f), 16));
    }

    protected override void OnDestroyed()
    {
        _text.Dispose();
        base.OnDestroyed();
    }
}
