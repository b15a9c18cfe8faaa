using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Counts the points up or down, and beside them what remains of the change.</summary>
public sealed class SubdivisionUpdateScoreView : ScreenView<DivisionsUpdateLevelPopupModel>
{
    private AutoCount _valueAutoCount = null!;
    private AutoCount _valueChangeAutoCount = null!;

    public SubdivisionScoreView ScoreView { get; } = new();
    public Label ValueChangeLabel { get; } = new() { Role = Style.Figure, Align = Align.MiddleRight };

    /// <summary>Raised when all points of a level have been counted.</summary>
    public event Action? OnFinishStep;

    /// <summary>Builds the points at the left and the change at the right, 52 high.</summary>
    public SceneObject Build(RectTransform place)
    {
        (_valueAutoCount, _valueChangeAutoCount) = (Counter(), Counter());
        return new("points")
        {
            place, this, ScoreView.Build(Place.Fill(right: 300)), new SceneObject("change") { Place.At(0, 0, 300, 52, Align.TopRight), ValueChangeLabel },
            new SceneObject("counter") { _valueAutoCount }, new SceneObject("change counter") { _valueChangeAutoCount },
        };
    }

    public override void Repaint(DivisionsUpdateLevelPopupModel model)
    {
        var (step, seconds) = (model.StepModel!.ScoreStepModel, model.StepModel.Duration);
        var isRising = step.IsPositiveValueChange;
        // Fractions are truncated towards 0: with an offset of one, both numbers change at the same moment.
        var border = step.ValueDistance > 0 ? step.ValueChangeSign : 0;
        ScoreView.Repaint(step.PrevScoreModel);
        foreach (var counter in (ReadOnlySpan<AutoCount>)[_valueAutoCount, _valueChangeAutoCount]) counter.Cancel(finalize: false); // of a popup that closed early
        if (model.DoAnimate)
        {
            Count(_valueAutoCount, step.FromValue, isRising ? step.ToValue : step.ToValue - border, () => ScoreView.Repaint(step.ScoreModel));
            Count(_valueChangeAutoCount, step.FromValueChange + (isRising ? border : 0), step.ToValueChange + border, () =>
            {
                ShowChange(step.ToValueChange);
                OnFinishStep?.Invoke();
            });
        }
        // Must follow the counters: during the delay they show their start value, and that of the change may be one too high.
        ShowChange(step.FromValueChange);

        void Count(AutoCount counter, int from, int to, Action finished)
        {
            (counter.TotalTime, counter.Delay) = (seconds, model.ScoreChangeStepDelay);
            counter.Count(from, to).Play(finished);
        }
    }

    protected override void OnWake()
    {
        _valueAutoCount.Counted += value => ScoreView.Value.Text = Amounts.Format(value);
        _valueChangeAutoCount.Counted += ShowChange;
    }

    private static AutoCount Counter() => new() { RunOnStart = false, IgnoreTimeScale = true, ChangeCurve = Curve.Linear((0, 0), (1, 1)) };

    private void ShowChange(int left)
    {
        ValueChangeLabel.Object.SetActive(left != 0);
        (ValueChangeLabel.Text, ValueChangeLabel.OwnColor) = (left > 0 ? $"+{left}" : $"{left}", left > 0 ? Style.Go : Style.BadText);
    }
}
