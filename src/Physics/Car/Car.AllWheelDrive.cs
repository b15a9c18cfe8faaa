using FixMath;

namespace Vyro.Internal;

public sealed partial class Car
{
    /// <summary>
    /// Drives the rear axle. Under load, the front axle also gets torque as soon as the rear one
    /// turns faster: up to 3000 N·m, which is reached at a difference of 3 %.
    /// </summary>
    private void CalcTransmissionAWD(
        Fix64 dt, Fix64 invDt, Wheel frontLeft, Wheel frontRight, Wheel rearLeft, Wheel rearRight)
    {
        Fix64 viscoRear = -m_diffVisco * (rearLeft.m_w - rearRight.m_w);
        Fix64 viscoFront = -m_diffVisco * (frontLeft.m_w - frontRight.m_w);
        Fix64 roadRearLeft = CalcRoadTorque(rearLeft, viscoRear, dt, invDt);
        Fix64 roadRearRight = CalcRoadTorque(rearRight, -viscoRear, dt, invDt);
        Fix64 roadFrontLeft = CalcRoadTorque(frontLeft, viscoFront, dt, invDt);
        Fix64 roadFrontRight = CalcRoadTorque(frontRight, -viscoFront, dt, invDt);
        Fix64 roadRear = roadRearLeft + roadRearRight, roadFront = roadFrontLeft + roadFrontRight;

        Fix64 engine = CalcEngineTorque(out Fix64 maxTorque);
        m_load = maxTorque == Fix64.Zero
            ? Fix64.Zero
            : Fix64.Clamp(engine / maxTorque, Fix64.Zero, Fix64.One);

        Fix64 wheelInertia = rearLeft.m_inertia;
        Fix64 inertia = DiffInertia(FConst.F2 * wheelInertia), ratio = GearRatio;
        Fix64 shared = CalcFrontShare();
        Fix64 onGearBox = Fix64.Zero;
        if (m_curGear != Neutral)
        {
            Clutch clutch = CalcClutch(dt, invDt, engine, roadRear - shared, inertia, ratio);
            onGearBox = clutch.OnGearBox;
            m_wDiff += ratio * onGearBox / inertia * dt;
            TurnEngine(_burnout ? (clutch.OnEngine + engine) * FConst.F0_5 : clutch.OnEngine, dt);
        }
        else
        {
            m_wDiff += (roadRear - shared) / inertia * dt;
            TurnEngine(engine, dt);
        }
        m_wDiffF += (roadFront + shared) / inertia * dt;

        Fix64 onRear = m_curGear == 0 ? Fix64.Zero : onGearBox * ratio - roadRear;
        Fix64 rear = CalcDiffTorques(onRear, roadRear, inertia, wheelInertia);
        TurnWheel(rearLeft, roadRearLeft, -rear, wheelInertia, dt);
        TurnWheel(rearRight, roadRearRight, -rear, wheelInertia, dt);
        AlignWithDiff(rearLeft, rearRight, m_wDiff);

        Fix64 front = CalcDiffTorques(shared, roadFront, inertia, wheelInertia);
        TurnWheel(frontLeft, roadFrontLeft, -front, frontLeft.m_inertia, dt);
        TurnWheel(frontRight, roadFrontRight, -front, frontRight.m_inertia, dt);
        AlignWithDiff(frontLeft, frontRight, m_wDiffF);
    }

    private Fix64 CalcFrontShare()
    {
        if (m_load <= FConst.F0_5 || m_wDiffF <= Fix64.One)
            return Fix64.Zero;
        Fix64 overspeed = (m_wDiff - m_wDiffF) / m_wDiffF;
        return new Fix64(3000) * Fix64.Clamp(overspeed / FConst.F0_03, Fix64.Zero, Fix64.One);
    }

    /// <summary>Splits the torque evenly between both axles with three differentials, each with a viscous coupling.</summary>
    private void CalcTransmission4WD3D(
        Fix64 dt, Fix64 invDt, Wheel frontLeft, Wheel frontRight, Wheel rearLeft, Wheel rearRight)
    {
        m_wDiffR = (rearLeft.m_w + rearRight.m_w) * FConst.F0_5;
        m_wDiffF = (frontLeft.m_w + frontRight.m_w) * FConst.F0_5;
        m_wDiff = (m_wDiffF + m_wDiffR) * FConst.F0_5;

        Fix64 viscoRear = -m_diffVisco * (rearLeft.m_w - rearRight.m_w);
        Fix64 viscoFront = -m_diffVisco * (frontLeft.m_w - frontRight.m_w) * FConst.F0_25;
        Fix64 viscoCentre = -m_diffVisco * (m_wDiffF - m_wDiffR) * FConst.F0_5 * FConst.F0_5;
        Fix64 roadRearLeft = CalcRoadTorque(rearLeft, viscoRear - viscoCentre, dt, invDt);
        Fix64 roadRearRight = CalcRoadTorque(rearRight, -viscoRear - viscoCentre, dt, invDt);
        Fix64 roadFrontLeft = CalcRoadTorque(frontLeft, viscoFront + viscoCentre, dt, invDt);
        Fix64 roadFrontRight = CalcRoadTorque(frontRight, -viscoFront + viscoCentre, dt, invDt);
        Fix64 road = FConst.F0_5 * (roadFrontLeft + roadFrontRight) + FConst.F0_5 * (roadRearLeft + roadRearRight);

        Fix64 engine = CalcEngineTorque(out Fix64 maxTorque);
        Fix64 pulling = engine;
        Fix64 inertia = DiffInertia(FConst.F4 * rearLeft.m_inertia);
        Fix64 perWheel = Fix64.Zero;
        if (m_curGear != Neutral)
        {
            Fix64 ratio = GearRatio;
            Clutch clutch = CalcClutch(dt, invDt, engine, road, inertia, ratio);
            m_wDiff += ratio * clutch.OnGearBox / inertia * dt;
            TurnEngine(_burnout ? (clutch.OnEngine + engine) * FConst.F0_5 : clutch.OnEngine, dt);
            pulling = Fix64.Max(clutch.OnEngine, engine);
            perWheel = (clutch.OnGearBox * ratio - road) * FConst.F0_5 * FConst.F0_5;
        }
        else
        {
            TurnEngine(engine, dt);
            m_wDiff += road / inertia * dt;
        }
        m_load = Fix64.Clamp(LoadOf(pulling, maxTorque), Fix64.Zero, Fix64.One);

        rearLeft.m_eps = TurnWheel(rearLeft, roadRearLeft, perWheel, rearLeft.m_inertia, dt);
        rearRight.m_eps = TurnWheel(rearRight, roadRearRight, perWheel, rearLeft.m_inertia, dt);
        frontLeft.m_eps = TurnWheel(frontLeft, roadFrontLeft, perWheel, frontLeft.m_inertia, dt);
        frontRight.m_eps = TurnWheel(frontRight, roadFrontRight, perWheel, frontRight.m_inertia, dt);
    }
}
