using System.Numerics;
using FixMath;

namespace Vyro.Internal;

/// <summary>
/// The wheel's three frames: the suspension's mount, from which the road is probed; the ground frame, in which the
/// tyre works; and the pose in which the wheel is drawn.
/// </summary>
public sealed partial class Wheel
{
    // Distance from the wheel's centre to the steering axis, towards the middle of the car.
    private static readonly Fix64 m_rotRad = (Fix64)0.05;

    private Fix64Vector3 m_topUp;
    private Fix64Vector3 m_topRight;
    private Fix64Vector3 m_topOrigin;

    private Fix64Vector3 m_physRight;
    private Fix64Vector3 m_physUp;
    private Fix64Vector3 m_physFront;
    private Fix64Vector3 m_physOrigin;

    // The steering axis: its downward direction, and the vector from the contact to its nearest point.
    private Fix64Vector3 m_casterDir;
    private Fix64Vector3 m_casterLever;

    private Fix64Matrix4x4 m_matrix = Fix64Matrix4x4.Identity;

    /// <summary>Offset of an eccentric wheel's hub, which circles around the position given by the suspension.</summary>
    private Fix64Vector3 HubOffset => m_deformOffset == Fix64.Zero
        ? Fix64Vector3.Zero
        : new(Fix64.Zero, Fix64.Sin(m_rollAngle) * m_deformOffset, -Fix64.Cos(m_rollAngle) * m_deformOffset);

    /// <summary>From the mount outwards to the middle of the tread.</summary>
    private Fix64Vector3 TreadOffset => new(Outwards(m_width * FConst.F0_3), Fix64.Zero, Fix64.Zero);

    private void UpdateTopMatrix()
    {
        Fix64Matrix4x4 body = m_car.m_body.m_matrix;
        Fix64Matrix4x4 steering = Rotation(SteerAngle, Fix64Vector3.UnitY);
        Fix64Vector3 axis = new(Outwards(m_rotRad), Fix64.Zero, Fix64.Zero);
        Fix64Vector3 origin = TopPosition + TreadOffset + HubOffset;
        origin += Fix64Matrix4x4.MultiplyVector(steering, axis) - axis;

        m_topUp = Fix64Matrix4x4.GetUp(body);
        m_topRight = Fix64Matrix4x4.MultiplyVector(body, Fix64Matrix4x4.GetRight(steering));
        m_topOrigin = Fix64Matrix4x4.MultiplyPoint3x4(body, origin);
    }

    private void UpdatePhysGroundMatrix_Advanced()
    {
        Fix64Matrix4x4 body = m_car.m_body.m_matrix;
        Fix64Matrix4x4 caster = Rotation(Caster * Fix64.Deg2Rad, Fix64Vector3.UnitX);
        Fix64Matrix4x4 camber = Rotation(Outwards(CurrentCamber) * Fix64.Deg2Rad, Fix64Vector3.UnitZ);

        // Rotate the axle in the same order as the hub. Spin only matters if the wheel wobbles.
        Fix64Vector3 axle = Fix64Vector3.UnitX;
        if (m_deformAngle != Fix64.Zero)
        {
            Fix64Matrix4x4 wobble = Rotation(-Outwards(m_deformAngle) * Fix64.Deg2Rad, Fix64Vector3.UnitY);
            axle = Fix64Matrix4x4.MultiplyVector(wobble, axle);
            axle = Fix64Matrix4x4.MultiplyVector(Rotation(-m_rollAngle, Fix64Vector3.UnitX), axle);
        }
        axle = Fix64Matrix4x4.MultiplyVector(Rotation(-Caster * Fix64.Deg2Rad, Fix64Vector3.UnitX), axle);
        axle = Fix64Matrix4x4.MultiplyVector(Rotation(SteerAngle, Fix64Vector3.UnitY), axle);
        axle = Fix64Matrix4x4.MultiplyVector(caster, axle);
        axle = Fix64Matrix4x4.MultiplyVector(camber, axle);

        // The frame stays as upright as the axle allows; it does not spin.
        Fix64Vector3 up = NormalizeOrZero(Fix64Vector3.UnitY - axle * axle.Y);
        Fix64Vector3 front = -Fix64Vector3.Cross(up, axle);
        Fix64Vector3 centre = TopPosition + TreadOffset;
        centre.Y -= CurSpringLen;
        centre += HubOffset;

        m_physRight = Fix64Matrix4x4.MultiplyVector(body, axle);
        m_physUp = Fix64Matrix4x4.MultiplyVector(body, up);
        m_physFront = Fix64Matrix4x4.MultiplyVector(body, front);
        m_physOrigin = Fix64Matrix4x4.MultiplyPoint3x4(body, centre);

        Fix64Vector3 axisRight = Fix64Matrix4x4.MultiplyVector(body, Fix64Matrix4x4.GetRight(camber));
        Fix64Vector3 axisUp = Fix64Matrix4x4.MultiplyVector(camber, Fix64Matrix4x4.GetUp(caster));
        Fix64Vector3 axisPoint = m_physOrigin + axisRight * -Outwards(m_rotRad);
        m_casterDir = -Fix64Matrix4x4.MultiplyVector(body, axisUp);

        Fix64 along = (Fix64Vector3.Dot(m_casterDir, m_target) - Fix64Vector3.Dot(m_casterDir, axisPoint)) /
            m_casterDir.LengthSquared();
        m_casterLever = axisPoint + m_casterDir * along - m_target;
    }

