using Vantra;

namespace Vyro;

/// <summary>Gives access from a visible wheel to its simulated one.</summary>
public sealed class WheelAccessor : Component
{
    /// <summary>Null while another object represents the wheel.</summary>
    public Car? Car { get; set; }
    public WheelIndex WheelIndex { get; set; }
    public IWheel? Wheel => Car?.GetWheel(WheelIndex);
}
