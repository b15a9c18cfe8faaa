using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The medal of the level; at a promotion, the new one replaces the old one.</summary>
public sealed class SubdivisionUpdateIconView : ScreenView<DivisionsUpdateLevelPopupModel>
{
    private const string Promotion = "Promotion";

    private readonly SubdivisionIconView _prevIconView = new(), _iconView = new();

    /// <summary>The only medal, if there is no promotion.</summary>
    private readonly SubdivisionIconView _stayed = new();

    public SceneObject Promoted { get; private set; } = null!;
    public Planimator Planimator { get; } = new() { States = { Motion.State(Promotion, Motion.Fade("before"), Motion.Fade("arrow", .1f), Motion.Reward("now", .15f)) } };

    public SceneObject Build()
    {
        SceneObject before = _prevIconView.Build(214, 180, 120), stayed = _stayed.Build(344, 132, 200);
        before.Get<UiGroup>()!.Opacity = .5f;
        Promoted = new("promoted", active: false)
        {
            Place.Fill(), Planimator, new SceneObject("before") { new UiGroup(), before }, new SceneObject("now") { new UiGroup(), _iconView.Build(474, 132, 200) },
            new SceneObject("arrow") { Place.At(388, 220, 40, 40), new UiGroup(), new Image { Sprite = Icon.Forward, Color = Style.SecondText } },
        };
        return new("icons") { Place.Fill(), this, Promoted, stayed };
    }

    public override void Repaint(DivisionsUpdateLevelPopupModel model)
    {
        var step = model.StepModel!.IconStepModel;
        Promoted.SetActive(step.IsPromotion);
        _stayed.Object.SetActive(!step.IsPromotion);
        _stayed.Repaint(step.IconModel);
        if (!step.IsPromotion) return;
        _prevIconView.Repaint(step.PrevIconModel);
        _iconView.Repaint(step.IconModel);
        Planimator.Play(Promotion);
    }
}
