using FixMath;

namespace Vyro.Internal;

/// <summary>An immutable copy of a scene's road material in fixed-point numbers.</summary>
public sealed class Fix64Material(IMaterial material)
{
    public Fix64 rollFriction { get; } = (Fix64)material.rollFriction;
    public Fix64 bumpMin { get; } = (Fix64)material.bumpMin;
    public Fix64 bumpMax { get; } = (Fix64)material.bumpMax;
    public Fix64 bumpScale { get; } = (Fix64)material.bumpScale;
    public Fix64 friction { get; } = (Fix64)material.friction;
    public SurfaceType surfaceType { get; } = material.surfaceType;
}
