using FixMath;

namespace Vyro.Internal;

/// <summary>The wheel's contact with the road in this step.</summary>
public sealed partial class Wheel
{
    // How far the ray reaches below the lowest position of the tyre.
    private static readonly Fix64 max_disp = (Fix64)0.99915f;

    private static readonly BaseRoadMaterial sm_defaultMaterial = new DefaultMaterial();

    private RayTraceInfo m_rayTraceInfo;
    private bool m_rayTraceResult;

    // The contact on the flat road, and on the road with the bumps of its material.
    private Fix64Vector3 m_flatTarget;
    private Fix64Vector3 m_flatTarNorm;
    private Fix64Vector3 m_target;
    private Fix64Vector3 m_tarNorm;
    private Fix64 m_curRoadDist = FConst.F0_7;

    // Whether the ground is soft, and how far it reaches above the lowest point of the tyre.
    private bool m_dig;
    private Fix64 m_disp;

    private BaseRoadMaterial? m_physmat;
    private bool m_isTouch;
    private bool _prevIsTouch;

    public RayTraceInfo LastRayTraceResult => m_rayTraceInfo;
    public bool IsTouch => m_isTouch;

    public bool HasPatch() => m_isTouch;

    public bool GetUserData(out int userData)
    {
        userData = m_isTouch ? m_rayTraceInfo.userData : 0;
        return m_isTouch;
    }

    public bool GetRayTracePoints(out Fix64Vector3 p1, out Fix64Vector3 p2)
    {
        m_rayTraceResult = false;
        p1 = p2 = Fix64Vector3.Zero;
        if (!m_enabled)
            return false;

        UpdateTopMatrix();
        p1 = m_topOrigin;
        p2 = p1 - m_topUp * (m_maxRadius + m_maxSpringLen + max_disp);
        return true;
    }

    public void SetRayTraceResult(bool result, RayTraceInfo info)
    {
        m_rayTraceResult = result;
        m_rayTraceInfo = result ? info : default;
    }

    /// <summary>Resets the contact of the last step. Returns false if the ray has not hit the road.</summary>
    private bool ClearContact()
    {
        m_tarSaVol = m_tarSrVol = Fix64.Zero;
        m_physmat = null;
        m_isTouch = m_dig = false;
        m_longtitudeForce = Fix64.Zero;
        m_radius = m_maxRadius;
        if (m_rayTraceResult)
            (m_flatTarget, m_flatTarNorm) = (m_rayTraceInfo.target, m_rayTraceInfo.normal);
        return m_rayTraceResult;
    }

    private void UpdateRoadDist_Advanced()
    {
        if (!ClearContact())
            return;

        BaseRoadMaterial material = m_rayTraceInfo.material ?? sm_defaultMaterial;
        Fix64 bump = TiltByBumps(material);

        Fix64Vector3 down = -m_topUp;
        Fix64Vector3 ground = m_flatTarget - down * bump;
        Fix64 distance = Fix64Vector3.Dot(down, ground - m_topOrigin);
        bool withinReach = distance <= m_maxSpringLen + m_maxRadius;

        m_dig = material.SurfaceType is SurfaceType.Sand or SurfaceType.Grass;
        if (m_dig)
        {
            // The tyre sinks in. It only touches ground that reaches it at the current length of the spring.
            m_curRoadDist = distance + FConst.F0_05;
            m_target = m_topOrigin + down * m_curRoadDist;
            m_disp = CurSpringLen + m_maxRadius - distance;
            m_isTouch = withinReach && m_disp >= Fix64.Zero;
        }
        else
        {
            m_curRoadDist = distance;
            m_target = ground;
            m_isTouch = withinReach;
        }
        if (m_isTouch)
            m_physmat = material;
    }

    /// <summary>Returns the height of the road's bumps at the contact, and tilts its normal by their slope.</summary>
    private Fix64 TiltByBumps(BaseRoadMaterial material)
    {
        Fix64 height = material.BumpMin;
        m_tarNorm = m_flatTarNorm;
        if (material.BumpMax != material.BumpMin)
        {
            Fix64 x = m_flatTarget.X, z = m_flatTarget.Z;
            height = BumpHeight(material, x, z);
            Fix64Vector3 slope = NormalizeOrZero(new(
                height - BumpHeight(material, x + FConst.F0_01, z),
                height - BumpHeight(material, x, z + FConst.F0_01),
                FConst.F0_005));
            m_tarNorm += new Fix64Vector3(slope.X, Fix64.Zero, slope.Y);
        }
        m_tarNorm = NormalizeOrZero(m_tarNorm);
        return height;
    }

    private static Fix64 BumpHeight(BaseRoadMaterial material, Fix64 x, Fix64 z) => DispMap.Shared.GetValue(
        x, z, material.BumpMin, material.BumpMax, Fix64.Zero, Fix64.Zero, material.BumpScale, material.BumpScale);

    private static Fix64Vector3 NormalizeOrZero(Fix64Vector3 v) =>
        v == Fix64Vector3.Zero ? v : Fix64Vector3.Normalize(v);
}
