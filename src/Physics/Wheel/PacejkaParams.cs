using FixMath;

namespace Vyro.Internal;

/// <summary>
/// The magic formula y = D·sin(C·atan(B·(1 − E)·x + E·atan(B·x))) with its coefficients, its inputs and what one
/// computation leaves for the next. Load in kilonewtons, slip ratio in percent, angles in degrees, forces in newtons.
/// </summary>
public struct PacejkaParams
{
    /// <summary>Grip multiplier of the tyre; 0 while a burnout frees the wheel.</summary>
    public Fix64 m_fricMult;

    /// <summary>Tyre width in millimetres.</summary>
    public Fix64 m_width;

    /// <summary>Height of the sidewall in percent of the width.</summary>
    public Fix64 m_prof;

    // Lateral force. a9 and a10 belong to the set, though no formula here needs them; so do b9 to b12 below.
    public Fix64 a0, a1, a2, a3, a4, a5, a6, a7, a8, a9, a10, a111, a112;

    // Longitudinal force; b2 is the property below.
    public Fix64 b0, b1, b3, b4, b5, b6, b7, b8, b9, b10, b11, b12;
    private Fix64 _b2, _halfB2;

    // Aligning moment.
    public Fix64 c0, c1, c2, c3, c4, c5, c6, c7, c8, c9, c10, c11, c12, c13, c14, c15, c16, c17;

    // Values of b0 and b2 once the tyre slides: straight ahead and fully sideways.
    public Fix64 m_b0Front, m_b2Front, m_b0Side, m_b2Side;

    private Fix64 _scale;

    /// <summary>Inputs of the next computation. Combined slip replaces the two slips.</summary>
    public Fix64 m_camber, m_slipAngle, m_slipRatio, m_Fz, m_FzSquare;

    /// <summary>Results: longitudinal and lateral force, aligning moment.</summary>
    public Fix64 m_Fx, m_Fy, m_Mz;

    /// <summary>Slips at which the forces peaked last time; the next computation measures its slips in them.</summary>
    public Fix64 m_bestSlipRatio, m_bestSlipAngle;

    /// <summary>Loudness of the slide, 0 to 1.5.</summary>
    public Fix64 m_srVol, m_saVol;

    /// <summary>Slip angle and slip ratio of the last computation, in units of the best slips.</summary>
    public Fix64 m_sa, m_sr;

    // A wheel that spins on a standing car has slips in the millions of percent. Their squares must not saturate, or
    // the two shares of the force add up to far more than one.
    private static Fix64 MaxNormalisedSlip => new(30000);

    /// <summary>Load above which the peak factors depend on the load. The setter multiplies its value by 1.5.</summary>
    public Fix64 m_scale
    {
        readonly get => _scale;
        set => _scale = value * FConst.F1_5;
    }

    /// <summary>Peak factor of the longitudinal force, which never falls below half of it.</summary>
    public Fix64 b2
    {
        readonly get => _b2;
        set
        {
            _b2 = value;
            _halfB2 = value * FConst.F0_5;
        }
    }

    public void Init()
    {
        this = default;
        m_fricMult = Fix64.One;
        m_width = new Fix64(225);
        m_prof = new Fix64(45);
        m_bestSlipRatio = m_bestSlipAngle = FConst.F10;
    }

    /// <summary>Computes both forces for the current inputs.</summary>
    /// <param name="friction">Grip of tyre and surface together.</param>
    /// <param name="k">Share of the grip that is left at the tyre's speed.</param>
    public void PacejkaCalcForces(Fix64 friction, Fix64 k, bool sandOrGrass)
    {
        m_sr = Fix64.Clamp(m_slipRatio / m_bestSlipRatio, -MaxNormalisedSlip, MaxNormalisedSlip);
        m_sa = Fix64.Clamp(m_slipAngle / m_bestSlipAngle, -MaxNormalisedSlip, MaxNormalisedSlip);
        Fix64 combined = Fix64.Sqrt(m_sr * m_sr + m_sa * m_sa);

        m_srVol = m_saVol = combined <= FConst.F0_9
            ? Fix64.Zero
            : Fix64.Min((combined - FConst.F0_9) * FConst.F0_7, FConst.F1_5);

        bool sliding = combined > Fix64.One;
        if (sliding)
        {
            // Each slip moves to the same distance beyond its own peak.
            m_slipAngle = WithSignOf(m_sa, m_bestSlipAngle * combined);
            m_slipRatio = WithSignOf(m_sr, m_bestSlipRatio * combined);
        }

        CalcFx(friction, k, sandOrGrass);
        CalcFy(friction, k, sandOrGrass);

        if (sliding)
        {
            Fix64 inverse = Fix64.One / combined;
            m_Fx *= Fix64.Abs(m_sr) * inverse;
            m_Fy *= Fix64.Abs(m_sa) * inverse;
        }
    }

