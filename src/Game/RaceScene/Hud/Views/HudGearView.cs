using QVX.Race;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The shift button: lime while it can be pressed, shining while a shift would be perfect.</summary>
public sealed class HudGearView : UiComponent, IHudInstrument
{
    private IHudGear _model = null!;

    [Authored] public required RoundButton GearButton { get; set; }

    public void Init(IHudModels hud)
    {
        _model = hud.Gear;
        GearButton.Pressed += OnGearUpButton;
    }

    public void Repaint()
    {
        GearButton.IsShown = _model.IsActive;
        if (!_model.IsActive) return; // it keeps its colour while it fades out
        GearButton.IsInteractable = _model.IsEnabled;
        GearButton.Glows = _model.Grade == Grade.PERFECT;
    }

    public void OnGearUpButton() => _model.GearUp();

    protected override void OnDestroy() => GearButton.Pressed -= OnGearUpButton;
}
