using System.Numerics;
using FixMath;

namespace Vyro.Internal;

/// <summary>The suspension between road and car: an elastic tyre, then spring, damper, anti-roll bar and the two stops.</summary>
public sealed partial class Wheel
{
    // The damper changes its rate at this speed.
    private static Fix64 DamperKnee => FConst.F0_1;

    private Fix64 m_maxSpringLen = FConst.F0_2;
    private Fix64 m_springCoef = (Fix64)10000;
    private Fix64 m_slowBump = (Fix64)2000;
    private Fix64 m_fastBump = (Fix64)1000;
    private Fix64 m_slowRebound = (Fix64)4000;
    private Fix64 m_fastRebound = (Fix64)1000;
    private Fix64 m_camberFixed;

    // Length of the spring: 0 is full compression, the travel is full extension. The speed is positive towards the body.
    internal Fix64 CurSpringLen;
    private Fix64 m_damperSpeed;

    // Set by the car: the force of the anti-roll bar, and the share of the tyre's longitudinal force that loads
    // the spring. The latter models the suspension's anti-dive and anti-squat geometry.
    internal Fix64 ExtStabForce;
    internal Fix64 m_suspKLong;

    // Camber in degrees: from the tilt of a rigid axle, added towards full compression, added towards full extension.
    internal Fix64 CamberSusp;
    internal Fix64 CamberAddTop = -FConst.F3;
    internal Fix64 CamberAddDown = FConst.F5;

    private Fix64 m_tyreSpring;
    private Fix64 m_tyreAbsorb;

    // Normal impulse of the tyre in the last sub-step, and the velocity of its contact.
    private Fix64Vector3 m_FNdt;
    private Fix64Vector3 m_tarVel;

    private Fix64 CurrentCamber
    {
        get
        {
            if (!Car.extended)
                return Fix64.Zero;
            Fix64 extension = CurSpringLen / m_maxSpringLen;
            return CamberSusp + m_camberFixed + CamberAddDown * extension + CamberAddTop * (Fix64.One - extension);
        }
    }

    private void IntegrateVertical_Advanced(Fix64 dt, Fix64 inv_dt)
    {
        RigidBody body = m_car.m_body;
        Fix64 mountSpeed = m_isTouch ? Fix64Vector3.Dot(m_tarNorm, body.GetVelocity(m_topOrigin)) : Fix64.Zero;
        m_curRoadDist += mountSpeed * dt;

        Fix64 tyre = m_isTouch ? CompressTyre() : Fix64.Zero;
        Fix64 spring = SpringForce();
        Fix64 suspension;
        if (CurSpringLen <= Fix64.Zero)
        {
            // At the stop the wheel carries the body directly.
            CurSpringLen = Fix64.Zero;
            suspension = spring - Fix64.Max(tyre + spring, Fix64.Zero);
        }
        else
        {
            suspension = spring + DamperForce(m_damperSpeed - mountSpeed);
        }

        m_damperSpeed += (suspension + tyre) * m_invMass * dt;
        CurSpringLen -= (m_damperSpeed - mountSpeed) * dt;
        if (CurSpringLen > m_maxSpringLen)
        {
            // The wheel hangs from the body and exerts no force on it.
            CurSpringLen = m_maxSpringLen;
            m_damperSpeed = mountSpeed;
            suspension = tyre = Fix64.Zero;
        }

        if (m_isTouch)
        {
            Fix64 slant = Fix64Vector3.Dot(m_tarNorm, m_topUp);
            m_FNdt = m_tarNorm * (tyre * dt * slant);
            m_sumVertForce += m_FNdt * inv_dt;
            body.AddExtForce(m_target, m_tarNorm * (-suspension * slant * dt));
        }
        else
        {
            m_FNdt = Fix64Vector3.Zero;
            body.AddExtForce(m_physOrigin, m_topUp * (-suspension * dt));
        }
        if (Car.extended)
            ApplySpinTorque(body, dt);
    }

    /// <summary>Returns the force of the compressed tyre. A tyre that is not compressed loses contact for this sub-step.</summary>
    private Fix64 CompressTyre()
    {
        m_radius = m_curRoadDist - CurSpringLen;
        Fix64 deflection = m_maxRadius - m_radius;
        m_isTouch = deflection > FConst.F0_0001;
        if (!m_isTouch)
            return Fix64.Zero;

        m_tarVel = m_car.m_body.GetVelocity(m_target);
        if (Car.extended)
            m_tarVel += m_steerVelocity;

        // Centrifugal force adds to the pressure of a spinning tyre.
        Fix64 pressure = (Car.extended ? m_tyrePressure : DefaultPressure) +
            FConst.F0_1 * m_mass * m_w * m_w * m_maxRadius / (Fix64.TwoPi * m_maxRadius * m_width);
        m_tyreSpring = FConst.F0_5 * m_width * pressure / m_tyreThickness;
        m_tyreAbsorb = m_tyreSpring * FConst.F0_01;

        Fix64 speed = -m_damperSpeed;
        if (m_deformOffset != Fix64.Zero)
            speed += Fix64.Cos(m_rollAngle) * m_deformOffset * m_w;
        return m_tyreSpring * Fix64.Min(deflection, m_tyreThickness) + speed * m_tyreAbsorb;
    }

    /// <summary>Returns the spring's force, which is negative while it pushes the wheel away from the body.</summary>
    private Fix64 SpringForce() =>
        m_springCoef * (CurSpringLen - m_maxSpringLen) + ExtStabForce + m_longtitudeForce * m_suspKLong;

    /// <param name="speed">Positive while the spring shortens.</param>
    private Fix64 DamperForce(Fix64 speed)
    {
        if (speed > Fix64.Zero)
        {
            return speed < DamperKnee
                ? -speed * m_slowBump
                : -(speed - DamperKnee) * m_fastBump - DamperKnee * m_slowBump;
        }
        return speed > -DamperKnee
            ? -speed * m_slowRebound
            : -(speed + DamperKnee) * m_fastRebound + DamperKnee * m_slowRebound;
    }

    /// <summary>Applies the gyroscopic torque of a spinning wheel, and the reaction to its acceleration.</summary>
    private void ApplySpinTorque(RigidBody body, Fix64 dt)
    {
        Fix64 momentum = m_mass * m_radius * m_radius * FConst.F0_7 * Fix64.Abs(m_w);
        Fix64Vector3 across = body.m_w - m_topRight * Fix64Vector3.Dot(body.m_w, m_topRight);
        Fix64Vector3 torque = across * -momentum + m_topRight * (m_inertia * m_eps * FConst.RhValue);
        body.AddExtTorque(torque * dt);
    }

    private void UpdateRollAngle(Fix64 dt)
    {
        m_rollAngle += m_w * dt;
        if (m_isTouch)
        {
            m_rollTyreAngle += m_w0 * dt;
        }
        else
        {
            m_rollTyreAngle = m_rollAngle;
            m_sideTyreOffset = m_sideOffset;
        }
        MathExt.NormalizeAngles(ref m_rollAngle, ref m_rollTyreAngle);
        MathExt.NormalizeAngles(ref m_sideOffset, ref m_sideTyreOffset);
    }

    public bool GetDeform(
        out Vector3 patchCnt, out Vector3 latDeformVec, out Vector3 longDeformVec, out Plane vertDeformPlane)
    {
        patchCnt = latDeformVec = longDeformVec = Vector3.Zero;
        vertDeformPlane = default;
        return false;
    }
}
