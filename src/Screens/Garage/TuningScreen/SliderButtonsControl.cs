using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A minus and a plus that step the slider which is tuned, and its value between them.</summary>
public sealed class SliderButtonsControl : UiComponent
{
    private Slider? _targetSlider;
    private Func<float, string> _formatFunction = null!;

    [Authored] public UIPressAndHoldButton Less { get; private set; } = null!;
    [Authored] public UIPressAndHoldButton More { get; private set; } = null!;
    [Authored] public Label ValueText { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        (Less, More, ValueText) = (new() { ValueChange = -.01f }, new() { ValueChange = .01f }, new());
        var stepper = Stepper.Build(place, Less, More, ValueText);
        stepper.Add(this);
        return stepper;
    }

    public void SetFormatFunction(Func<float, string> function) => _formatFunction = function;

    /// <summary>The one that is stepped from now on.</summary>
    public void SetSlider(Slider slider)
    {
        _targetSlider = slider;
        Repaint();
    }

    public void Repaint()
    {
        if (_targetSlider is not null) ValueText.Text = _formatFunction(_targetSlider.Value);
    }

    protected override void OnWake()
    {
        Less.OnButtonTriggered += Step;
        More.OnButtonTriggered += Step;
    }

    private void Step(float change)
    {
        if (_targetSlider is not null) _targetSlider.Value += change;
    }
}
