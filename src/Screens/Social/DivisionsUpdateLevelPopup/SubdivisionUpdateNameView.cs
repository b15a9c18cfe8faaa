using Vantra;

namespace QVX.UI;

/// <summary>The player's rank, which changes a moment after the level was reached.</summary>
public sealed class SubdivisionUpdateNameView : ScreenView<DivisionsUpdateLevelPopupModel>
{
    private SubdivisionNameModel? _next;
    private double _at;

    [Authored] public SubdivisionNameView NameView { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        var built = (NameView = new()).Build(place);
        built.Add(this);
        return built;
    }

    public override void Repaint(DivisionsUpdateLevelPopupModel model)
    {
        var step = model.StepModel!.NameStepModel;
        NameView.Repaint(step.PrevNameModel);
        (_next, _at) = (model.DoAnimate ? step.NameModel : null, GameTime.UnscaledNow + model.ScoreChangeStepDelay);
    }

    protected override void Update()
    {
        if (_next is null || GameTime.UnscaledNow < _at) return;
        NameView.Repaint(_next);
        _next = null;
    }
}
