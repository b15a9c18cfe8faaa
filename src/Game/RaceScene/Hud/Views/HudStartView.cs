using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A button that starts the car by hand, for races that do not start it themselves.</summary>
public sealed class HudStartView : UiComponent, IHudInstrument
{
    private IHudStart? _model;

    [Authored] public required RoundButton StartButton { get; set; }
    [Authored] public required PointerTrigger StartTrigger { get; set; }

    public void Init(IHudModels hud)
    {
        _model = hud.Start;
        StartTrigger.Add(PointerKind.Down, _model.OnStartButton);
    }

    public void Repaint() => StartButton.IsShown = _model!.IsActive;

    protected override void OnDestroy()
    {
        if (_model != null) StartTrigger.Remove(PointerKind.Down, _model.OnStartButton);
    }
}
