using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The way from this level to the next, named at both ends. Nothing of it is left on the last level.</summary>
public sealed class SubdivisionProgressView : ScreenView<SubdivisionProgressModel>
{
    [Authored] public SceneObject Content { get; private set; } = null!;
    [Authored] public ProgressBar Bar { get; private set; } = null!;
    [Authored] public Label MinLevel { get; private set; } = null!;
    [Authored] public Label MaxLevel { get; private set; } = null!;

    /// <summary>The names below the bar, 44 high.</summary>
    public SceneObject Build(RectTransform place) => Build(place, Place.Across(0, 10), Place.Across(18, 26), Place.Across(18, 26));

    /// <summary>All in one line, 30 high.</summary>
    public SceneObject BuildLine(RectTransform place) => Build(place, Place.Fill(102, 10, 102, 10), Place.Fill(), Place.Fill());

    public void SetSliderNormalizedValue(float value) => Bar.Value = value;

    public override void Repaint(SubdivisionProgressModel model)
    {
        Content.SetActive(!model.IsFinalSubdivision);
        (MinLevel.Text, MaxLevel.Text) = (model.MinLevelName, model.MaxLevelName ?? "");
        (Bar.Value, Bar.OwnColor) = (model.NormalizedValue, model.Color);
    }

    private SceneObject Build(RectTransform place, RectTransform bar, RectTransform min, RectTransform max)
    {
        (Bar, MinLevel, MaxLevel) = (new(), new() { Role = Style.Note, Color = Style.SecondText }, new() { Role = Style.Note, Color = Style.SecondText, Align = Align.MiddleRight });
        Content = new("content") { new SceneObject("bar") { bar, Bar }, new SceneObject("min") { min, MinLevel }, new SceneObject("max") { max, MaxLevel } };
        return new("progress") { place, this, Content };
    }
}
