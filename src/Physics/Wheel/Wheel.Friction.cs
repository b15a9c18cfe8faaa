using FixMath;

namespace Vyro.Internal;

/// <summary>
/// The force between tyre and road. A slow wheel is held by the tread's deformation, which can keep a car standing; a
/// faster or spinning one by the slip curves of <see cref="Pacejka"/>.
/// </summary>
public sealed partial class Wheel
{
    // Axes of the wheel in the plane of the ground; zero while the wheel lies flat on it.
    private Fix64Vector3 m_groundForward;
    private Fix64Vector3 m_groundRight;
    private Fix64 m_groundCamber;

    private Fix64Vector3 m_steerVelocity;
    private Fix64 m_addRollFric;
    private Fix64Vector3 m_smokeVel;

    // How far wheel and tread have moved since the wheel became slow. Their difference is the tread's deformation.
    private Fix64 m_sideOffset;
    private Fix64 m_sideTyreOffset;
    private Fix64 m_rollTyreAngle;

    // Whether the tyre is held by its deformation.
    private bool m_isStaticMode = true;

    // Slip ratio and slip angle in units of the best ones. While the tread holds, the ratio is a plain fraction (20
    // when it gives way) and the angle 0.
    internal Fix64 m_sr;
    internal Fix64 m_sa;

    // The force that drives the car, and the resistance for the transmission. The latter stays 0,
    // because rolling resistance acts on the body through the contact.
    internal Fix64 m_longtitudeForce;
    internal Fix64 m_longtitudeFricForce;

    /// <summary>Updates the plane of the contact, which is the same for all sub-steps.</summary>
    private void UpdateGroundPlane()
    {
        Fix64Vector3 forward = ProjectOntoGround(m_physFront);
        Fix64 length = forward.Length();
        if (length < FConst.F0_001)
        {
            m_groundForward = Fix64Vector3.Zero;
            return;
        }
        m_groundForward = forward * (Fix64.One / length);
        m_groundRight = Fix64Vector3.Cross(m_tarNorm, m_groundForward);

        Fix64 camber = Fix64.Atan2(
            Fix64Vector3.Cross(m_physUp, m_tarNorm).Length(), Fix64.Abs(Fix64Vector3.Dot(m_tarNorm, m_physUp)));
        m_groundCamber = Fix64Vector3.Dot(m_physRight, m_tarNorm) < Fix64.Zero ? -camber : camber;
    }

    private void CalcFriction_Advanced(Fix64 dt, Fix64 inv_dt)
    {
        if (m_groundForward == Fix64Vector3.Zero)
            return;

        Slide slide = MeasureSlide();
        Fix64 load = Fix64Vector3.Dot(m_tarNorm, m_FNdt) * inv_dt;
        m_pacejka.NormalForce = load;
        m_pacejka.SlipAngle = slide.Angle;
        m_pacejka.SlipRatio = slide.Ratio;
        m_pacejka.Camber = m_groundCamber;
        m_pacejka.CalcForces(m_physmat!);

        (Fix64 longitudinal, Fix64 lateral) =
            m_isStaticMode ? CalcTreadForces(load, slide, dt) : CalcSlipForces(slide.Velocity);
        m_longtitudeForce = longitudinal;
        Fix64Vector3 resistance = slide.Direction * (m_physmat!.RollFriction + m_addRollFric) * load;
        Fix64Vector3 force = AddTyreForce(longitudinal, lateral) - resistance;
        m_sumAlignMom += CalcCasterAlignMom(force + m_FNdt * inv_dt);
        m_sumCamber += m_sa * m_groundCamber;
        ApplyForceToBody(force, dt);
    }

