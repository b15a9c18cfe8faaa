using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Tells a change of points level by level: what the player is called there, his medal, the points, and how far they carry him.</summary>
public sealed class DivisionsUpdateLevelPopupView : ScreenView<DivisionsUpdateLevelPopupModel>
{
    private (DivisionsUpdateLevelStepModel? Step, bool IsMoving) _shown;

    [Authored] public required Label Title { get; init; }
    [Authored] public required SubdivisionUpdateNameView UpdateNameView { get; init; }
    [Authored] public required SubdivisionUpdateIconView UpdateIconView { get; init; }
    [Authored] public required SubdivisionUpdateScoreView UpdateScoreView { get; init; }
    [Authored] public required SubdivisionUpdateProgressView UpdateProgressView { get; init; }
    [Authored] public required Button ContinueButton { get; init; }

    public override void Repaint(DivisionsUpdateLevelPopupModel model)
    {
        // Whatever else changes in the game: points that run are not sent back to their start.
        if (model.StepModel is not { } step || _shown == (step, model.DoAnimate)) return;
        _shown = (step, model.DoAnimate);
        var (before, now) = (step.NameStepModel.Before, step.NameStepModel.Subdivision);
        Title.Localize(step.IconStepModel.IsPromotion ? "lbl_divisions_up" : before != now ? "lbl_divisions_down"
            : model.Change < 0 ? "lbl_divisions_points_lost" : "lbl_divisions_points_won");
        UpdateNameView.Repaint(model);
        UpdateIconView.Repaint(model);
        UpdateScoreView.Repaint(model);
        UpdateProgressView.Repaint(model);
    }
}
