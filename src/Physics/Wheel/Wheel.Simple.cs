/*
 * Computes the contact, suspension and friction of a wheel whose car has m_simple set. Once a
 * step, FindRoad_Simple measures the distance to the road and places the wheel's frame; in every
 * sub-step, ApplyRoadForces_Simple first finds the vertical load and then the friction that this
 * load allows. The two halves share the contact fields, m_curRoadDist and m_FNdt, so their order
 * must stay. Spring and damper forces come from the same methods as in the advanced model.
 */
using FixMath;

namespace Vyro.Internal;

/// <summary>
/// A simplified wheel for background cars: rigid on the road, without bumps, camber or caster. The
/// tyre's force is proportional to its slip, up to one limit for all directions.
/// </summary>
public sealed partial class Wheel
{
    // Friction coefficient of the tyre, and the load beyond which it gains nothing.
    private static Fix64 SimpleGrip => FConst.F1_2;
    /// <summary>
    /// With the grip of 1.2, friction cannot exceed 12000 N per wheel.
    /// </summary>
    private static Fix64 SimpleMaxLoad => FConst.F10000;

    private void FindRoad_Simple()
    {
        UpdateRoadDist_Simple();
        UpdatePhysGroundMatrix_Simple();
    }

    private void ApplyRoadForces_Simple(Fix64 dt, Fix64 invDt)
    {
        IntegrateVertical_Simple(dt, invDt);
        if (m_isTouch)
            CalcFriction_Simple(dt, invDt);
    }

    private void UpdateRoadDist_Simple()
    {
        if (!ClearContact())
            return;

        m_target = m_flatTarget;
        m_tarNorm = m_flatTarNorm;
        m_curRoadDist = Fix64Vector3.Dot(-m_topUp, m_target - m_topOrigin);
        // With the default travel of 0.2 m and radius of 0.5 m, the wheel touches up to 0.7 m
        // below its mount.
        m_isTouch = m_curRoadDist <= m_maxSpringLen + m_maxRadius;
        if (!m_isTouch)
            return;
        m_physmat = m_rayTraceInfo.material ?? sm_defaultMaterial;
        m_tarVel = m_car.m_body.GetVelocity(m_target);
    }

    /// <summary>Uses the mount's frame, lowered to the wheel.</summary>
    private void UpdatePhysGroundMatrix_Simple()
    {
        m_physRight = m_topRight;
        m_physUp = m_topUp;
        // The minus sign makes front point along +Z when right is +X and up is +Y.
        m_physFront = -Fix64Vector3.Cross(m_topUp, m_topRight);
        // The spring length still comes from the last step, as the road search does not change it.
        m_physOrigin = m_topOrigin - m_topUp * CurSpringLen;
    }

    private void IntegrateVertical_Simple(Fix64 dt, Fix64 inv_dt)
    {
        if (!m_isTouch)
        {
            CurSpringLen = m_maxSpringLen;
            return;
        }

        RigidBody body = m_car.m_body;
        Fix64 mountSpeed = Fix64Vector3.Dot(m_topUp, body.GetVelocity(m_topOrigin));
        // The contact point stays fixed during the step, so the distance is carried forward by the
        // mount's own motion.
        m_curRoadDist += mountSpeed * dt;
        // The tyre does not compress here, so the spring takes up the whole change in distance.
        CurSpringLen = m_curRoadDist - m_maxRadius;
        m_damperSpeed = Fix64.Zero;
        m_tyreSpring = FConst.F0_15 * m_width * m_tyrePressure / m_tyreThickness;
        m_tyreAbsorb = m_tyreSpring * FConst.F0_03;

        Fix64 slant = Fix64Vector3.Dot(m_tarNorm, m_topUp);
        // Both forces are negative while they push the body up, hence the sign. With default
        // rates, a spring shortened by 0.1 m gives -1000 N and a mount sinking at 0.5 m/s gives
        // -600 N, so 1600 N act upwards on level ground.
        Fix64 impulse = -(SpringForce() + DamperForce(-mountSpeed)) * slant * dt;
        m_FNdt = m_tarNorm * (impulse * slant);
        m_sumVertForce += m_FNdt * inv_dt;
        body.AddExtForce(m_target, m_tarNorm * impulse);
    }

