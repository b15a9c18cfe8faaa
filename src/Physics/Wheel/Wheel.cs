using FixMath;

namespace Vyro.Internal;

/// <summary>
/// One wheel of a car with its tyre and suspension. The car drives it through the phases of a step:
/// <see cref="PreUpdate"/>, <see cref="RoadPreUpdate"/>, <see cref="ApplyReaction"/> in every sub-step and
/// <see cref="PostUpdate"/>. The road is found once a step; the sub-steps move the wheel, never the contact point.
/// </summary>
/// <remarks>
/// Metres, newtons, radians; toe, camber, caster and wobble in degrees. Positions and directions are in world space
/// unless their name says otherwise.
/// </remarks>
public sealed partial class Wheel : IWheel
{
    private readonly Car m_car;
    private readonly Pacejka m_pacejka;

    private bool m_enabled;
    private bool m_leftHanded;

    /// <summary>Whether this is a left wheel, whose camber, wobble and steering axis are mirrored.</summary>
    internal bool m_isLeft;

    private static readonly Fix64 DefaultPressure = (Fix64)200000;

    // Size and mass. The loaded radius is the distance from the wheel's centre to the ground.
    internal Fix64 m_maxRadius = FConst.F0_5;
    internal Fix64 m_radius = FConst.F0_5;
    internal Fix64 m_inertia;
    private Fix64 m_mass;
    private Fix64 m_invMass;
    private Fix64 m_width = FConst.F0_2;
    private Fix64 m_tyrePressure = DefaultPressure;
    private Fix64 m_tyreThickness = FConst.F0_1;

    // A deformed wheel: hub off its centre, wobble about the vertical.
    private Fix64 m_deformOffset;
    private Fix64 m_deformAngle;

    // Steering.
    internal Fix64 SteerAngle;
    internal Fix64 m_toeIn;
    internal Fix64 Caster;
    private Fix64 _prevSteerAngle;
    private Fix64 m_steerSpeed;

    // The spin, the spin at which the wheel would roll without slip, and the transmission's latest effect on the spin.
    internal Fix64 m_w;
    internal Fix64 m_w0;
    internal Fix64 m_eps;
    internal Fix64 m_transTorque;
    private Fix64 m_rollAngle;

    // Brake torque requested by the pedal and the handbrake, and that of the pedal after the anti-lock system.
    internal Fix64 m_wantBrakeTorque;
    internal Fix64 m_handbrakeTorque;
    private Fix64 m_brakeTorque;

    // Sums over the sub-steps in contact; means once the step is over.
    private Fix64 _numSum;
    private Fix64Vector3 m_sumLongForce;
    private Fix64Vector3 m_sumLatForce;
    private Fix64Vector3 m_sumVertForce;
    private Fix64 m_sumAlignMom;
    private Fix64 m_sumCamber;

    // The tyre's grip, saved while a burnout sets it to 0.
    private Fix64? _frictionCache;

    public Wheel(Car car)
    {
        m_car = car;
        m_pacejka = new Pacejka(this);
        CurSpringLen = m_maxSpringLen / FConst.F3;
    }

    /// <summary>Upper mount of the suspension in the car's frame.</summary>
    public Fix64Vector3 TopPosition { get; set; }

    public Pacejka pacejka => m_pacejka;
    public Fix64 sumBrakeTorque => m_handbrakeTorque + m_brakeTorque;

    /// <summary>First phase, once a step.</summary>
    public void PreUpdate(Fix64 invDt)
    {
        if (!m_enabled)
            return;

        m_steerSpeed = (SteerAngle - _prevSteerAngle) * invDt;
        _prevSteerAngle = SteerAngle;

        m_sumLatForce = m_sumLongForce = m_sumVertForce = Fix64Vector3.Zero;
        m_sumCamber = m_sumAlignMom = _numSum = Fix64.Zero;
    }

    /// <summary>Second phase, once a step: computes the contact and its frames from the ray's result.</summary>
    public void RoadPreUpdate()
    {
        if (!m_enabled)
            return;

        if (m_car.m_simple)
            FindRoad_Simple();
        else
            FindRoad_Advanced();
        if (m_isTouch)
            UpdateGroundPlane();
        _prevIsTouch = m_isTouch;
    }

    /// <summary>Third phase, in every sub-step: applies the forces between wheel and car.</summary>
    public void ApplyReaction(Fix64 dt, Fix64 invDt)
    {
        if (!m_enabled)
            return;

        UpdateABS();
        // The suspension may lift the tyre for a sub-step; the next one starts from the road again.
        m_isTouch = _prevIsTouch;
        if (m_car.m_simple)
            ApplyRoadForces_Simple(dt, invDt);
        else
            ApplyRoadForces_Advanced(dt, invDt);
        if (m_isTouch)
            _numSum++;
        CalcSound(dt);
        UpdateRollAngle(dt);
    }

    /// <summary>Last phase, once a step: turns the sums into means over the sub-steps in contact.</summary>
    public void PostUpdate()
    {
        if (!m_enabled || _numSum == Fix64.Zero)
            return;

        Fix64 k = Fix64.One / _numSum;
        m_sumLatForce *= k;
        m_sumLongForce *= k;
        m_sumVertForce *= k;
        m_sumAlignMom *= k;
        m_sumCamber *= k;
    }

    /// <summary>Sets the tyre's grip to 0, so that a driven wheel spins freely.</summary>
    public void SetFrictionForBurnout()
    {
        _frictionCache = m_pacejka.FricMult;
        m_pacejka.FricMult = Fix64.Zero;
    }

    public void RestoreFriction()
    {
        if (_frictionCache is not { } friction)
            return;
        m_pacejka.FricMult = friction;
        _frictionCache = null;
    }

    private void UpdateABS()
    {
        bool locks = Fix64.Abs(m_w) < Fix64.Abs(m_w0) - FConst.F2 && Fix64.Abs(m_sr) > Fix64.One;
        m_brakeTorque = m_car.m_useABS && locks ? Fix64.Zero : m_wantBrakeTorque;
    }

    private void FindRoad_Advanced()
    {
        UpdateRoadDist_Advanced();
        UpdatePhysGroundMatrix_Advanced();
    }

    private void ApplyRoadForces_Advanced(Fix64 dt, Fix64 invDt)
    {
        IntegrateVertical_Advanced(dt, invDt);
        if (!m_isTouch)
            return;
        CalcFriction_Advanced(dt, invDt);
        CalcFrictionDig(dt, invDt);
    }
}
