using FixMath;

namespace Vyro.Internal;

/// <summary>
/// The drivetrain: in every sub-step it couples engine, clutch, gearbox and differentials with the spin of the wheels.
/// </summary>
public sealed partial class Car
{
    private GearType m_gearType = GearType.GEAR_FWD;
    private Fix64 m_diffVisco = FConst.F10;
    private Fix64 m_diffLoss;
    private Fix64 m_transLoss = FConst.F0_1;

    // Speeds of the differentials. m_wDiff is that of the driven axle, or the one that the gearbox drives.
    private Fix64 m_wDiff;
    private Fix64 m_wDiffF;
    private Fix64 m_wDiffR;

    public GearType gearType
    {
        get => m_gearType;
        set => m_gearType = value;
    }

    /// <summary>How strongly a differential resists different speeds of its wheels.</summary>
    public float viscoDiffCoef
    {
        get => (float)m_diffVisco;
        set => m_diffVisco = (Fix64)value;
    }

    public float diffLossCoef
    {
        get => (float)m_diffLoss;
        set => m_diffLoss = (Fix64)value;
    }

    /// <summary>Share of the engine's torque that is lost in the transmission.</summary>
    public float transmissionLossCoef
    {
        get => (float)m_transLoss;
        set => m_transLoss = (Fix64)value;
    }

    /// <summary>The wheels that traction control watches; the rear ones when all are driven.</summary>
    public Wheel LeftDrivingWheel => m_wheels[m_gearType == GearType.GEAR_FWD ? m_idFrontLeft : m_idRearLeft];

    public Wheel RightDrivingWheel => m_wheels[m_gearType == GearType.GEAR_FWD ? m_idFrontRight : m_idRearRight];

    private Fix64 GearRatio => m_gearRatio[m_curGear] * m_diffRatio;

    public void SetFront(int left, int right)
    {
        (m_idFrontLeft, m_idFrontRight) = (left, right);
        SetAxle(left, right, FConst.F0_2);
    }

    public void SetRear(int left, int right)
    {
        (m_idRearLeft, m_idRearRight) = (left, right);
        SetAxle(left, right, -FConst.F0_2);
    }

    public void GetFront(out int left, out int right) => (left, right) = (m_idFrontLeft, m_idFrontRight);

    public void GetRear(out int left, out int right) => (left, right) = (m_idRearLeft, m_idRearRight);

    /// <summary>Stops differentials and wheels, but not the engine.</summary>
    public void ResetTransmission()
    {
        m_wDiff = m_wDiffF = m_wDiffR = Fix64.Zero;
        foreach (Wheel wheel in m_wheels)
            wheel.m_w = Fix64.Zero;
    }

    private void SetAxle(int left, int right, Fix64 suspKLong)
    {
        m_wheels[left].m_isLeft = true;
        m_wheels[right].m_isLeft = false;
        m_wheels[left].m_suspKLong = m_wheels[right].m_suspKLong = suspKLong;
    }

    private void CalcTransmissionAdvanced(Fix64 dt, Fix64 invDt)
    {
        Wheel frontLeft = m_wheels[m_idFrontLeft], frontRight = m_wheels[m_idFrontRight];
        Wheel rearLeft = m_wheels[m_idRearLeft], rearRight = m_wheels[m_idRearRight];
        switch (m_gearType)
        {
            case GearType.GEAR_AWD:
                CalcTransmissionAWD(dt, invDt, frontLeft, frontRight, rearLeft, rearRight);
                return;
            case GearType.GEAR_4WD:
                CalcTransmission4WD3D(dt, invDt, frontLeft, frontRight, rearLeft, rearRight);
                return;
            case GearType.GEAR_FWD:
                CalcTransmission2WD(dt, invDt, frontLeft, frontRight);
                break;
            case GearType.GEAR_RWD:
                CalcTransmission2WD(dt, invDt, rearLeft, rearRight);
                break;
        }

        if (m_gearType != GearType.GEAR_FWD)
        {
            CalcTransmissionNGEARED(dt, invDt, frontLeft);
            CalcTransmissionNGEARED(dt, invDt, frontRight);
        }
        if (m_gearType != GearType.GEAR_RWD)
        {
            CalcTransmissionNGEARED(dt, invDt, rearLeft);
            CalcTransmissionNGEARED(dt, invDt, rearRight);
        }
    }

