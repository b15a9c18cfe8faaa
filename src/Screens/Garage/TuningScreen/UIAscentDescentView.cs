using System.Globalization;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A figure, and whether it is above or below its untuned value.</summary>
public sealed class UIAscentDescentView : UiComponent
{
    [Authored] public Label Title { get; private set; } = null!;
    [Authored] public Figure Value { get; private set; } = null!;
    [Authored] public Image Arrow { get; private set; } = null!;

    public SceneObject Build(float x, float y)
    {
        (Title, Value, Arrow) = (new() { Role = Style.Detail, Color = Style.SecondText, Fit = TextFit.Shrink }, new(), new());
        return new($"figure at {x}")
        {
            Place.At(x, y, 190, 100), this,
            new SceneObject("title") { Place.At(0, 0, 182, 30), Title, new Localized() },
            new SceneObject("row")
            {
                Place.At(0, 30, 190, 60), new Row { Spacing = 10 },
                new SceneObject("value") { Value }, new SceneObject("change") { Place.Size(24, 24), Arrow },
            },
        };
    }

    /// <param name="title">A key.</param>
    public void Repaint(string title, float initialValue, float currentValue, string format, string unit)
    {
        Title.Localize(title);
        (Value.Number, Value.Unit) = (currentValue.ToString(format, CultureInfo.CurrentCulture), unit);
        SetArrowsVisibility(initialValue, currentValue);
    }

    private void SetArrowsVisibility(float initialValue, float currentValue) => (Arrow.Sprite, Arrow.Color) = currentValue.CompareTo(initialValue) switch
    {
        > 0 => (Icon.ArrowUp, Style.Go),
        < 0 => (Icon.ArrowDown, Style.BadText),
        _ => (Icon.Minus, Style.QuietText),
    };
}
