using FixMath;

namespace Vyro.Internal;

/// <summary>
/// The tyre of one wheel: takes load, slips and camber in SI units and gives the forces of the contact. The slips at
/// which the forces peaked are carried from one computation to the next.
/// </summary>
public sealed partial class Pacejka
{
    private readonly Wheel m_wheel;
    private readonly Fix64[] m_surfParam = new Fix64[Enum.GetValues<SurfaceType>().Length];

    public PacejkaParams m_params;

    public Pacejka(Wheel wheel)
    {
        m_wheel = wheel;
        m_params.Init();
        SetType(TyreType.Sport, m_params.m_width, m_params.m_prof, FConst.F0_3);
    }

    public TyreType TyreType { get; private set; }
    public Fix64 Width => m_params.m_width;
    public Fix64 Prof => m_params.m_prof;

    /// <summary>Radians.</summary>
    public Fix64 Camber { set => m_params.m_camber = value * Fix64.Rad2Deg; }

    /// <summary>Radians.</summary>
    public Fix64 SlipAngle { set => m_params.m_slipAngle = value * Fix64.Rad2Deg; }

    /// <summary>As a fraction: 1 is a wheel that turns twice as fast as it rolls.</summary>
    public Fix64 SlipRatio { set => m_params.m_slipRatio = value * FConst.F100; }

    /// <summary>Newtons.</summary>
    public Fix64 NormalForce
    {
        set
        {
            m_params.m_Fz = value * FConst.F0_001;
            m_params.m_FzSquare = m_params.m_Fz * m_params.m_Fz;
        }
    }

    public Fix64 Fx => m_params.m_Fx;
    public Fix64 Fy => m_params.m_Fy;

    /// <summary>Computed on demand, because the car's forces do not depend on it.</summary>
    public Fix64 Mz => m_params.CalcMz();

    public Fix64 SA => m_params.m_sa;
    public Fix64 SR => m_params.m_sr;
    public Fix64 SAVolume => m_params.m_saVol;
    public Fix64 SRVolume => m_params.m_srVol;

    public Fix64 BestSlipAngle
    {
        get => m_params.m_bestSlipAngle;
        set => m_params.m_bestSlipAngle = value;
    }

    public Fix64 BestSlipRatio
    {
        get => m_params.m_bestSlipRatio;
        set => m_params.m_bestSlipRatio = value;
    }

    public Fix64 FricMult
    {
        get => m_params.m_fricMult;
        set => m_params.m_fricMult = value;
    }

    /// <summary>Static friction of the tyre, independent of the surface.</summary>
    public Fix64 MuStatLong => Fix64.Max((m_params.b1 * m_params.m_Fz + m_params.b2) * FConst.F0_001, FConst.F0_1);

    /// <inheritdoc cref="MuStatLong"/>
    public Fix64 MuStatLat => Fix64.Max((m_params.a1 * m_params.m_Fz + m_params.a2) * FConst.F0_001, FConst.F0_1);

    public void CalcForces(BaseRoadMaterial mat)
    {
        Fix64 friction = m_surfParam[(int)mat.SurfaceType] * mat.Friction * m_params.m_fricMult;
        // A fast tread grips less: a fifth of a percent for each metre a second.
        Fix64 tread = Fix64.Abs(m_wheel.m_w * m_wheel.m_radius);
        Fix64 k = Fix64.Max(FConst.F1_02 - tread * FConst.F0_002, FConst.F0_9);
        m_params.PacejkaCalcForces(friction, k, mat.SurfaceType is SurfaceType.Sand or SurfaceType.Grass);
    }

    /// <inheritdoc cref="PacejkaParams.PacejkaCombineForcesCombinator"/>
    public void CombineForcesCombinator(
        Fix64 Fx, Fix64 Fy, Fix64Vector3 tarVel, Fix64Vector3 fwdDir, Fix64Vector3 rightDir, Fix64 wr)
    {
        m_params.PacejkaCombineForcesCombinator(Fx, Fy, tarVel, fwdDir, rightDir, wr);
        HasSlid = true;
    }
}
