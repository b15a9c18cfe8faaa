using FixMath;

namespace Vyro.Common;

/// <summary>The time step that every simulation uses. Steps use the fixed-point values only.</summary>
public static class PhysicsConstants
{
    public const float TimeScale = 1;
    public const float DeltaTime = 0.02f;
    public const float FloatFixedDeltaTime = 0.02f;
    public const float FloatInvFixedDeltaTime = 1 / FloatFixedDeltaTime;

    /// <summary>Slightly below 0.02 s.</summary>
    public static Fix64 FixedDeltaTime { get; } = (Fix64)FloatFixedDeltaTime;

    public static Fix64 InvFixedDeltaTime { get; } = Fix64.One / FixedDeltaTime;

    public static Fix64Vector3 Gravity { get; } = new(Fix64.Zero, -(Fix64)9.81f, Fix64.Zero);
}
