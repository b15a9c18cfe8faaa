using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The last, the present and the next gear; the top gear is underlined.</summary>
public sealed class HudGearPanelView : UiComponent, IHudInstrument
{
    private IHudGear _model = null!;
    private int _gear = -1;

    [Authored] public required Label GearLastText { get; set; }
    [Authored] public required Label GearCurrentText { get; set; }
    [Authored] public required Label GearNextText { get; set; }

    public void Init(IHudModels hud)
    {
        _model = hud.Gear;
        _gear = -1;
    }

    public void Repaint()
    {
        if (_gear == _model.Value) return;
        _gear = _model.Value;
        var top = _model.MaxValue;
        GearLastText.Text = _gear < 2 ? "" : $"{_gear - 1}";
        GearCurrentText.Text = _gear == 0 ? "N" : $"{_gear}";
        GearCurrentText.IsUnderlined = _gear == top;
        GearNextText.Text = _gear < top ? $"{_gear + 1}" : "";
        GearNextText.IsUnderlined = _gear + 1 == top;
    }
}