    public Fix64 CalcFx(Fix64 friction, Fix64 k, bool sandOrGrass)
    {
        Fix64 peak = _b2;
        if (!sandOrGrass)
        {
            if (m_Fz >= _scale)
            {
                Fix64 lean = Fix64.Clamp(-m_sa, -Fix64.One, Fix64.One);
                Fix64 camber = Fix64.Min(Fix64.Abs(m_camber - (lean + lean)), FConst.F10);
                peak = _b2 + b1 * (Fix64.One + camber * FConst.F0_025) * (m_Fz - _scale);
            }
            peak = Fix64.Max(peak, _halfB2);
        }

        Fix64 D = peak * friction * k * m_Fz;
        Fix64 C = b0;
        Fix64 B = HasPeak(C, D)
            ? (b3 * m_FzSquare + b4 * m_Fz) * Fix64.Exp(-b5 * m_Fz) / (C * D)
            : FConst.F100000;
        Fix64 E = b6 * m_FzSquare + b7 * m_Fz + b8;

        m_Fx = D * Shape(B, C, E, Fix64.Clamp(m_slipRatio, -FConst.F100, FConst.F100));
        if (C != Fix64.Zero)
            m_bestSlipRatio = CalcBestSlip(B, C, E, Fix64.Zero);
        return m_Fx;
    }

    public Fix64 CalcFy(Fix64 friction, Fix64 k, bool sandOrGrass)
    {
        Fix64 peak;
        if (sandOrGrass)
            peak = -a1 * m_Fz + a2;
        else
            peak = Fix64.Max(m_Fz < _scale ? a2 : a1 * (m_Fz - _scale) + a2, a2 * FConst.F0_5);

        Fix64 D = peak * friction * k * m_Fz;
        Fix64 C = a0;
        Fix64 E = a6 * m_Fz + a7;
        Fix64 B = HasPeak(C, D) && Fix64.Abs(a4) > FConst.F0_001
            ? a3 * Fix64.Sin(FConst.F2 * Fix64.Atan(m_Fz / a4)) * (Fix64.One - a5 * Fix64.Abs(m_camber)) / (C * D)
            : FConst.F100000;
        Fix64 shift = a8 * m_camber;
        Fix64 camberForce = (a111 * m_Fz + a112) * EffectiveCamber(m_camber, m_slipAngle) * m_Fz;

        m_Fy = D * Shape(B, C, E, m_slipAngle + shift) + camberForce;
        m_bestSlipAngle = CalcBestSlip(B, C, E, shift);
        return m_Fy;
    }

    public Fix64 CalcMz()
    {
        Fix64 camber = Fix64.Abs(m_camber);
        Fix64 C = c0;
        Fix64 D = c1 * m_FzSquare + c2 * m_Fz;
        Fix64 B = HasPeak(C, D)
            ? (c3 * m_FzSquare + c4 * m_Fz) * (Fix64.One - c6 * camber) * Fix64.Exp(-c5 * m_Fz) / (C * D)
            : FConst.F100000;
        Fix64 E = (c7 * m_FzSquare + c8 * m_Fz + c9) * (Fix64.One - c10 * camber);
        Fix64 shift = c11 * m_camber + c12 * m_Fz + c13;
        Fix64 offset = (c14 * m_FzSquare + c15 * m_Fz) * m_camber + c16 * m_Fz + c17;

        m_Mz = D * Shape(B, C, E, m_slipAngle + shift) + offset;
        return m_Mz;
    }

