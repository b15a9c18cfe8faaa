using Vantra;

namespace Vyro;

/// <summary>The box that a car fills, for checks whether it has reached a place.</summary>
public sealed class CarTrigger : Component
{
    /// <summary>In the car's local space.</summary>
    public Box Bounds { get; init; }

    public Box WorldBounds => Bounds.Transform(Transform.LocalToWorld);
}
