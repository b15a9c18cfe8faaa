using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A minus and a plus button that step a slider, with its value between them.</summary>
public sealed class SliderButtonsControl : UiComponent
{
    private readonly UIPressAndHoldButton _less = new() { ValueChange = -.01f };
    private readonly UIPressAndHoldButton _more = new() { ValueChange = .01f };
    private readonly Label _valueText = new();
    private Slider? _targetSlider;
    private Func<float, string> _formatFunction = null!;

    public SceneObject Build(RectTransform place)
    {
        var stepper = Stepper.Build(place, _less, _more, _valueText);
        stepper.Add(this);
        return stepper;
    }

    public void SetFormatFunction(Func<float, string> function) => _formatFunction = function;

    /// <summary>Sets the slider that the buttons step.</summary>
    public void SetSlider(Slider slider)
    {
        _targetSlider = slider;
        UpdateValueText();
    }

    private void UpdateValueText()
    {
        if (_targetSlider is not null) _valueText.Text = _formatFunction(_targetSlider.Value);
    }

    protected override void OnWake()
    {
        _less.OnButtonTriggered += Step;
        _more.OnButtonTriggered += Step;
    }

    private void Step(float change)
    {
        if (_targetSlider is not null) _targetSlider.Value += change;
    }
}
