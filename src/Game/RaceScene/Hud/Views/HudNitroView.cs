using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The nitro button and what is left in the bottle.</summary>
public sealed class HudNitroView : UiComponent, IHudInstrument
{
    private IHudNitro _model = null!;

    [Authored] public required RoundButton NitroButton { get; set; }

    /// <summary>Time in which the gauge follows the value.</summary>
    [Authored] public float TimeToValue { get; set; } = 1;

    public void Init(IHudModels hud)
    {
        _model = hud.Nitro;
        NitroButton.Gauge = 0;
        NitroButton.Pressed += OnNitroButton;
    }

    public void Repaint()
    {
        NitroButton.IsShown = _model.IsActive;
        if (!_model.IsActive) return;
        // While the nitro burns, the gauge keeps its colour, although the button cannot be pressed.
        NitroButton.IsInteractable = _model.IsEnabled || _model.IsBurning;
        NitroButton.Gauge = Maths.Lerp(NitroButton.Gauge, _model.Progress, GameTime.Delta / TimeToValue);
    }

    public void OnNitroButton()
    {
        if (_model.IsEnabled) _model.OnNitroButton();
    }

    protected override void OnDestroy() => NitroButton.Pressed -= OnNitroButton;
}