    /// <summary>Measures how the contact moves over the ground. Also decides whether the tyre is held by its deformation.</summary>
    private Slide MeasureSlide()
    {
        Fix64Vector3 velocity = ProjectOntoGround(m_tarVel);
        Fix64 speed = velocity.Length();
        Fix64Vector3 direction = velocity;
        Fix64 angle = Fix64.Zero;
        if (speed >= FConst.F0_001)
        {
            direction = velocity * (Fix64.One / speed);
            angle = SlipAngle(direction);
        }

        Fix64 rightSpeed = Fix64Vector3.Dot(velocity, m_groundRight);
        m_w0 = Fix64Vector3.Dot(velocity, m_groundForward) / m_radius;
        m_smokeVel = -m_groundForward * m_w * m_radius - velocity;

        Fix64 spin = m_w - m_w0;
        m_isStaticMode =
            Fix64.Abs(m_w0) < FConst.F18 && Fix64.Abs(spin) < FConst.F6 && Fix64.Abs(rightSpeed) < Fix64.One;
        return new(velocity, direction, rightSpeed, angle, spin, spin / (Fix64.Abs(m_w0) + FConst.F0_001));
    }

    private (Fix64 Longitudinal, Fix64 Lateral) CalcSlipForces(Fix64Vector3 velocity)
    {
        ResetTread();
        m_tarSaVol = m_pacejka.SAVolume;
        m_tarSrVol = m_pacejka.SRVolume;
        m_sr = m_pacejka.SR;
        m_sa = m_pacejka.SA;
        m_pacejka.CombineForcesCombinator(
            m_pacejka.Fx, m_pacejka.Fy, velocity, m_groundForward, m_groundRight, m_w * m_radius);
        return (m_pacejka.Fx, m_pacejka.Fy);
    }

    private (Fix64 Longitudinal, Fix64 Lateral) CalcTreadForces(Fix64 load, in Slide slide, Fix64 dt)
    {
        Fix64 lateral = CalcLateralTreadForce(load * m_pacejka.MuStatLat, slide.RightSpeed, dt);
        Fix64 longitudinal = CalcLongitudinalTreadForce(load * m_pacejka.MuStatLong, slide.Spin, slide.Ratio);
        LimitTotal(ref longitudinal, ref lateral, load * (m_pacejka.MuStatLat + m_pacejka.MuStatLong) * FConst.F0_5);
        return (longitudinal, lateral);
    }

    private static void LimitTotal(ref Fix64 longitudinal, ref Fix64 lateral, Fix64 limit)
    {
        Fix64 total = Fix64.Sqrt(lateral * lateral + longitudinal * longitudinal);
        // The load is briefly negative when a tyre springs back. The forces may then be too small to measure.
        if (total <= limit || total == Fix64.Zero)
            return;
        Fix64 scale = limit / total;
        lateral *= scale;
        longitudinal *= scale;
    }

    private Fix64 CalcLateralTreadForce(Fix64 limit, Fix64 rightSpeed, Fix64 dt)
    {
        m_sa = Fix64.Zero;
        m_sideOffset += rightSpeed * dt;
        bool slides = SlideTread(m_sideOffset, ref m_sideTyreOffset, limit / m_tyreSpring) != 0;
        m_tarSaVol = slides ? FConst.F0_7 : Fix64.Zero;

        Fix64 deformation = m_sideTyreOffset - m_sideOffset;
        // A rolling tread returns slowly to its place below the wheel.
        Fix64 creep = Fix64.Abs(m_w) * m_radius * FConst.F0_1 * dt;
        m_sideTyreOffset += deformation < Fix64.Zero ? creep : -creep;
        return Fix64.Clamp(deformation * m_tyreSpring + -rightSpeed * m_tyreAbsorb, -limit, limit);
    }

    private Fix64 CalcLongitudinalTreadForce(Fix64 limit, Fix64 spin, Fix64 slipRatio)
    {
        int slides = SlideTread(m_rollAngle, ref m_rollTyreAngle, limit / m_tyreSpring / m_radius);
        m_tarSrVol = slides != 0 ? FConst.F0_7 : Fix64.Zero;
        m_sr = slides switch { > 0 => FConst.F20, < 0 => -FConst.F20, _ => slipRatio };

        Fix64 force = (m_rollAngle - m_rollTyreAngle) * m_radius * m_tyreSpring + spin * m_tyreAbsorb * m_radius;
        return Fix64.Clamp(force, -limit, limit);
    }

    /// <summary>Resets the deformation, so that the tyre starts without any when it becomes slow again.</summary>
    private void ResetTread()
    {
        m_sideOffset = m_sideTyreOffset = Fix64.Zero;
        m_rollTyreAngle = m_rollAngle;
    }

