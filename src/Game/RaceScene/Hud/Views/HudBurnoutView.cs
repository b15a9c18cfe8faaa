using QVX.Race;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows the tyres' heat and the seconds left, with a message at each quarter of the heat, and one when the revs do not heat the tyres.</summary>
public sealed class HudBurnoutView : UiComponent, IHudInstrument
{
    /// <summary>How long the revs may miss the zone before a message says so.</summary>
    private const float WastedSeconds = 1.2f;

    private IHudBurnout _model = null!;
    private int _nextMilestone;
    private int _shownBonus = -1, _shownSeconds = -1, _allSeconds = 1;
    private float _wasted;

    [Authored] public required RoundButton Heat { get; set; }
    [Authored] public required RoundButton Countdown { get; set; }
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
        Countdown.IsShown = _model is { IsActive: true, RevsGrade: not null }; // hidden until it counts down
        if (!_model.IsActive) return;

        Heat.Color = _model.IsBurnoutZone ? Style.Go : Style.Wait;
        Heat.Gauge = _model.NormalizedTiresTemperature;
        ShowSeconds(_model.Countdown);
        if (_shownBonus != GripBonus) Heat.Text = Amounts.FormatPercent(_shownBonus = GripBonus);
        WarnAboutRevs();
        if (GripMessage.IsShown || GripBonus < _nextMilestone) return;
        GripMessage.Show(Locales.Localize("lbl_grip_bonus", _nextMilestone), Style.Go);
        _nextMilestone += ShowGripBonusSegment;
    }

    private void ShowSeconds(int seconds)
    {
        if (_shownSeconds == seconds) return;
        (_shownSeconds, _allSeconds) = (seconds, Math.Max(_allSeconds, seconds));
        (Countdown.Text, Countdown.Gauge) = (Amounts.Format(seconds), (float)seconds / _allSeconds);
    }

    private void WarnAboutRevs()
    {
        _wasted = _model.RevsGrade is Grade.OVERREV or Grade.EARLY ? _wasted + GameTime.Delta : 0;
        if (_wasted < WastedSeconds) return;
        _wasted = 0;
        if (_model.RevsGrade == Grade.OVERREV) GripMessage.Show(Locales.Localize("lbl_launch_overrev"), Style.Bad);
        else GripMessage.Show(Locales.Localize("lbl_launch_early"), Style.Wait);
    }

    private void OnFinished(float gripBonus) => GripMessage.Hide();

    protected override void OnDestroy()
    {
        if (_model != null) _model.OnBurnoutFinished -= OnFinished;
    }
}
