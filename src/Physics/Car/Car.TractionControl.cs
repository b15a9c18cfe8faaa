using FixMath;

namespace Vyro.Internal;

/// <summary>Traction control and the dynamometer.</summary>
public sealed partial class Car
{
    private bool m_useTC;

    /// <summary>Whether a car without traction control has it temporarily, because its wheels spin far beyond their ground speed.</summary>
    private bool _autoTractionControl;

    /// <summary>Whether traction control is active, selected or not. Setting this selects it.</summary>
    public bool useTC
    {
        get => m_useTC || _autoTractionControl;
        set => m_useTC = value;
    }

    private void TryActivateAutoTractionControl()
    {
        if (!_burnout)
            _autoTractionControl = !m_useTC && LargerSlip(bySpin: true) > FConst.F6;
    }

    /// <summary>Returns the share of the fuel to cut, at most 0.8.</summary>
    private Fix64 GetDropAccelerationForTractionControl()
    {
        if (!useTC)
            return Fix64.Zero;

        bool slow = m_vcLen < FConst.F20;
        Fix64 excess = LargerSlip(bySpin: slow) - Fix64.One;
        if (slow)
            excess -= Fix64.One;
        if (excess <= Fix64.Zero)
            return Fix64.Zero;

        Fix64 factor = !slow ? FConst.F0_5 : m_vcLen < FConst.F10 ? FConst.F0_25 : FConst.F0_35;
        return Fix64.Min(excess * factor, FConst.F0_8);
    }

    /// <summary>Returns the larger slip of the two driving wheels, in radians per second beyond the ground speed or as a slip ratio.</summary>
    private Fix64 LargerSlip(bool bySpin)
    {
        return Fix64.Max(Slip(RightDrivingWheel), Slip(LeftDrivingWheel));

        Fix64 Slip(Wheel wheel) => Fix64.Abs(bySpin ? wheel.m_w - wheel.m_w0 : wheel.m_sr);
    }

    /// <summary>Returns torque and metric horsepower at full throttle, with a turbo at full boost.</summary>
    /// <param name="rpm">Engine speed.</param>
    /// <param name="torque">In newton metres.</param>
    /// <param name="hp">At the engine.</param>
    /// <param name="whp">At the wheels.</param>
    public void GetDynoGraphAtRPM(float rpm, out float torque, out float hp, out float whp)
    {
        var speed = (Fix64)rpm;
        Fix64 friction = Engine.GetBrakeTorque(speed);
        Fix64 pressure = Engine.Turbo.GetGasPressureRestricted(speed, Fix64.One);
        Fix64 boost = Engine.Turbo.GetEngineBoostMultiplier(pressure);
        torque = (float)((Engine.GetMaxTorqueAt(speed) + friction) * boost - friction);

        const float RpmPerRadian = 9.549296f;
        const float MetricHorsepowerPerKilowatt = 1.3596f;
        hp = rpm / RpmPerRadian * torque * MetricHorsepowerPerKilowatt / 1000;
        whp = hp * (1 - transmissionLossCoef);
    }
}
