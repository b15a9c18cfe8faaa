using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The tyres' heat, the seconds left, and a word at each quarter that is reached.</summary>
public sealed class HudBurnoutView : UiComponent
{
    private IHudBurnout _model = null!;
    private int _nextMilestone;
    private int _shownBonus = -1;

    [Authored] public required RoundButton Heat { get; set; }
    [Authored] public required Label Countdown { get; set; }
    [Authored] public required FlashText GripMessage { get; set; }

    /// <summary>Per cent between two milestones.</summary>
    [Authored] public int ShowGripBonusSegment { get; set; } = 25;

    /// <summary>The tyres' heat in whole per cent.</summary>
    public int GripBonus => (int)MathF.Round(_model.NormalizedTiresTemperature * 100);

    public void Init(IHudModels hud)
    {
        _model = hud.Burnout;
        _nextMilestone = ShowGripBonusSegment;
        _model.OnBurnoutFinished += OnFinished;
    }

    public void Repaint()
    {
        Heat.IsShown = _model.IsActive;
        Countdown.Object.SetActive(_model.IsActive);
        if (!_model.IsActive) return;

        Heat.Color = _model.IsBurnoutZone ? Style.Go : Style.Wait;
        Heat.Gauge = _model.NormalizedTiresTemperature;
        Countdown.SetNumber(_model.Countdown);
        if (_shownBonus != GripBonus) Heat.Text = $"{_shownBonus = GripBonus}%";
        if (GripMessage.IsShown || GripBonus < _nextMilestone) return;
        GripMessage.Show(Locales.Localize("lbl_grip_bonus", _nextMilestone), Style.Go);
        _nextMilestone += ShowGripBonusSegment;
    }

    private void OnFinished(float gripBonus) => GripMessage.Hide();

    protected override void OnDestroy()
    {
        if (_model != null) _model.OnBurnoutFinished -= OnFinished;
    }
}
