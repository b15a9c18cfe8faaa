using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Rank and level below one another, 104 high.</summary>
public sealed class SubdivisionNameView : ScreenView<SubdivisionNameModel>
{
    [Authored] public Label Rank { get; private set; } = null!;
    [Authored] public Label Level { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        (Rank, Level) = (new() { Role = Style.Headline, Align = Align.Center, Fit = TextFit.Shrink }, new() { Role = Style.RowTitle, Align = Align.Center });
        return new("name") { place, this, new SceneObject("rank") { Place.Across(0, 72), Rank }, new SceneObject("level") { Place.Across(68, 36), Level } };
    }

    public override void Repaint(SubdivisionNameModel model) => (Rank.Text, Level.Text, Level.OwnColor) = (model.Rank, model.Level, model.Color);
}