    /// <summary>Updates the pose for drawing, relative to a body that is drawn with the given matrix.</summary>
    public void UpdateRenderMatrix(in Fix64Matrix4x4 carBodyMatrix) => m_matrix = Fix64Matrix4x4.MatrixMultiply4x4(
        carBodyMatrix, m_car.m_simple ? SimpleRenderFrame() : RenderFrame());

    /// <summary>Returns the frame of the unrotated wheel model. A model that faces the other way is rotated about its up axis.</summary>
    private Fix64Matrix4x4 ModelFrame()
    {
        Fix64Matrix4x4 m = Fix64Matrix4x4.Identity;
        if (m_leftHanded)
            m.M11 = m.M33 = -Fix64.One;
        return m;
    }

    private Fix64Matrix4x4 RenderFrame()
    {
        Fix64Vector3 axis = new(Outwards(m_rotRad), Fix64.Zero, Fix64.Zero);
        Fix64Matrix4x4 m = ModelFrame();
        m = Turned(m, -Outwards(m_deformAngle) * Fix64.Deg2Rad, Fix64Vector3.UnitY);
        m = Turned(m, -m_rollAngle, Fix64Vector3.UnitX);

        m = Fix64Matrix4x4.MatrixTranslate(m, axis);
        m = Turned(m, -Caster * Fix64.Deg2Rad, Fix64Vector3.UnitX);
        m = Turned(m, SteerAngle, Fix64Vector3.UnitY);
        m = Turned(m, Caster * Fix64.Deg2Rad, Fix64Vector3.UnitX);
        m = Fix64Matrix4x4.MatrixTranslate(m, -axis);

        m = Turned(m, Outwards(CurrentCamber) * Fix64.Deg2Rad, Fix64Vector3.UnitZ);
        return Fix64Matrix4x4.MatrixTranslate(m, TopPosition - Fix64Vector3.UnitY * CurSpringLen + HubOffset);
    }

    public void GetRotationAndPosition(out Quaternion rot, out Vector3 pos)
    {
        var m = (Matrix4x4)m_matrix;
        pos = MathExt.GetOrigin(m);
        rot = MathExt.QuaternionFromMatrix(m);
    }

    /// <summary>Mirrors a value for the left wheels, so that positive values point away from the car.</summary>
    private Fix64 Outwards(Fix64 value) => m_isLeft ? -value : value;

    private static Fix64Matrix4x4 Turned(in Fix64Matrix4x4 frame, Fix64 angle, Fix64Vector3 axis) =>
        Fix64Matrix4x4.MatrixMultiply4x4(Rotation(angle, axis), frame);

    /// <summary>Returns a rotation by an angle of the car, which has the opposite sign to that of a matrix.</summary>
    private static Fix64Matrix4x4 Rotation(Fix64 angle, Fix64Vector3 axis) =>
        Fix64Matrix4x4.MatrixFromRotation(angle * FConst.RhValue, axis);
}
