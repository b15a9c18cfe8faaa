using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Moves the bar between two levels together with the points.</summary>
public sealed class SubdivisionUpdateProgressView : ScreenView<DivisionsUpdateLevelPopupModel>
{
    private readonly SubdivisionProgressView _progressView = new();
    private AutoAnimationCode _progressSliderAutoAnimation = null!;

    public SceneObject Build(RectTransform place)
    {
        var built = _progressView.Build(place);
        built.Add(this);
        built.Add(_progressSliderAutoAnimation = new() { RunOnStart = false, IgnoreTimeScale = true, ChangeCurve = Curve.Linear((0, 0), (1, 1)) });
        return built;
    }

    public override void Repaint(DivisionsUpdateLevelPopupModel model)
    {
        var step = model.StepModel!.ProgressStepModel;
        var (before, now, slider) = (step.PrevProgressModel, step.ProgressModel, _progressSliderAutoAnimation);
        slider.Cancel(finalize: false);
        _progressView.Repaint(before);
        slider.ApplyAnimation = share => _progressView.SetSliderNormalizedValue(Maths.Lerp(before.NormalizedValue, now.NormalizedValue, share));
        if (!model.DoAnimate) return;
        (slider.TotalTime, slider.Delay) = (model.StepModel.Duration, model.ScoreChangeStepDelay);
        slider.Play();
    }
}
