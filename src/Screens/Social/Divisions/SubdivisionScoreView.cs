using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The player's points, and the points at which the level ends; the last level has no end.</summary>
public sealed class SubdivisionScoreView : ScreenView<SubdivisionScoreModel>
{
    public Label Value { get; private set; } = null!;
    public Label Max { get; private set; } = null!;

    public SceneObject Build(RectTransform place, TextStyle? role = null, Align align = Align.MiddleLeft)
    {
        (Value, Max) = (new() { Role = role ?? Style.Figure }, new() { Role = role ?? Style.SmallAmount, Color = Style.QuietText });
        return new("score") { place, this, new Row { Spacing = 8, Align = align }, new SceneObject("value") { Value }, new SceneObject("max") { Max } };
    }

    public override void Repaint(SubdivisionScoreModel model)
    {
        Value.Text = Amounts.Format(model.Value);
        Max.Object.SetActive(!model.IsFinalSubdivision);
        Max.Text = $"/{Amounts.Format(model.Max)}";
    }
}
