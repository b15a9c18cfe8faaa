using System.Globalization;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A ratio of the gearbox with the mark of the stock one, 380×74.</summary>
public sealed class TuningSlider : UiComponent
{
    [Authored] public Slider Slider { get; private set; } = null!;
    [Authored] public Label Title { get; private set; } = null!;
    [Authored] public Label ValueText { get; private set; } = null!;

    public SceneObject Build()
    {
        (Slider, Title, ValueText) = (new() { Step = .01f }, new(), new());
        var row = SliderRow.Build(Place.Size(380, 74), Title, ValueText, Slider);
        row.Add(this);
        return row;
    }

    public void Repaint(string title, float value, float stock, float minimum, float maximum, bool isChosen)
    {
        (Slider.Minimum, Slider.Maximum, Slider.Stock) = (minimum, maximum, stock);
        Slider.SetSilently(value);
        (Title.Text, ValueText.Text) = (title, Format(value));
        Get<SliderRow>()!.IsChosen = isChosen;
    }

    public static string Format(float ratio) => ratio.ToString("0.000", CultureInfo.InvariantCulture);
}
