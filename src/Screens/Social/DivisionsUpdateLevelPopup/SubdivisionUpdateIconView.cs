using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The medal of the level; at a promotion the old one gives way to the new.</summary>
public sealed class SubdivisionUpdateIconView : ScreenView<DivisionsUpdateLevelPopupModel>
{
    private const string Promotion = "Promotion";

    [Authored] public SceneObject Promoted { get; private set; } = null!;
    [Authored] public SubdivisionIconView PrevIconView { get; private set; } = null!;
    [Authored] public SubdivisionIconView IconView { get; private set; } = null!;
    [Authored] public Planimator Planimator { get; private set; } = null!;

    /// <summary>One medal alone.</summary>
    [Authored] public SubdivisionIconView Stayed { get; private set; } = null!;

    public SceneObject Build()
    {
        (PrevIconView, IconView, Stayed) = (new(), new(), new());
        Planimator = new() { States = { Motion.State(Promotion, Motion.Fade("before"), Motion.Fade("arrow", .1f), Motion.Reward("now", .15f)) } };
        SceneObject before = PrevIconView.Build(214, 180, 120), stayed = Stayed.Build(344, 132, 200);
        before.Get<UiGroup>()!.Opacity = .5f;
        Promoted = new("promoted", active: false)
        {
            Place.Fill(), Planimator, new SceneObject("before") { new UiGroup(), before }, new SceneObject("now") { new UiGroup(), IconView.Build(474, 132, 200) },
            new SceneObject("arrow") { Place.At(388, 220, 40, 40), new UiGroup(), new Image { Sprite = Icon.Forward, Color = Style.SecondText } },
        };
        return new("icons") { Place.Fill(), this, Promoted, stayed };
    }

    public override void Repaint(DivisionsUpdateLevelPopupModel model)
    {
        var step = model.StepModel!.IconStepModel;
        Promoted.SetActive(step.IsPromotion);
        Stayed.Object.SetActive(!step.IsPromotion);
        Stayed.Repaint(step.IconModel);
        if (!step.IsPromotion) return;
        PrevIconView.Repaint(step.PrevIconModel);
        IconView.Repaint(step.IconModel);
        Planimator.Play(Promotion);
    }
}
