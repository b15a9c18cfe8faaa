using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Revs, speed and traction control.</summary>
public sealed class HudTachometerView : UiComponent, IHudInstrument
{
    /// <summary>How long the lamp stays on at least. Traction control often acts for a single tick, and the lamp would flicker.</summary>
    private const float LampSeconds = .3f;

    private IHudTachometer _model = null!;
    private double _lampUntil;

    [Authored] public required SceneObject Root { get; set; }
    [Authored] public required RpmDial Dial { get; set; }
    [Authored] public required Label SpeedText { get; set; }
    [Authored] public required Localized SpeedUnitsText { get; set; }
    [Authored] public required SceneObject TractionControl { get; set; }

    /// <summary>The dial stays while the cars roll to the line.</summary>
    [Authored] public bool DontHideTachometer { get; set; }

    public void Init(IHudModels hud)
    {
        _model = hud.Tachometer;
        Dial.Thousands = _model.MaxRpm;
        SpeedUnitsText.Set(_model.IsMetric ? "lbl_racescr_kmh" : "lbl_units_mph");
    }

    public void Repaint()
    {
        var isShown = _model.IsActive || DontHideTachometer;
        Root.SetActive(isShown);
        if (!isShown) return;

        Dial.Value = _model.NormalizedRpm;
        Dial.Limiter = _model.NormalizedRevLimiter;
        Dial.WarningThreshold = _model.MaxRevLimiterIndication / (1000f * Math.Max(1, _model.MaxRpm));
        Dial.ShowsWindow = _model.ShowGrade;
        Dial.WindowFrom = _model.NormalizedMinOptimalRpm;
        Dial.WindowTo = _model.NormalizedMaxOptimalRpm;
        SpeedText.SetNumber(_model.Speed);
        if (_model.UseTc) _lampUntil = GameTime.Now + LampSeconds;
        TractionControl.SetActive(GameTime.Now < _lampUntil);
    }
}
