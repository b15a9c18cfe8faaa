using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The throttle until the start: a button, or a slider that shows how far the finger has pulled. Keys press either.
/// </summary>
public sealed class HudAcceleratorView : UiComponent, IHudInstrument
{
    private IHudAccelerator? _model;

    [Authored] public required RoundButton AccelButton { get; set; }
    [Authored] public required PointerTrigger AccelTrigger { get; set; }
    [Authored] public required ThrottleSlider Slider { get; set; }
    [Authored] public required PointerTrigger SliderKeys { get; set; }

    private PointerTrigger Trigger => _model!.IsSlider ? SliderKeys : AccelTrigger;

    public void Init(IHudModels hud)
    {
        _model = hud.Accelerator;
        Slider.Object.SetActive(_model.IsSlider);
        Trigger.Add(PointerKind.Down, _model.OnAccelPress);
        Trigger.Add(PointerKind.Up, _model.OnAccelRelease);
    }

    public void Repaint()
    {
        if (_model!.IsSlider)
        {
            Slider.Object.SetActive(_model.IsActive);
            Slider.Value = _model.Value;
            return;
        }
        AccelButton.IsShown = _model.IsActive;
        AccelButton.Glows = _model.Value > 0;
    }

    protected override void OnDestroy()
    {
        if (_model is null) return;
        Trigger.Remove(PointerKind.Down, _model.OnAccelPress);
        Trigger.Remove(PointerKind.Up, _model.OnAccelRelease);
    }
}
