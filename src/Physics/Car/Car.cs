using System.Numerics;
using FixMath;

namespace Vyro.Internal;

/// <summary>
/// One car: wheels, engine, clutch, gearbox, differentials and body. <see cref="Update"/> is one step: it prepares the
/// forces that stay the same, integrates wheels, drivetrain and velocities in sub-steps, and then moves the body.
/// </summary>
/// <remarks>Angular speeds in radians per second, engine speeds in rpm.</remarks>
public sealed partial class Car
{
    public const int MAX_WHEELS = 4;

    private static readonly Fix64 EngineToRpm = new Fix64(60) / Fix64.TwoPi;
    private static readonly Fix64 RpmToEngine = Fix64.One / EngineToRpm;

    private static bool sm_extended = true, sm_isInUse;

    internal readonly Wheel[] m_wheels = new Wheel[MAX_WHEELS];
    internal readonly RigidBody m_body = new();

    // Indices of the wheels; -1 for none.
    internal int m_idFrontLeft = -1;
    internal int m_idFrontRight = -1;
    internal int m_idRearLeft = -1;
    internal int m_idRearRight = -1;

    internal bool m_useABS = true;

    // Whether the car has simplified wheels and no turbo.
    internal bool m_simple;

    // Engine.
    private bool m_cutOut;
    private bool m_ignition = true;
    private Fix64 m_starterWorks;
    private Fix64 m_starterTime;
    private Fix64 m_wEngine;
    private Fix64 m_load;

    // Axles.
    private Fix64 m_frontStabSpringCoef = (Fix64)20000f;
    private Fix64 m_rearStabSpringCoef = (Fix64)20000f;
    private SuspensionType m_frontSuspType;
    private SuspensionType m_rearSuspType;

    // Air.
    private Fix64 m_aeroCx = (Fix64)0.35;
    private Fix64 m_aeroSx = (Fix64)2.2;
    private Fix64 m_aeroFrontDownforce;
    private Fix64 m_aeroRearDownforce;

    // Impulses that act in every sub-step of the current step: air resistance, its torque, and gravity.
    private Fix64Vector3 m_airSumdt;
    private Fix64Vector3 m_airSumTdt;
    private Fix64Vector3 m_mgdt;

    // Speed of the body and of the engine at the start of the step.
    private Fix64 m_vcLen;
    private Fix64 m_oldRPM;

    private Fix64 m_midIncRPM;
    private Fix64 m_waitShift;
    private Fix64 m_wOld;
    private Fix64 m_angAccel;

    private bool m_enablePosIntegration;
    private int m_numIntSteps = 10;
    private Fix64Plane m_rightPlane = new(Fix64Vector3.UnitX, Fix64.Zero);
    private bool m_useAlignPlane;

    public Car()
    {
        sm_isInUse = true;
        for (int i = 0; i < MAX_WHEELS; i++)
            m_wheels[i] = new Wheel(this);
        currentRPM = 1000;
        SetClutchDefaultCurve();
    }

    /// <summary>
    /// Whether cars are simulated in full. Otherwise engines never stall, and all wheels stand upright,
    /// have the same tyre pressure and do not affect the body by their spin. Must be set before the first
    /// car is created, because the rules must not change during a race.
    /// </summary>
    public static bool extended
    {
        get => sm_extended;
        set
        {
            if (sm_isInUse && value != sm_extended) throw new InvalidOperationException("The physics rules cannot change after a car was created.");
            sm_extended = value;
        }
    }

    public CarEngine Engine { get; } = new();

    public RigidBody GetRigidBody() => m_body;
    public void SetRigidBody(in RigidBodyDesc desc) => m_body.SetParams(desc);

    /// <summary>Returns null for an index outside 0..3.</summary>
    public IWheel? GetWheel(int i) => (uint)i < MAX_WHEELS ? m_wheels[i] : null;

    /// <summary>Keeps the body in a lane. The plane's normal points across the lane.</summary>
    public void SetAlignPlane(Plane rightPlane, bool usePlane)
    {
        m_rightPlane = (Fix64Plane)rightPlane;
        m_useAlignPlane = usePlane;
    }

    public void DisableAlignPlane() => m_useAlignPlane = false;

    /// <summary>Updates the wheels' poses for drawing.</summary>
    /// <param name="mat">The pose at which the car is shown.</param>
    public void UpdateWheels(Matrix4x4 mat)
    {
        var body = (Fix64Matrix4x4)mat;
        foreach (Wheel wheel in m_wheels)
        {
            if (wheel.enabled)
                wheel.UpdateRenderMatrix(body);
        }
    }

    /// <summary>Simulates one step.</summary>
    public void Update(Fix64Vector3 gravity, Fix64 dt, Fix64 invDt, int nSteps)
    {
        Fix64 subDt = dt / new Fix64(nSteps);
        PreUpdate(gravity, dt, invDt, subDt);
        ApplyWheelsReaction(subDt, nSteps);
        PostUpdate(dt, invDt);
    }

    private void PreUpdate(Fix64Vector3 gravity, Fix64 dt, Fix64 invDt, Fix64 subDt)
    {
        Engine.Accelerator.PreUpdate();
        TryActivateAutoTractionControl();
        Engine.Update(dt);

        m_body.ClearTotals();
        m_body.StoreVelocity();
        foreach (Wheel wheel in m_wheels)
            wheel.PreUpdate(invDt);

        m_oldRPM = fCurrentRpm;
        CalcAir(subDt);
        m_mgdt = gravity * (m_body.Mass * subDt);

        UpdateSuspensionAngles(m_idRearLeft, m_idRearRight, m_rearSuspType);
        UpdateSuspensionAngles(m_idFrontLeft, m_idFrontRight, m_frontSuspType);
        foreach (Wheel wheel in m_wheels)
            wheel.RoadPreUpdate();

        if (!m_simple)
            Engine.Turbo.Update(dt, Engine.Accelerator.Value, fCurrentRpm, m_load);
    }

