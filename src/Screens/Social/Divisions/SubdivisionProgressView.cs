using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The progress from this level to the next, with their names at both ends. Hidden on the last level.</summary>
public sealed class SubdivisionProgressView : ScreenView<SubdivisionProgressModel>
{
    private SceneObject _content = null!;
    private readonly ProgressBar _bar = new();
    private readonly Label _minLevel = new() { Role = Style.Note, Color = Style.SecondText };
    private readonly Label _maxLevel = new() { Role = Style.Note, Color = Style.SecondText, Align = Align.MiddleRight };

    /// <summary>Builds the bar with the names below it, 44 high.</summary>
    public SceneObject Build(RectTransform place) => Build(place, Place.Across(0, 10), Place.Across(18, 26), Place.Across(18, 26));

    /// <summary>Builds the bar and the names in one line, 30 high.</summary>
    public SceneObject BuildLine(RectTransform place) => Build(place, Place.Fill(102, 10, 102, 10), Place.Fill(), Place.Fill());

    public void SetSliderNormalizedValue(float value) => _bar.Value = value;

    public override void Repaint(SubdivisionProgressModel model)
    {
        _content.SetActive(!model.IsFinalSubdivision);
        (_minLevel.Text, _maxLevel.Text) = (model.MinLevelName, model.MaxLevelName ?? "");
        (_bar.Value, _bar.OwnColor) = (model.NormalizedValue, model.Color);
    }

    private SceneObject Build(RectTransform place, RectTransform bar, RectTransform min, RectTransform max)
    {
        _content = new("content") { new SceneObject("bar") { bar, _bar }, new SceneObject("min") { min, _minLevel }, new SceneObject("max") { max, _maxLevel } };
        return new("progress") { place, this, _content };
    }
}
