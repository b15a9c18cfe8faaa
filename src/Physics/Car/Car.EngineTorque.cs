using FixMath;

namespace Vyro.Internal;

public sealed partial class Car
{
    /// <summary>Returns the engine's torque at a speed: drive torque minus friction, plus the starter.</summary>
    /// <param name="rpm">The engine speed.</param>
    /// <param name="rpm_maxT">Full-throttle torque at that speed.</param>
    public Fix64 GetEngineTorqueRPM(Fix64 rpm, Fix64 rpm_maxT)
    {
        Fix64 friction = Engine.GetBrakeTorque(rpm);
        Fix64 starter = GetStarterTorque(rpm);
        if (m_cutOut)
            return rpm > FConst.F10 ? starter - friction : starter;

        Fix64 drive = (rpm_maxT + friction) * Engine.Turbo.EngineBoostMultiplier * Engine.Accelerator.EngineMultiplier;

        // The throttle limits the engine speed. Beyond the limit, the drive torque fades out over 500 rpm.
        Fix64 limit = Engine.Accelerator.Value * (Engine.RevLimiterRpm - Engine.IdleRpm) + Engine.IdleRpm;
        if (rpm > limit)
            drive *= Fix64.Max(Fix64.One - (rpm - limit) * FConst.F0_002, Fix64.Zero);
        return drive - friction + starter;
    }

    /// <summary>Returns the starter's torque: full up to 640 rpm, zero at 800, and braking beyond.</summary>
    private Fix64 GetStarterTorque(Fix64 rpm)
    {
        if (m_starterWorks <= FConst.F0_1)
            return Fix64.Zero;
        Fix64 max = Engine.MaxStarterTorque;
        Fix64 torque = FConst.F5 * max * (CarEngine.MaxStarterRpm - rpm) / CarEngine.MaxStarterRpm;
        return Fix64.Clamp(torque, -max * FConst.F0_3, max) * m_starterWorks;
    }
}
