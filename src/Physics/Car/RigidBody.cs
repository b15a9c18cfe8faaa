using System.Numerics;
using FixMath;

namespace Vyro.Internal;

/// <summary>
/// The sprung mass of a car. In every sub-step it gathers impulses (force × time) and turns them into velocity; once a
/// step it moves. Velocities and positions are in world space.
/// </summary>
/// <remarks>
/// The rows of <see cref="m_matrix"/> are the body's right, up and forward axes and its origin. On the strip forward
/// is the world's x and right its −z.
/// </remarks>
public sealed partial class RigidBody
{
    internal Fix64Matrix4x4 m_matrix = Fix64Matrix4x4.Identity;
    internal Fix64Matrix4x4 m_invMatrix;

    internal Fix64Vector3 m_v;
    internal Fix64Vector3 m_w;
    internal Fix64Vector3 m_a;

    internal Fix64Vector3 m_localCM;
    internal Fix64Vector3 m_worldCM;

    // Impulses collected in this sub-step.
    internal Fix64Vector3 m_extFdt;
    internal Fix64Vector3 m_extMFdt;

    // Velocities at the start of the step, impulses since then.
    private Fix64Vector3 m_oldV;
    private Fix64Vector3 m_oldW;
    private Fix64Vector3 m_totalFdt;
    private Fix64Vector3 m_totalMFdt;

    private Fix64 m_invMass;
    private Inertia m_inertia;
    private Fix64Matrix4x4 m_invInertia = Fix64Matrix4x4.Identity;
    private Fix64Matrix4x4 m_invInertiaWorld;

    private Fix64Matrix4x4? _matrixCache;
    private Fix64Vector3? _localCMCache;

    /// <summary>Setting it does not change how the body accelerates; <see cref="SetParams"/> does.</summary>
    public Fix64 Mass { get; set; }

    public Matrix4x4 matrix => (Matrix4x4)m_matrix;
    public Fix64Matrix4x4 fMatrix => m_matrix;
    public Fix64Matrix4x4 invMatrix => m_invMatrix;
    public Vector3 velocity => (Vector3)m_v;
    public Fix64Vector3 fVelocity => m_v;
    public Fix64Vector3 angularVelocity => m_w;

    /// <summary>Mean acceleration over the last step.</summary>
    public Fix64Vector3 accel => m_a;

    public Fix64Vector3 worldCenterMass => m_worldCM;

    /// <summary>In the body's frame. A new value takes effect at the next change of pose.</summary>
    public Vector3 LocalCenterMass
    {
        get => (Vector3)m_localCM;
        set => m_localCM = (Fix64Vector3)value;
    }

    public void SetParams(in RigidBodyDesc desc)
    {
        Mass = desc.mass;
        m_invMass = Fix64.One / desc.mass;
        SetInertia(desc.inertia);
        m_localCM = desc.localCenterMass;
        m_v = desc.velocity;
        m_w = desc.angularVelocity;
        SetMatrix(desc.localToWorldMatrix);
    }

    /// <summary>Sets the moments of inertia. The products of inertia are stored, but have no effect on the simulation.</summary>
    public void SetInertia(Inertia inertia)
    {
        m_inertia = inertia;
        m_invInertia.M11 = Fix64.One / inertia.Ixx;
        m_invInertia.M22 = Fix64.One / inertia.Iyy;
        m_invInertia.M33 = Fix64.One / inertia.Izz;
        m_invInertiaWorld = m_invInertia;
    }

    public void SetMatrix(Matrix4x4 pose) => SetMatrix((Fix64Matrix4x4)pose);

    public void SetMatrix(in Fix64Matrix4x4 pose)
    {
        m_matrix = pose;
        Fix64Matrix4x4.Invert(m_matrix, out m_invMatrix);
        m_worldCM = Fix64Matrix4x4.MultiplyPoint3x4(m_matrix, m_localCM);
        m_invInertiaWorld = Fix64Matrix4x4.MatrixMultiply3x3(
            Fix64Matrix4x4.MatrixMultiply3x3(m_matrix, m_invInertia), m_invMatrix);
    }

