using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A figure of a car: number and unit, and below them what it is.</summary>
public sealed class UICarStat : UiComponent
{
    [Authored] public Label Title { get; private set; } = null!;
    [Authored] public Label Text { get; private set; } = null!;
    [Authored] public Label Unit { get; private set; } = null!;

    public SceneObject Build(float x, float y)
    {
        (Title, Text, Unit) = (new() { Role = Style.Detail, Color = Style.SecondText, Fit = TextFit.Shrink }, new() { Role = Style.Figure }, new() { Role = Style.Unit, Color = Style.SecondText });
        return new("figure")
        {
            Place.At(x, y, 190, 80), this,
            new SceneObject("line")
            {
                Place.At(0, 0, 190, 52), new Row { Spacing = 5 },
                new SceneObject("number") { Text }, new SceneObject("unit") { Place.Size(0, 38), Unit },
            },
            new SceneObject("title") { Place.At(0, 48, 190, 28), Title, new Localized() },
        };
    }

    /// <param name="titleId">A key.</param>
    public void Set(string titleId, string text, string unit = "")
    {
        Title.Localize(titleId);
        (Text.Text, Unit.Text) = (text, unit);
    }
}
