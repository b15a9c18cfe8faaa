using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The bar between two levels moves with the points.</summary>
public sealed class SubdivisionUpdateProgressView : ScreenView<DivisionsUpdateLevelPopupModel>
{
    [Authored] public SubdivisionProgressView ProgressView { get; private set; } = null!;
    [Authored] public AutoAnimationCode ProgressSliderAutoAnimation { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        var built = (ProgressView = new()).Build(place);
        built.Add(this);
        built.Add(ProgressSliderAutoAnimation = new() { RunOnStart = false, IgnoreTimeScale = true, ChangeCurve = Curve.Linear((0, 0), (1, 1)) });
        return built;
    }

    public override void Repaint(DivisionsUpdateLevelPopupModel model)
    {
        var step = model.StepModel!.ProgressStepModel;
        var (before, now, slider) = (step.PrevProgressModel, step.ProgressModel, ProgressSliderAutoAnimation);
        slider.Cancel(finalize: false);
        ProgressView.Repaint(before);
        slider.ApplyAnimation = share => ProgressView.SetSliderNormalizedValue(Maths.Lerp(before.NormalizedValue, now.NormalizedValue, share));
        if (!model.DoAnimate) return;
        (slider.TotalTime, slider.Delay) = (model.StepModel.Duration, model.ScoreChangeStepDelay);
        slider.Play();
    }
}