    private void CalcFriction_Simple(Fix64 dt, Fix64 inv_dt)
    {
        if (m_groundForward == Fix64Vector3.Zero)
            return;

        Slide slide = MeasureSlide();
        // At low speed, the ratio would be far too large.
        Fix64 ratio = Fix64.Abs(m_w0) < FConst.F4 ? slide.Spin * FConst.F0_1 : slide.Ratio;
        // Dividing the impulse by the sub-step turns it back into a force. It must be the impulse
        // that IntegrateVertical_Simple has just stored.
        Fix64 load = Fix64.Min(Fix64Vector3.Dot(m_tarNorm, m_FNdt) * inv_dt, SimpleMaxLoad);
        Fix64 limit = SimpleGrip * load;

        Fix64 longitudinal, lateral;
        if (m_isStaticMode)
        {
            lateral = CalcLateralTreadForce(limit, slide.RightSpeed, dt);
            longitudinal = CalcLongitudinalTreadForce(limit, slide.Spin, ratio);
            LimitTotal(ref longitudinal, ref lateral, limit);
        }
        else
        {
            ResetTread();
            // The scaled slips reach 1 where the tyre reaches its limit: at a ratio of 0.5 or an
            // angle of 0.1. The volumes below therefore stay 0 until the limit is passed.
            m_sr = ratio * FConst.F2;
            m_sa = slide.Angle * FConst.F10;
            m_tarSrVol = Fix64.Max(Fix64.Abs(m_sr) - Fix64.One, Fix64.Zero);
            m_tarSaVol = Fix64.Max(Fix64.Abs(m_sa) - Fix64.One, Fix64.Zero);
            longitudinal = m_sr * limit;
            lateral = m_sa * limit;
            AlignWithSlide(ref longitudinal, ref lateral, limit, slide);
        }

        // SpringForce reads this in the next sub-step, through m_suspKLong.
        m_longtitudeForce = longitudinal;
        m_sumCamber += m_sa * m_groundCamber;
        Fix64Vector3 resistance = slide.Direction * ((m_physmat!.RollFriction + m_addRollFric) * load);
        ApplyForceToBody(AddTyreForce(longitudinal, lateral) - resistance, dt);
    }

    /// <summary>Aligns the force of a tyre beyond its limit against the slide, at full strength.</summary>
    private void AlignWithSlide(ref Fix64 longitudinal, ref Fix64 lateral, Fix64 limit, in Slide slide)
    {
        // Tested before clamping, since a pure longitudinal force of 9000 N at a limit of 6000 N
        // would no longer exceed it afterwards.
        bool slides = longitudinal * longitudinal + lateral * lateral > limit * limit;
        longitudinal = Fix64.Clamp(longitudinal, -limit, limit);
        lateral = Fix64.Clamp(lateral, -limit, limit);

        Fix64 along = Fix64.Abs(slide.Spin * m_radius), across = Fix64.Abs(slide.RightSpeed);
        Fix64 speed = Fix64.Sqrt(along * along + across * across);
        if (!slides || speed <= FConst.F0_001)
            return;
        // The signs come from the forces and the shares from the speeds. With a limit of 6000 N, 3
        // m/s along and 4 m/s across, the parts are 3600 N and 4800 N, which again total 6000 N.
        longitudinal = (longitudinal < Fix64.Zero ? -limit : limit) * (along / speed);
        lateral = (lateral < Fix64.Zero ? -limit : limit) * (across / speed);
    }

    private Fix64Matrix4x4 SimpleRenderFrame()
    {
        Fix64Vector3 axis = new(Outwards(m_rotRad), Fix64.Zero, Fix64.Zero);
        Fix64Matrix4x4 m = Turned(ModelFrame(), -m_rollAngle, Fix64Vector3.UnitX);
        // The wheel rolls about its own centre before the shift, then steers about an axis beside
        // it. Without steering, the shift and its reversal below cancel out.
        m = Turned(Fix64Matrix4x4.MatrixTranslate(m, axis), SteerAngle, Fix64Vector3.UnitY);
        return Fix64Matrix4x4.MatrixTranslate(m, TopPosition - Fix64Vector3.UnitY * CurSpringLen - axis);
    }
}
