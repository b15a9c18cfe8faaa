using System.Numerics;
using FixMath;

namespace Vyro.Internal;

/// <summary>The tyre's visible and audible effects: skid marks, smoke and noise. None of them affects the car.</summary>
public sealed partial class Wheel
{
    private Fix64 m_saVol;
    private Fix64 m_srVol;
    private Fix64 m_tarSaVol;
    private Fix64 m_tarSrVol;

    public float saVol => (float)m_saVol;
    public float srVol => (float)m_srVol;
    public Vector3 smokeVelocity => (Vector3)m_smokeVel;

    public float GetSkidVolume()
    {
        const float FullLoad = 3000;
        float load = MathF.Min((float)m_sumVertForce.Length() / FullLoad, 2);
        return MathF.Min(load * 0.6f * (float)(m_saVol + m_srVol), 2);
    }

    public bool GetSmoke() =>
        m_isTouch &&
        Fix64.Abs(m_sr) + Fix64.Abs(m_sa) >= FConst.F4 &&
        (Fix64.Abs(m_w) >= FConst.F10 || Fix64.Abs(m_w0) >= FConst.F10) &&
        m_saVol + m_srVol >= FConst.F0_1;

    public bool GetPatch(out Vector3 left, out Vector3 right, out Vector3 cnt, out Vector3 n)
    {
        // The centre is taken from the wheel as it is drawn, so that effects stay attached to it.
        Fix64Vector3 lowest = Fix64Matrix4x4.GetOrigin(m_matrix) - m_physUp * m_radius;
        return GetPatch(m_target, m_tarNorm, lowest, out left, out right, out cnt, out n);
    }

    public bool GetMarkPatch(out Vector3 left, out Vector3 right, out Vector3 cnt, out Vector3 n) =>
        GetPatch(m_flatTarget, m_flatTarNorm, m_flatTarget, out left, out right, out cnt, out n);

    private bool GetPatch(
        Fix64Vector3 ground, Fix64Vector3 normal, Fix64Vector3 middle,
        out Vector3 left, out Vector3 right, out Vector3 cnt, out Vector3 n)
    {
        left = right = cnt = n = Vector3.Zero;
        if (!m_isTouch || !TryDirection(m_physFront, normal, out Fix64Vector3 forward))
            return false;
        if (!TryDirection(m_tarVel, normal, out Fix64Vector3 travel))
            travel = forward;

        // A tyre that slides sideways leaves a mark as wide as its contact is long.
        Fix64 straightness = Fix64.Abs(Fix64Vector3.Dot(forward, travel));
        Fix64 halfWidth = (straightness * FConst.F0_7 + FConst.F0_3) * m_width * FConst.F0_5;
        Fix64Vector3 side = Fix64Vector3.Cross(normal, travel) * halfWidth;
        left = (Vector3)(ground - side);
        right = (Vector3)(ground + side);
        cnt = (Vector3)middle;
        n = (Vector3)normal;
        return true;
    }

    /// <summary>Returns the direction of a vector along the ground; false if the vector is too short to have one.</summary>
    private static bool TryDirection(Fix64Vector3 v, Fix64Vector3 normal, out Fix64Vector3 direction)
    {
        direction = v - normal * Fix64Vector3.Dot(normal, v);
        Fix64 length = direction.Length();
        if (length < FConst.F0_001)
            return false;
        direction *= Fix64.One / length;
        return true;
    }

    private void CalcSound(Fix64 dt)
    {
        m_saVol = Follow(m_saVol, m_tarSaVol, FConst.F20 * dt);
        m_srVol = Follow(m_srVol, m_tarSrVol, FConst.F20 * dt);
    }

    private static Fix64 Follow(Fix64 value, Fix64 target, Fix64 step) =>
        target > value ? Fix64.Min(value + step, target) : Fix64.Max(value - step, target);
}
