using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A ratio of the gearbox with the mark of the stock one, 380×74.</summary>
public sealed class TuningSlider : UiComponent
{
    private Func<float, string> _formatFunction = null!;

    [Authored] public Slider Slider { get; private set; } = null!;
    [Authored] public Label TitleText { get; private set; } = null!;
    [Authored] public Label ValueText { get; private set; } = null!;

    public string Title { set => TitleText.Text = value; }
    public float StockValue { set => Slider.Stock = value; }
    public float MinValue { set => Slider.Minimum = value; }
    public float MaxValue { set => Slider.Maximum = value; }

    /// <summary>Lit, as what the buttons below step.</summary>
    public bool IsChosen { set => Get<SliderRow>()!.IsChosen = value; }

    public SceneObject Build()
    {
        (Slider, TitleText, ValueText) = (new() { Step = .01f }, new(), new());
        var row = SliderRow.Build(Place.Size(380, 74), TitleText, ValueText, Slider);
        row.Add(this);
        return row;
    }

    public void SetFormatFunction(Func<float, string> function) => _formatFunction = function;

    public void SetValueWithoutNotify(float value)
    {
        Slider.SetSilently(value);
        ValueText.Text = _formatFunction(value);
    }
}