    /// <summary>Updates a wheel that is not driven.</summary>
    private static void CalcTransmissionNGEARED(Fix64 dt, Fix64 invDt, Wheel wheel)
    {
        Fix64 road = -wheel.m_longtitudeForce * wheel.m_radius * dt;
        Fix64 impulse = CalcWheelImpulse(BrakeImpulse(wheel, dt), road, wheel.m_inertia, wheel.m_w);
        wheel.m_eps = impulse * invDt / wheel.m_inertia;
        wheel.m_w += wheel.m_eps * dt;
    }

    /// <summary>Drives one axle through an open differential. Its viscous coupling acts beyond a difference of 6 rad/s.</summary>
    private void CalcTransmission2WD(Fix64 dt, Fix64 invDt, Wheel left, Wheel right)
    {
        Fix64 difference = left.m_w - right.m_w;
        Fix64 beyond = difference - Fix64.Clamp(difference, -FConst.F6, FConst.F6);
        Fix64 visco = -m_diffVisco * beyond;
        Fix64 roadLeft = CalcRoadTorque(left, visco, dt, invDt);
        Fix64 roadRight = CalcRoadTorque(right, -visco, dt, invDt);
        Fix64 road = roadLeft + roadRight;

        Fix64 engine = CalcEngineTorque(out Fix64 maxTorque);
        m_load = Fix64.Max(LoadOf(engine, maxTorque), Fix64.Zero);

        Fix64 inertia = DiffInertia(FConst.F2 * left.m_inertia), ratio = GearRatio;
        Fix64 onGearBox = Fix64.Zero;
        if (m_curGear != Neutral)
        {
            engine *= Fix64.One - m_transLoss;
            Fix64 loss = m_wDiff * FConst.F1_5 * m_diffLoss;
            Clutch clutch = CalcClutch(dt, invDt, engine, road - loss, inertia, ratio);
            onGearBox = clutch.OnGearBox;
            m_wDiff += ratio * onGearBox / inertia * dt;
            // During a burnout, only half of the clutch's reaction acts on the engine.
            TurnEngine(_burnout ? (clutch.OnEngine + engine) / FConst.F2 : clutch.OnEngine, dt);
            m_load = Fix64.Clamp(LoadOf(Fix64.Max(clutch.OnEngine, engine), maxTorque), Fix64.Zero, Fix64.One);
        }
        else
        {
            TurnEngine(engine, dt);
            m_wDiff += road / inertia * dt;
        }

        Fix64 reaction = CalcDiffTorques(onGearBox * ratio - road, road, inertia, left.m_inertia);
        left.m_eps = TurnWheel(left, roadLeft, -reaction, left.m_inertia, dt);
        right.m_eps = TurnWheel(right, roadRight, -reaction, left.m_inertia, dt);
        AlignWithDiff(left, right, m_wDiff);
    }

    private Fix64 CalcEngineTorque(out Fix64 maxTorque)
    {
        Fix64 rpm = fCurrentRpm;
        maxTorque = Engine.GetMaxTorqueAt(rpm);
        return GetEngineTorqueRPM(rpm, maxTorque);
    }

    private static Fix64 LoadOf(Fix64 torque, Fix64 maxTorque) => torque / (maxTorque * FConst.F1_1 + FConst.F5);

    /// <summary>Returns the inertia of a differential with the gearbox and its wheels.</summary>
    private Fix64 DiffInertia(Fix64 wheels) => Engine.DiffInertia + Engine.GearBoxInertia + wheels;

    private void TurnEngine(Fix64 torque, Fix64 dt) => m_wEngine += torque * dt / Engine.Inertia;

    /// <summary>Applies torque to a driven wheel and returns its angular acceleration.</summary>
    private static Fix64 TurnWheel(Wheel wheel, Fix64 road, Fix64 drive, Fix64 inertia, Fix64 dt)
    {
        wheel.m_transTorque = drive;
        Fix64 acceleration = (road + drive) / inertia;
        wheel.m_w += acceleration * dt;
        return acceleration;
    }

    /// <summary>Shifts the speeds of two wheels so that their average is the differential's speed. Their difference stays the same.</summary>
    private static void AlignWithDiff(Wheel left, Wheel right, Fix64 wDiff)
    {
        Fix64 lack = wDiff - (left.m_w + right.m_w) * FConst.F0_5;
        left.m_w += lack;
        right.m_w += lack;
    }