    /// <summary>Saves the pose for <see cref="RestoreMatrix"/>, while an effect shakes the body.</summary>
    public Matrix4x4 CacheAndGetMatrix()
    {
        _matrixCache = m_matrix;
        return matrix;
    }

    public void RestoreMatrix()
    {
        if (_matrixCache is { } pose)
            SetMatrix(pose);
        _matrixCache = null;
    }

    public Vector3 CacheAndGetLocalCenterMass()
    {
        _localCMCache = m_localCM;
        return LocalCenterMass;
    }

    public void RestoreLocalCenterMass()
    {
        m_localCM = _localCMCache ?? m_localCM;
        _localCMCache = null;
    }

    /// <summary>Returns the velocity of a point that is fixed to the body.</summary>
    public Fix64Vector3 GetVelocity(Fix64Vector3 pos) => m_v + Fix64Vector3.Cross(m_w, pos - m_worldCM);

    public void StoreVelocity()
    {
        m_oldV = m_v;
        m_oldW = m_w;
    }

    public void CalcAccel(Fix64 inv_dt) => m_a = (m_v - m_oldV) * inv_dt;

    /// <summary>Adds an impulse through the centre of mass.</summary>
    public void AddExtForce(Fix64Vector3 Fdt) => m_extFdt += Fdt;

    public void AddExtForce(Fix64Vector3 pos, Fix64Vector3 Fdt)
    {
        m_extFdt += Fdt;
        m_extMFdt += Fix64Vector3.Cross(pos - m_worldCM, Fdt);
    }

    public void AddExtTorque(Fix64Vector3 Tdt) => m_extMFdt += Tdt;

    public void GetExtForce(out Fix64Vector3 Fdt) => Fdt = m_extFdt;

    /// <summary>Returns the impulses of the step so far.</summary>
    public void GetTotals(out Fix64Vector3 Fdt, out Fix64Vector3 MFdt) => (Fdt, MFdt) = (m_totalFdt, m_totalMFdt);

    public void ClearTotals() => m_totalFdt = m_totalMFdt = m_extFdt = m_extMFdt = Fix64Vector3.Zero;

    public void ClearExternals()
    {
        m_totalFdt += m_extFdt;
        m_totalMFdt += m_extMFdt;
        m_extFdt = m_extMFdt = Fix64Vector3.Zero;
    }

    public void SolveEuler_Velocity(Fix64Vector3 Fdt, Fix64Vector3 MFdt)
    {
        m_v += Fdt * m_invMass;
        m_w += Fix64Matrix4x4.MultiplyVector(m_invInertiaWorld, MFdt);
    }

    public void SolveEuler_VelocityExt()
    {
        SolveEuler_Velocity(m_extFdt, m_extMFdt);
        ClearExternals();
    }

    /// <summary>Moves the body by the mean of its velocities at the start and the end of the step.</summary>
    public void SolveEuler_Position(Fix64 dt)
    {
        m_worldCM += (m_oldV + m_v) * FConst.F0_5 * dt;
        Fix64Vector3 turn = (m_oldW + m_w) * FConst.F0_5 * dt;

        // A small rotation changes every axis by its cross product with the rotation vector.
        Fix64Matrix4x4 change = Fix64Matrix4x4.MatrixMultiply3x3(Fix64Matrix4x4.CrossProductMatrix(-turn), m_matrix);
        Fix64Matrix4x4 pose = Fix64Matrix4x4.MatrixOrthonormalize(Fix64Matrix4x4.MatrixAdd3x3(m_matrix, change));
        pose.Translation = m_worldCM - Fix64Matrix4x4.MultiplyVector(pose, m_localCM);
        SetMatrix(pose);
    }
}
