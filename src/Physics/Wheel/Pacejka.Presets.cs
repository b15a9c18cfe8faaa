using FixMath;

namespace Vyro.Internal;

/// <summary>
/// Coefficients of the five tyres. They follow the tyre's size in two ways: through a size factor that is 1 for 225 mm
/// on a wheel of 0.27 m, and through a blend between four tyres that were measured.
/// </summary>
public sealed partial class Pacejka
{
    private Fix64 _presetB0;
    private Fix64 _presetB2;

    /// <summary>
    /// Whether the tyre has slid since its preset was set. The first slide changes b0 and
    /// b2 permanently, so a snapshot stores only this flag instead of them.
    /// </summary>
    public bool HasSlid { get; private set; }

    /// <param name="width">Millimetres.</param>
    /// <param name="prof">Height of the sidewall in percent of the width.</param>
    /// <param name="r">Radius of the wheel in metres.</param>
    public void SetType(TyreType type, Fix64 width, Fix64 prof, Fix64 r)
    {
        TyreType = type;
        switch (type)
        {
            case TyreType.Sport: SetSport(width, prof, r); break;
            case TyreType.Racing: SetRacing(width, prof, r); break;
            case TyreType.Drag: SetDrag(width, prof, r); break;
            case TyreType.Snow: SetSnow(width, prof, r); break;
            case TyreType.AllSeason: SetAllSeason(width, prof, r); break;
            default: return;
        }
        _presetB0 = m_params.b0;
        _presetB2 = m_params.b2;
        HasSlid = false;
    }

    /// <summary>Sets b0 and b2 to their values before or after the first slide.</summary>
    public void RestoreSlid(bool hasSlid)
    {
        HasSlid = hasSlid;
        m_params.b0 = hasSlid ? m_params.m_b0Front : _presetB0;
        m_params.b2 = hasSlid ? m_params.m_b2Front : _presetB2;
    }

    private void SetSport(Fix64 width, Fix64 prof, Fix64 r)
    {
        Fix64 s = SetSize(width, prof, r);
        SetSurfaces(Fix64.One, FConst.F0_6, FConst.F0_6, FConst.F0_6, FConst.F0_25, FConst.F0_1);

        ref PacejkaParams p = ref m_params;
        p.a0 = FConst.F1_5;
        p.a1 = (Fix64)(-109) / s * (Fix64)0.99;
        p.a2 = (Fix64)1280;
        p.a3 = LerpParam(width, prof, 1910, 1910, 1910, 1910) * s;
        p.a4 = LerpParam(width, prof, 9, 9, 9, 9) * s;
        p.a6 = -FConst.F0_1 / s;
        p.a7 = -FConst.F0_1;

        p.b0 = Fix64.Zero;
        p.b1 = (Fix64)(-105) / s * (Fix64)0.99;
        p.b2 = LerpParam(width, prof, 1300, 1500, 1350, 1550);
        p.m_b0Front = p.m_b0Side = (Fix64)1.45;
        p.m_b2Front = p.m_b2Side = (Fix64)1300;
        p.b4 = LerpParam(width, prof, 350, 600, 550, 800);
        p.b6 = (Fix64)0.0034 / s / s;
        p.b7 = (Fix64)(-0.008) / s;
        p.b10 = Fix64.Zero;
        p.b11 = Fix64.Zero;
        p.b12 = Fix64.Zero;

        p.c0 = (Fix64)2.3;
        p.c1 = (Fix64)(-3.8);
        p.c2 = (Fix64)(-3.14);
        p.c3 = (Fix64)(-1.16);
        p.c4 = (Fix64)(-7.2);
        p.c5 = Fix64.Zero;
    }

    private void SetRacing(Fix64 width, Fix64 prof, Fix64 r)
    {
        Fix64 s = SetSize(width, prof, r);
        SetSurfaces(Fix64.One, FConst.F0_5, FConst.F0_4, FConst.F0_4, FConst.F0_2, FConst.F0_1);

        ref PacejkaParams p = ref m_params;
        p.a0 = (Fix64)1.6;
        p.a1 = (Fix64)(-85) / s;
        p.a2 = (Fix64)1550;
        p.a3 = (Fix64)1675 * s;
        p.a4 = (Fix64)7.5 * s;
        p.a6 = (Fix64)(-0.14) / s;
        p.a7 = (Fix64)0.14;

        p.b0 = (Fix64)1.4;
        p.b1 = (Fix64)(-80) / s;
        p.b2 = (Fix64)1700;
        p.m_b0Front = p.m_b0Side = (Fix64)1.55;
        p.m_b2Front = p.m_b2Side = (Fix64)1600;
        p.b4 = LerpParam(width, prof, 250, 400, 400, 600);
        p.b6 = (Fix64)0.007 / s / s;
        p.b7 = (Fix64)0.055 / s;
        p.b10 = (Fix64)0.26;
        p.b11 = (Fix64)(-86);
        p.b12 = Fix64.Zero;

        p.c0 = (Fix64)2.1;
        p.c1 = (Fix64)(-3.9);
        p.c2 = (Fix64)(-3.9);
        p.c3 = (Fix64)(-1.26);
        p.c4 = (Fix64)(-8.2);
        p.c5 = FConst.F0_025;
    }

