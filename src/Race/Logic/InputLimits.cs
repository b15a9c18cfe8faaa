using FixMath;

namespace QVX.Race;

/// <summary>Limits for a driver's inputs. Untrusted values affect torque and grip, so they must be clamped first.</summary>
public static class InputLimits
{
    /// <summary>The largest grip that a burnout can win.</summary>
    public static Fix64 MaxBurnout { get; } = (Fix64)0.525;

    public static Fix64 Burnout(Fix64 value) => Fix64.Clamp(value, Fix64.Zero, MaxBurnout);

    public static long Pedal(long raw) => Math.Clamp(raw, 0, Fix64.ONE);
}
