using QVX.Race;
using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Says what the race is waiting for: it begins with the first touch of the throttle. Then what the throttle is for, until
/// the needle has been in the green for a moment.
/// </summary>
public sealed class DriverHint : Graphic
{
    private const float FadeSeconds = .25f, LearntSeconds = .4f;

    private readonly TextBlock _text = new() { Style = Style.MediumAction };
    private IHudAccelerator? _throttle;
    private IHudGear? _gear;
    private bool _hasBegun, _saysRevs;
    private float _opacity = 1, _inGreen;

    public void Init(IHudModels hud) => (_throttle, _gear) = (hud.Accelerator, hud.Gear);

    protected override void OnWake() => _text.Text = Locales.Localize("lbl_hint_throttle");

    protected override void Update()
    {
        if (_throttle is null) return;
        _hasBegun |= _throttle.Value > 0;
        if (_saysRevs && _gear!.Grade == Grade.PERFECT) _inGreen += GameTime.Delta;
        var isNeeded = !_hasBegun || _saysRevs && _throttle.IsActive && _inGreen < LearntSeconds;
        _opacity = Maths.MoveTowards(_opacity, isNeeded ? 1 : 0, GameTime.UnscaledDelta / FadeSeconds);
        if (_saysRevs || isNeeded || _opacity > 0) return;
        _saysRevs = true;
        _text.Text = Locales.Localize("lbl_hint_revs");
    }

    protected override void Draw(Painter painter, SKRect box)
    {
        painter.Opacity *= _opacity;
        if (painter.Opacity > 0) painter.Text(_text, box, Style.Text, Align.Center, new Shadow(Style.Night.WithAlpha(.8f), 16));
    }

    protected override void OnDestroyed()
    {
        _text.Dispose();
        base.OnDestroyed();
    }
}
