using System.Globalization;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Brings the dial in when it is first needed. At the finish the time takes its place.</summary>
public sealed class HudAnimationView : UiComponent
{
    private IHudAnimation _model = null!;
    private IHudRaceInfo _race = null!;

    [Authored] public required SlideFade Tachometer { get; set; }
    [Authored] public required FlashText FinishTime { get; set; }

    public void Init(IHudModels hud)
    {
        (_model, _race) = (hud.Animation, hud.RaceInfo);
        Repaint();
    }

    public void Repaint()
    {
        if (_model.Activate(HudMoment.Burnout) || _model.Activate(HudMoment.RpmAfterBurnout) ||
            _model.Activate(HudMoment.RpmWithoutBurnout))
            Tachometer.Show();
        else if (_model.Activate(HudMoment.Finish)) Finish();
    }

    private void Finish()
    {
        Tachometer.Hide();
        var isAhead = _race.NormalizedPlayerPosition > (_race.NormalizedOpponentPosition ?? 0);
        FinishTime.Show(_race.FinishTime.ToString("00.000", CultureInfo.InvariantCulture), isAhead ? Style.Go : Style.Text);
    }
}
