using Vantra;

namespace QVX.UI;

/// <summary>The player's rank, which changes a moment after the level was reached.</summary>
public sealed class SubdivisionUpdateNameView : ScreenView<DivisionsUpdateLevelPopupModel>
{
    private readonly SubdivisionNameView _nameView = new();
    private SubdivisionNameModel? _next;
    private double _changeTime;

    public SceneObject Build(RectTransform place)
    {
        var built = _nameView.Build(place);
        built.Add(this);
        return built;
    }

    public override void Repaint(DivisionsUpdateLevelPopupModel model)
    {
        var step = model.StepModel!.NameStepModel;
        _nameView.Repaint(step.PrevNameModel);
        (_next, _changeTime) = (model.DoAnimate ? step.NameModel : null, GameTime.UnscaledNow + model.ScoreChangeStepDelay);
    }

    protected override void Update()
    {
        if (_next is null || GameTime.UnscaledNow < _changeTime) return;
        _nameView.Repaint(_next);
        _next = null;
    }
}
