using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows the remaining share of a countdown on a slider.</summary>
public sealed class UITimerSlider : UiComponent
{
    [Authored] public required Slider Slider { get; set; }
    [Authored] public required UITimer Timer { get; set; }

    protected override void Update() =>
        Slider.Value = Timer.TotalSeconds > 0 ? (float)(Timer.TotalSecondsLeft / Timer.TotalSeconds) : 0;
}