    /// <summary>A racing tyre with a far higher and broader peak straight ahead.</summary>
    private void SetDrag(Fix64 width, Fix64 prof, Fix64 r)
    {
        SetRacing(width, prof, r);

        ref PacejkaParams p = ref m_params;
        Fix64 s = SizeFactor(width, r);
        p.a0 = (Fix64)1.8;
        p.a1 = (Fix64)(-80) / s;
        p.a2 = (Fix64)1900;
        p.b0 = (Fix64)1.9;
        p.b1 = (Fix64)(-180) / s;
        p.m_b0Front = p.m_b0Side = (Fix64)1.8;
        p.m_b2Front = p.m_b2Side = (Fix64)3000;
        p.b12 = (Fix64)350 / s;
    }

    private void SetSnow(Fix64 width, Fix64 prof, Fix64 r)
    {
        SetSport(width, prof, r);
        SetSurfaces(FConst.F0_7, FConst.F0_7, FConst.F0_7, FConst.F0_7, FConst.F0_3, FConst.F0_25);
    }

    private void SetAllSeason(Fix64 width, Fix64 prof, Fix64 r)
    {
        SetSport(width, prof, r);
        SetSurfaces(FConst.F0_8, FConst.F0_7, FConst.F0_7, FConst.F0_7, FConst.F0_3, FConst.F0_1);
    }

    private void SetSurfaces(Fix64 asphalt, Fix64 grass, Fix64 sand, Fix64 earth, Fix64 snow, Fix64 ice)
    {
        m_surfParam[(int)SurfaceType.Asphalt] = asphalt;
        m_surfParam[(int)SurfaceType.Grass] = grass;
        m_surfParam[(int)SurfaceType.Sand] = sand;
        m_surfParam[(int)SurfaceType.Earth] = earth;
        m_surfParam[(int)SurfaceType.Snow] = snow;
        m_surfParam[(int)SurfaceType.Ice] = ice;
    }

    /// <summary>Stores the size with the coefficients that all tyres share, and returns the size factor.</summary>
    private Fix64 SetSize(Fix64 width, Fix64 prof, Fix64 r)
    {
        ref PacejkaParams p = ref m_params;
        Fix64 s = SizeFactor(width, r);
        p.m_width = width;
        p.m_prof = prof;
        p.m_scale = s;

        p.a5 = (Fix64)0.013;
        p.a8 = (Fix64)0.019;
        p.a9 = (Fix64)(-0.019) / s;
        p.a10 = (Fix64)(-0.18) / s;
        p.a111 = (Fix64)(-11) / s;
        p.a112 = (Fix64)(-0.021);

        p.b3 = (Fix64)23.3 / s / s;
        p.b5 = Fix64.Zero;
        p.b8 = (Fix64)(-0.024);
        p.b9 = (Fix64)0.014 / s;

        p.c6 = Fix64.Zero;
        p.c7 = (Fix64)0.044;
        p.c8 = (Fix64)(-0.58);
        p.c9 = (Fix64)0.18;
        p.c10 = (Fix64)0.043;
        p.c11 = (Fix64)0.048;
        p.c12 = (Fix64)(-0.0035);
        p.c13 = (Fix64)(-0.18);
        p.c14 = (Fix64)0.14;
        p.c15 = (Fix64)(-1.029);
        p.c16 = (Fix64)0.27;
        p.c17 = (Fix64)(-1.1);
        return s;
    }

    private static Fix64 SizeFactor(Fix64 width, Fix64 r)
    {
        Fix64 reference = (Fix64)0.27;
        Fix64 radius = Fix64.Abs(r) < FConst.F0_01 ? reference : r;
        return radius / reference * (radius / reference) * (width / (Fix64)225);
    }

    /// <summary>
    /// Interpolates a coefficient between those of four tyres, which are 165 and 345 mm wide
    /// with sidewalls of 30 and 60 percent. Other sizes are extrapolated.
    /// </summary>
    private static Fix64 LerpParam(Fix64 width, Fix64 prof, int k165_60, int k345_60, int k165_30, int k345_30)
    {
        Fix64 wide = (width - (Fix64)165) / (Fix64)180;
        Fix64 high = (prof - (Fix64)30) / (Fix64)30;
        Fix64 prof60 = (Fix64.One - wide) * (Fix64)k165_60 + wide * (Fix64)k345_60;
        Fix64 prof30 = (Fix64.One - wide) * (Fix64)k165_30 + wide * (Fix64)k345_30;
        return (Fix64.One - high) * prof30 + high * prof60;
    }
}
