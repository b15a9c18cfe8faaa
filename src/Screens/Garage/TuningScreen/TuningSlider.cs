using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A slider for a gear ratio with a mark at the stock value, 380×74.</summary>
public sealed class TuningSlider : UiComponent
{
    private readonly Label _titleText = new(), _valueText = new();
    private Func<float, string> _formatFunction = null!;

    public Slider Slider { get; } = new() { Step = .01f };

    public string Title { set => _titleText.Text = value; }
    public float StockValue { set => Slider.ResetValue = value; }
    public float MinValue { set => Slider.Minimum = value; }
    public float MaxValue { set => Slider.Maximum = value; }
    public Action<float> OnValueChanged { set => Slider.SetAction(value); }

    /// <summary>Highlights it as the slider that the buttons below step.</summary>
    public bool IsChosen { set => Get<SliderRow>()!.IsChosen = value; }

    public SceneObject Build()
    {
        var row = SliderRow.Build(Place.Size(380, 74), _titleText, _valueText, Slider);
        row.Add(this);
        return row;
    }

    public void SetFormatFunction(Func<float, string> function) => _formatFunction = function;

    public void SetValueWithoutNotify(float value)
    {
        Slider.SetSilently(value);
        _valueText.Text = _formatFunction(value);
    }
}