    private void CalcAir(Fix64 subDt)
    {
        Fix64Vector3 v = m_body.m_v;
        m_vcLen = v.Length();
        Fix64 squaredSpeed = m_vcLen * m_vcLen;

        Fix64 dragCoef = FConst.F0_5 * m_aeroCx * m_aeroSx * FConst.Rho;
        Fix64 front = squaredSpeed * (FConst.F10 * m_aeroFrontDownforce * FConst.DownForceMultiplier);
        Fix64 rear = squaredSpeed * (FConst.F10 * m_aeroRearDownforce * FConst.DownForceMultiplier);

        Fix64Vector3 drag = -v * (m_vcLen * dragCoef);
        Fix64Vector3 down = -Fix64Matrix4x4.GetUp(m_body.m_matrix) * (front + rear);
        m_airSumdt = (drag + down) * subDt;

        Fix64 pitch = (rear - front) * FConst.F2 * FConst.RhValue * subDt;
        m_airSumTdt = Fix64Matrix4x4.GetRight(m_body.m_matrix) * pitch;
    }

    private void ApplyWheelsReaction(Fix64 subDt, int nSteps)
    {
        Fix64 invSubDt = Fix64.One / subDt;
        for (int i = 0; i < nSteps; i++)
        {
            UpdateStabilizers();
            foreach (Wheel wheel in m_wheels)
                wheel.ApplyReaction(subDt, invSubDt);
            CalcTransmissionAdvanced(subDt, invSubDt);

            m_body.AddExtForce(m_mgdt);
            m_body.AddExtForce(m_airSumdt);
            m_body.AddExtTorque(m_airSumTdt);
            m_body.SolveEuler_VelocityExt();
            ProcessClutch(subDt);
        }
    }

    private void PostUpdate(Fix64 dt, Fix64 invDt)
    {
        if (m_enablePosIntegration)
            Move(dt);
        m_body.CalcAccel(invDt);
        foreach (Wheel wheel in m_wheels)
            wheel.PostUpdate();

        m_gearTimer = Fix64.Max(m_gearTimer - dt, Fix64.Zero);
        m_gearTimerClutch = Fix64.Max(m_gearTimerClutch - dt, Fix64.Zero);

        Fix64 rpm = fCurrentRpm;
        m_midIncRPM = m_midIncRPM * FConst.F0_5 + (rpm - m_oldRPM) * invDt * FConst.F0_5;
        ShiftAutomatically(rpm, dt);
        Engine.Accelerator.UpdateIdle(rpm, Engine.IdleRpm);
        if (sm_extended)
            UpdateStarter(rpm, dt);

        m_angAccel = (m_body.m_w.Y - m_wOld) * invDt;
        m_wOld = m_body.m_w.Y;
    }

    private void Move(Fix64 dt)
    {
        if (m_useAlignPlane)
        {
            m_body.AlignForces(m_rightPlane);
            m_body.AlignVelocities(m_rightPlane);
        }
        m_body.SolveEuler_Position(dt);
        if (m_useAlignPlane)
            m_body.AlignMatrix(m_rightPlane, dt);
    }

    /// <summary>Stalls an engine that is too slow. The starter restarts it after a second; pushing the car restarts it at once.</summary>
    private void UpdateStarter(Fix64 rpm, Fix64 dt)
    {
        if (rpm < Engine.MinStarterRpm)
            m_cutOut = true;
        else if (!m_cutOut)
            return;

        m_starterTime = m_starterWorks > FConst.F0_1 ? m_starterTime + dt : Fix64.Zero;
        if (rpm <= Engine.MinStarterRpm || (m_starterWorks != Fix64.Zero && m_starterTime <= Fix64.One))
            return;

        m_starterTime = Fix64.Zero;
        if (!m_ignition)
            return;
        m_cutOut = false;
        // Left on, it would brake the running engine.
        m_starterWorks = Fix64.Zero;
    }

    private void UpdateStabilizers()
    {
        UpdateStabilizer(m_idFrontLeft, m_idFrontRight, m_frontStabSpringCoef);
        UpdateStabilizer(m_idRearLeft, m_idRearRight, m_rearStabSpringCoef);
    }

    private void UpdateStabilizer(int left, int right, Fix64 springCoef)
    {
        if (left == -1 || right == -1 || !m_wheels[left].enabled)
            return;
        Fix64 force = (m_wheels[right].CurSpringLen - m_wheels[left].CurSpringLen) * springCoef;
        m_wheels[left].ExtStabForce = -force;
        m_wheels[right].ExtStabForce = force;
    }

    /// <summary>Sets the camber of wheels on a rigid axle, which depends on the axle's tilt only.</summary>
    private void UpdateSuspensionAngles(int left, int right, SuspensionType type)
    {
        if (type != SuspensionType.Dependent)
            return;

        Wheel leftWheel = m_wheels[left], rightWheel = m_wheels[right];
        Fix64 track = Fix64.Abs(leftWheel.TopPosition.X - rightWheel.TopPosition.X);
        Fix64 angle = Fix64.Atan2(leftWheel.CurSpringLen - rightWheel.CurSpringLen, track) * Fix64.Rad2Deg;
        SetAxleCamber(leftWheel, angle);
        SetAxleCamber(rightWheel, -angle);

        static void SetAxleCamber(Wheel wheel, Fix64 angle)
        {
            wheel.CamberSusp = angle;
            wheel.CamberAddTop = Fix64.Zero;
            wheel.CamberAddDown = Fix64.Zero;
            wheel.camberFixed = Fix64.Zero;
        }
    }
}
