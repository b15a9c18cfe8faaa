using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Lets the points run from level to level, one step after the other.</summary>
public sealed class DivisionsUpdateLevelPopupView : ScreenView<DivisionsUpdateLevelPopupModel>
{
    private const string Promotion = "Promotion";

    private IReadOnlyList<DivisionsUpdateLevelStepModel> _steps = [];
    private int _step;
    private float _time;
    private bool _isRunning;

    /// <summary>Points a second.</summary>
    [Authored] public float ScoreChangeSpeed { get; set; } = 8;

    /// <summary>Seconds before each level.</summary>
    [Authored] public float ScoreChangeStepDelay { get; set; } = .25f;
    [Authored] public required Label Title { get; init; }
    [Authored] public required SceneObject Promoted { get; init; }
    [Authored] public required SubdivisionIconView PrevIcon { get; init; }
    [Authored] public required SubdivisionIconView Icon { get; init; }
    [Authored] public required SceneObject Stayed { get; init; }
    [Authored] public required SubdivisionIconView SameIcon { get; init; }
    [Authored] public required SubdivisionNameView Rank { get; init; }
    [Authored] public required SubdivisionScoreView Score { get; init; }
    [Authored] public required Label Change { get; init; }
    [Authored] public required SubdivisionProgressView Progress { get; init; }
    [Authored] public required Button Continue { get; init; }
    [Authored] public required Planimator Planimator { get; init; }

    public bool IsAtRest => !_isRunning;

    public override void Repaint(DivisionsUpdateLevelPopupModel model)
    {
        if (model.Steps != _steps)
        {
            _steps = model.Steps;
            Title.Localize(model.Change < 0 ? "lbl_divisions_points_lost" : "lbl_divisions_points_won");
            if (_steps is not []) Show(0);
        }
        _isRunning = model.DoAnimate && _steps is not [] && (_isRunning || _step == 0 && _time == 0);
    }

    protected override void Update()
    {
        if (!_isRunning) return;
        _time += MathF.Min(GameTime.UnscaledDelta, .1f);
        var step = _steps[_step];
        var seconds = step.ValueDistance / ScoreChangeSpeed;
        var share = seconds > 0 ? Math.Clamp((_time - ScoreChangeStepDelay) / seconds, 0, 1) : _time >= ScoreChangeStepDelay ? 1 : 0;
        ShowPoints(step, (int)((step.ToValue - step.FromValue) * share));
        if (_time < ScoreChangeStepDelay + seconds) return;
        if (_step + 1 < _steps.Count) Show(_step + 1);
        else _isRunning = false;
    }

    private void Show(int index)
    {
        (_step, _time) = (index, 0);
        var step = _steps[index];
        Rank.Repaint(new SubdivisionNameModel().Set(step.Subdivision));
        Promoted.SetActive(step.IsPromotion);
        Stayed.SetActive(!step.IsPromotion);
        SameIcon.Repaint(new SubdivisionIconModel().Set(step.Subdivision));
        if (index > 0) Title.Localize(step.IsPromotion ? "lbl_divisions_up" : "lbl_divisions_down");
        if (step.IsPromotion)
        {
            PrevIcon.Repaint(new SubdivisionIconModel().Set(step.Before));
            Icon.Repaint(new SubdivisionIconModel().Set(step.Subdivision));
            Planimator.Play(Promotion);
        }
        ShowPoints(step, 0);
    }

    private void ShowPoints(DivisionsUpdateLevelStepModel step, int moved)
    {
        var (score, left) = (step.FromValue + moved, step.FromValueChange - moved);
        Score.Repaint(new SubdivisionScoreModel().Set(score, step.Subdivision));
        Progress.Repaint(new SubdivisionProgressModel().Set(score, step.Subdivision));
        Change.Object.SetActive(left != 0);
        (Change.Text, Change.OwnColor) = (left > 0 ? $"+{left}" : $"{left}", left > 0 ? Style.Go : Style.BadText);
    }
}
