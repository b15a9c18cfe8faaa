using FixMath;

namespace QVX.Race;

/// <summary>What a driver can bring about. Values from outside go into torque and grip, so they are brought back into these bounds first.</summary>
public static class InputLimits
{
    /// <summary>The largest grip that a burnout can win.</summary>
    public static Fix64 MaxBurnout { get; } = (Fix64)0.525;

    public static Fix64 Burnout(Fix64 value) => Fix64.Clamp(value, Fix64.Zero, MaxBurnout);

    public static long Pedal(long raw) => Math.Clamp(raw, 0, Fix64.ONE);
}