    /// <summary>
    /// Returns the torque on a driven wheel from road, brakes and <paramref name="coupling"/>. The drivetrain's
    /// torque of the last sub-step is used to estimate how far the brakes can hold the wheel.
    /// </summary>
    private static Fix64 CalcRoadTorque(Wheel wheel, Fix64 coupling, Fix64 dt, Fix64 invDt)
    {
        Fix64 external = (coupling + -wheel.m_longtitudeForce * wheel.m_radius + wheel.m_transTorque) * dt;
        Fix64 impulse = CalcWheelImpulse(BrakeImpulse(wheel, dt), external, wheel.m_inertia, wheel.m_w);
        return impulse * invDt - wheel.m_transTorque;
    }

    /// <summary>Returns the impulse that brakes and rolling resistance can take from a wheel in a sub-step.</summary>
    private static Fix64 BrakeImpulse(Wheel wheel, Fix64 dt)
    {
        Fix64 brake = wheel.sumBrakeTorque;
        if (wheel.m_w > Fix64.Zero)
            brake = -brake;
        return (brake - wheel.m_longtitudeFricForce * wheel.m_radius) * dt;
    }

    /// <summary>Returns the sum of an external impulse and that of a brake, which can stop the wheel but not reverse it.</summary>
    internal static Fix64 CalcWheelImpulse(Fix64 BTdt, Fix64 ExtTdt, Fix64 I, Fix64 w)
    {
        Fix64 most = Fix64.Abs(BTdt);
        return Fix64.Clamp(-w * I - ExtTdt, -most, most) + ExtTdt;
    }

    /// <summary>
    /// Computes the torques that bring engine and gearbox to the same speed within
    /// the sub-step, as far as the clutch's capacity allows.
    /// </summary>
    /// <param name="dt">Length of the sub-step.</param>
    /// <param name="invDt">Its inverse.</param>
    /// <param name="engine">Torque of the engine.</param>
    /// <param name="road">Torque at the differential.</param>
    /// <param name="inertia">Inertia of the differential.</param>
    /// <param name="ratio">Gear ratio from the differential to the engine.</param>
    private Clutch CalcClutch(Fix64 dt, Fix64 invDt, Fix64 engine, Fix64 road, Fix64 inertia, Fix64 ratio)
    {
        Calc2WheelImpulse(
            GetClutchTorque() * dt,
            engine * dt, road * dt / ratio,
            Engine.Inertia, inertia / (ratio * ratio),
            m_wEngine, m_wDiff * ratio,
            out Fix64 onEngine, out Fix64 onGearBox);
        return new(onEngine * invDt, onGearBox * invDt);
    }

    /// <summary>Computes the impulses of two rotating bodies that are connected by a clutch of limited capacity.</summary>
    internal static void Calc2WheelImpulse(
        Fix64 BTdt, Fix64 FTdt1, Fix64 FTdt2, Fix64 I1, Fix64 I2, Fix64 w1, Fix64 w2,
        out Fix64 resT1dt, out Fix64 resT2dt)
    {
        Fix64 most = Fix64.Abs(BTdt);
        Fix64 common = (FTdt1 + I2 * w2 + FTdt2 + I1 * w1) / (I1 + I2);
        Fix64 exchange = Fix64.Clamp(I1 * (common - w1) - FTdt1, -most, most);
        resT1dt = FTdt1 + exchange;
        resT2dt = FTdt2 - exchange;
    }

    /// <summary>Returns the torque that an open differential takes from each of its wheels, so that it accelerates like their average.</summary>
    /// <param name="diff">Torque on the differential.</param>
    /// <param name="wheels">Torque on both wheels together.</param>
    /// <param name="DI">Inertia of the differential.</param>
    /// <param name="WI">Inertia of one wheel.</param>
    internal static Fix64 CalcDiffTorques(Fix64 diff, Fix64 wheels, Fix64 DI, Fix64 WI) =>
        (DI * wheels * FConst.F0_5 - diff * WI) / (DI + FConst.F2 * WI);

    /// <summary>Torques on both sides of the clutch.</summary>
    private readonly record struct Clutch(Fix64 OnEngine, Fix64 OnGearBox);
}
