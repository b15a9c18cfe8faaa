using Vantra;

namespace Vyro;

/// <summary>On a visible wheel: the way to its simulated one.</summary>
public sealed class WheelAccessor : Component
{
    /// <summary>None while another object stands for the wheel.</summary>
    public Car? Car { get; set; }
    public WheelIndex WheelIndex { get; set; }
    public IWheel? Wheel => Car?.GetWheel(WheelIndex);
}
