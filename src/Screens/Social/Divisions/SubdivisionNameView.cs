using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Rank and level below one another, 104 high.</summary>
public sealed class SubdivisionNameView : ScreenView<SubdivisionNameModel>
{
    private readonly Label _level = new() { Role = Style.RowTitle, Align = Align.Center };

    public Label Rank { get; } = new() { Role = Style.Headline, Align = Align.Center, Fit = TextFit.Shrink };

    public SceneObject Build(RectTransform place) =>
        new("name") { place, this, new SceneObject("rank") { Place.Across(0, 72), Rank }, new SceneObject("level") { Place.Across(68, 36), _level } };

    public override void Repaint(SubdivisionNameModel model) => (Rank.Text, _level.Text, _level.OwnColor) = (model.Rank, model.Level, model.Color);
}