    /// <summary>Lets the tread slide once its deformation needs more force than friction can hold.</summary>
    /// <returns>1 or -1 for the side on which the wheel was ahead; 0 if the tread held.</returns>
    private static int SlideTread(Fix64 wheel, ref Fix64 tread, Fix64 reach)
    {
        int ahead = 0;
        if (wheel > tread + reach)
        {
            tread = wheel - reach;
            ahead = 1;
        }
        if (wheel < tread - reach)
        {
            tread = wheel + reach;
            ahead = -1;
        }
        return ahead;
    }

    /// <summary>Applies the drag of soft ground on a sliding tyre, which grows with the depth of the tyre.</summary>
    private void CalcFrictionDig(Fix64 dt, Fix64 inv_dt)
    {
        if (!m_dig || m_groundForward == Fix64Vector3.Zero)
            return;

        Fix64Vector3 drag = -ProjectOntoGround(m_tarVel) * FConst.F10 * (Fix64.One + m_disp * FConst.F40);
        Fix64Vector3 force =
            AddTyreForce(Fix64Vector3.Dot(m_groundForward, drag), Fix64Vector3.Dot(m_groundRight, drag));
        m_sumAlignMom += CalcCasterAlignMom(force + m_FNdt * inv_dt);
        ApplyForceToBody(force, dt);
    }

    private Fix64Vector3 AddTyreForce(Fix64 longitudinal, Fix64 lateral)
    {
        Fix64Vector3 along = m_groundForward * longitudinal;
        Fix64Vector3 across = m_groundRight * lateral;
        m_sumLongForce += along;
        m_sumLatForce += across;
        return along + across;
    }

    /// <summary>
    /// Returns the moment of a force at the contact about the steering axis. Also
    /// updates the velocity that the contact gets from steering.
    /// </summary>
    private Fix64 CalcCasterAlignMom(Fix64Vector3 sum_patch_force)
    {
        m_steerVelocity = -Fix64Vector3.Cross(m_casterDir * m_steerSpeed, m_casterLever);
        return Fix64Vector3.Dot(m_casterDir, Fix64Vector3.Cross(sum_patch_force, -m_casterLever));
    }

    private void ApplyForceToBody(Fix64Vector3 force, Fix64 dt)
    {
        RigidBody body = m_car.m_body;
        Fix64Vector3 arm = m_target - body.m_worldCM;
        body.m_extFdt += force * dt;
        // Unlike in the body's own sum, each product is multiplied by the time separately: the last digits are part of the result.
        body.m_extMFdt += new Fix64Vector3(
            arm.Y * force.Z * dt - arm.Z * force.Y * dt,
            arm.Z * force.X * dt - arm.X * force.Z * dt,
            arm.X * force.Y * dt - arm.Y * force.X * dt);
    }

    /// <summary>Returns the angle between the wheel and its motion over the ground; negative when it slides to its right.</summary>
    private Fix64 SlipAngle(Fix64Vector3 direction)
    {
        Fix64Vector3 turn = Fix64Vector3.Cross(direction, m_groundForward);
        // The magnitude of the cosine: a wheel that rolls backwards slips no more than one that rolls forwards.
        Fix64 angle = Fix64.Atan2(turn.Length(), Fix64.Abs(Fix64Vector3.Dot(m_groundForward, direction)));
        return Fix64Vector3.Dot(m_tarNorm, turn) < Fix64.Zero ? -angle : angle;
    }

    private Fix64Vector3 ProjectOntoGround(Fix64Vector3 v) => v - m_tarNorm * Fix64Vector3.Dot(m_tarNorm, v);

    /// <param name="Velocity">Of the contact, along the ground.</param>
    /// <param name="Direction">The velocity scaled to length one; unscaled if the contact hardly moves.</param>
    /// <param name="RightSpeed">Sideways part of the velocity.</param>
    /// <param name="Angle">Slip angle.</param>
    /// <param name="Spin">How much faster the wheel turns than it would roll.</param>
    /// <param name="Ratio">The spin as a fraction of the rolling speed.</param>
    private readonly record struct Slide(
        Fix64Vector3 Velocity, Fix64Vector3 Direction, Fix64 RightSpeed, Fix64 Angle, Fix64 Spin, Fix64 Ratio);
}
