using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows the value of another slider.</summary>
public sealed class CopySlider : UiComponent
{
    [Authored] public required Slider SliderToCopy { get; set; }

    public void InvalidateValue() => Copy(SliderToCopy.Value);

    protected override void OnStart()
    {
        SliderToCopy.Changed += Copy;
        InvalidateValue();
    }

    protected override void OnDestroy() => SliderToCopy.Changed -= Copy;

    private void Copy(float value)
    {
        var slider = Get<Slider>()!;
        (slider.Minimum, slider.Maximum) = (SliderToCopy.Minimum, SliderToCopy.Maximum);
        slider.Value = value;
    }
}
