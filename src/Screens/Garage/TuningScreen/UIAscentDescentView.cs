using System.Globalization;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A figure, and whether it is above or below its untuned value.</summary>
public sealed class UIAscentDescentView : UiComponent
{
    private readonly Label _title = new() { Role = Style.Detail, Color = Style.SecondText, Fit = TextFit.Shrink };
    private readonly NumberLabel _value = new();
    private readonly Image _arrow = new();

    public SceneObject Build(float x, float y) => new($"figure at {x}")
    {
        Place.At(x, y, 190, 100), this,
        new SceneObject("title") { Place.At(0, 0, 182, 30), _title, new Localized() },
        new SceneObject("row")
        {
            Place.At(0, 30, 190, 60), new Row { Spacing = 10 },
            new SceneObject("value") { _value }, new SceneObject("change") { Place.Size(24, 24), _arrow },
        },
    };

    /// <param name="title">Localization key.</param>
    public void Repaint(string title, float initialValue, float currentValue, string format, string unit)
    {
        _title.Localize(title);
        (_value.Number, _value.Unit) = (currentValue.ToString(format, CultureInfo.CurrentCulture), unit);
        SetArrowsVisibility(initialValue, currentValue);
    }

    private void SetArrowsVisibility(float initialValue, float currentValue) => (_arrow.Sprite, _arrow.Color) = currentValue.CompareTo(initialValue) switch
    {
        > 0 => (Icon.ArrowUp, Style.Go),
        < 0 => (Icon.ArrowDown, Style.BadText),
        _ => (Icon.Minus, Style.QuietText),
    };
}
