using QVX.Race;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Tells how good a shift was: a word over the road and a flash round the dial.</summary>
public sealed class HudShiftingFeedbackView : UiComponent
{
    private IHudGear? _model;

    [Authored] public required FlashText Message { get; set; }
    [Authored] public required RpmDial Dial { get; set; }

    public void Init(IHudModels hud)
    {
        _model = hud.Gear;
        _model.OnGearUp += PlayMessage;
    }

    public void PlayMessage(Grade grade)
    {
        var (key, color) = grade switch
        {
            Grade.PERFECT => ("lbl_shift_perfect", Style.Go),
            Grade.GOOD => ("lbl_shift_good", Style.Text),
            Grade.OVERREV => ("lbl_shift_overrev", Style.Bad),
            _ => ("lbl_shift_early", Style.Wait),
        };
        Dial.Flash(color);
        Message.Show(Locales.Localize(key), color);
    }

    protected override void OnDestroy()
    {
        if (_model != null) _model.OnGearUp -= PlayMessage;
    }
}
