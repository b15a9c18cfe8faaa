using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Tells a change of points level by level: what the player is called there, his medal, the points, and how far they carry him.</summary>
public sealed class DivisionsUpdateLevelPopupView : ScreenView<DivisionsUpdateLevelPopupModel, DivisionsUpdateLevelPopupPresenter>
{
    private (DivisionsUpdateLevelStepModel? Step, bool IsMoving) _shown;
    private readonly Label _title = new() { Role = Style.Title, Align = Align.Center, Fit = TextFit.Shrink };
    private readonly SubdivisionUpdateNameView _updateNameView = new();
    private readonly SubdivisionUpdateProgressView _updateProgressView = new();

    public SubdivisionUpdateIconView UpdateIconView { get; } = new();
    public SubdivisionUpdateScoreView UpdateScoreView { get; } = new();
    public Button ContinueButton { get; } = new() { Role = Style.Primary, EndIcon = Icon.Forward };

    protected override SceneObject Build()
    {
        SceneObject popup = new("DivisionsUpdateLevel") { this };
        popup.AddBlurredGround();
        popup.Add(new SceneObject("box")
        {
            Place.Middle(888, 700), new Panel { Role = Style.Popup }, new UiGroup { FadesAsOne = true },
            new SceneObject("title") { Place.At(48, 36, 792, 64), _title, new Localized() }, UpdateIconView.Build(), _updateNameView.Build(Place.At(48, 356, 792, 104)),
            UpdateScoreView.Build(Place.At(48, 476, 792, 52)), _updateProgressView.Build(Place.At(48, 536, 792, 44)),
            new SceneObject("next") { Place.At(288, 592, 312, 80), ContinueButton, new Localized("lbl_next_btn") },
        });
        return Motion.Popup(popup);
    }

    public override void Repaint(DivisionsUpdateLevelPopupModel model)
    {
        // Whatever else changes in the game: points that run are not sent back to their start.
        if (model.StepModel is not { } step || _shown == (step, model.DoAnimate)) return;
        _shown = (step, model.DoAnimate);
        var (before, now) = (step.NameStepModel.Before, step.NameStepModel.Subdivision);
        _title.Localize(step.IconStepModel.IsPromotion ? "lbl_divisions_up" : before != now ? "lbl_divisions_down"
            : model.Change < 0 ? "lbl_divisions_points_lost" : "lbl_divisions_points_won");
        _updateNameView.Repaint(model);
        UpdateIconView.Repaint(model);
        UpdateScoreView.Repaint(model);
        _updateProgressView.Repaint(model);
    }
}
