using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Brings the dial in when it is first needed, lights it at the start and takes it away at the finish.</summary>
public sealed class HudAnimationView : UiComponent
{
    private IHudAnimation _model = null!;

    [Authored] public required SlideFade Tachometer { get; set; }
    [Authored] public required RpmDial Dial { get; set; }

    public void Init(IHudModels hud)
    {
        _model = hud.Animation;
        Repaint();
    }

    public void Repaint()
    {
        if (_model.Activate(HudMoment.Burnout) || _model.Activate(HudMoment.RpmAfterBurnout) ||
            _model.Activate(HudMoment.RpmWithoutBurnout))
            Tachometer.Show();
        else if (_model.Activate(HudMoment.Race)) Dial.Flash(Style.Go);
        else if (_model.Activate(HudMoment.Finish)) Tachometer.Hide();
    }
}