    /// <summary>
    /// Returns the slip at which the formula peaks, where C·atan(…) is a quarter turn. Two fixed-point iterations
    /// are accurate enough, because the result only scales the next computation.
    /// </summary>
    public static Fix64 CalcBestSlip(Fix64 B, Fix64 C, Fix64 E, Fix64 shift)
    {
        if (B == Fix64.Zero || C == Fix64.Zero || E == Fix64.One)
            return FConst.F0_001;

        Fix64 target = Fix64.Tan(Fix64.HalfPi / C);
        Fix64 slope = B * (Fix64.One - E);
        Fix64 slip = FConst.F10;
        for (int round = 0; round < 2; round++)
            slip = (target - E * Fix64.Atan(B * (slip + shift)) - shift * slope) / slope;
        return Fix64.Clamp(slip, FConst.F0_001, FConst.F20);
    }

    /// <summary>
    /// Aligns the force of a tyre beyond its peak with the direction in which it slides, while each component keeps its
    /// sign. Also sets b0 and b2 to the values of a sliding tyre, for the next computation.
    /// </summary>
    /// <param name="tarVel">Velocity of the contact in the plane of the ground.</param>
    /// <param name="wr">Speed of the tread around the wheel.</param>
    public void PacejkaCombineForcesCombinator(
        Fix64 Fx, Fix64 Fy, Fix64Vector3 tarVel, Fix64Vector3 fwdDir, Fix64Vector3 rightDir, Fix64 wr)
    {
        Fix64 sideways = Fix64.Max(Fix64.Min(Fix64.Abs(m_sa), FConst.F2) - Fix64.One, Fix64.Zero);
        b0 = Blend(m_b0Front, m_b0Side, sideways);
        b2 = Blend(m_b2Front, m_b2Side, sideways);

        m_Fx = Fx;
        m_Fy = Fy;
        if (Fix64.Sqrt(m_sr * m_sr + m_sa * m_sa) <= Fix64.One)
            return;

        Fix64 along = Fix64.Abs(Fix64Vector3.Dot(fwdDir, tarVel) - wr);
        Fix64 across = Fix64.Abs(Fix64Vector3.Dot(rightDir, tarVel));
        Fix64 speed = Fix64.Sqrt(along * along + across * across);
        if (speed < FConst.F0_001)
            return;

        Fix64 force = Fix64.Sqrt(Fx * Fx + Fy * Fy);
        Fix64 inverse = Fix64.One / speed;
        m_Fx = WithSignOf(Fx, force * (along * inverse));
        m_Fy = WithSignOf(Fy, force * (across * inverse));
    }

    // A flat curve has no peak. Its stiffness is then treated as infinite.
    private static bool HasPeak(Fix64 C, Fix64 D) => Fix64.Abs(C * D) > FConst.F0_001;

    private static Fix64 Shape(Fix64 B, Fix64 C, Fix64 E, Fix64 x) =>
        Fix64.Sin(C * Fix64.Atan(B * (Fix64.One - E) * x + E * Fix64.Atan(B * x)));

    /// <summary>
    /// Returns the effective camber. If it leans with the slip, it counts half. Otherwise
    /// it counts in full up to 2 degrees, and decreases again beyond.
    /// </summary>
    private static Fix64 EffectiveCamber(Fix64 camber, Fix64 slipAngle)
    {
        int lean = Fix64.Sign(camber), slip = Fix64.Sign(slipAngle);
        if (lean == slip)
            return camber * FConst.F0_5;
        if (slip > 0 && camber < -FConst.F2)
            return -FConst.F4 - camber;
        if (slip < 0 && camber > FConst.F2)
            return FConst.F4 - camber;
        return camber;
    }

    // Blending equal values must return exactly that value, because a restored tyre takes b0 and b2 from their front values.
    private static Fix64 Blend(Fix64 front, Fix64 side, Fix64 sideways) =>
        front == side ? front : front * (Fix64.One - sideways) + side * sideways;

    private static Fix64 WithSignOf(Fix64 sign, Fix64 magnitude) => sign < Fix64.Zero ? -magnitude : magnitude;
}
