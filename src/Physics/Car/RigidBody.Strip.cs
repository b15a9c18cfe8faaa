using FixMath;

namespace Vyro.Internal;

/// <summary>Constraints of the strip: a body stays in its lane, does not lift its nose too far and stops after the finish.</summary>
public sealed partial class RigidBody
{
    // How a car stops after the finish.
    private static Fix64 _timeToStop => FConst.F5;
    private static Fix64 _distanceToStop => FConst.F100;

    private bool _alignToHorizon;
    private Fix64 _alignToHorizonRestriction;

    private bool _isFinish;
    private Fix64 _finishPosition;
    private Fix64 _finishVelocity;
    private Fix64 _time;

    public void AlignForces(Fix64Plane right_plane) => m_totalFdt = Project(m_totalFdt, right_plane.Normal);

    public void AlignVelocities(Fix64Plane right_plane)
    {
        m_v = Project(m_v, right_plane.Normal);
        m_oldV = Project(m_oldV, right_plane.Normal);
    }

    /// <summary>Limits the angle between the car's forward direction and the strip, in degrees.</summary>
    public void AlignToHorizon(float maxAngle)
    {
        _alignToHorizon = true;
        _alignToHorizonRestriction = (Fix64)maxAngle * Fix64.Deg2Rad;
    }

    /// <summary>Makes the body stop within 5 s and 100 m, whatever its speed.</summary>
    public void SetFinish()
    {
        _isFinish = true;
        _finishPosition = m_matrix.M41;
        _finishVelocity = m_v.X;
        _time = Fix64.Zero;
    }

    /// <summary>Cancels the stop after the finish, so that the car can race again.</summary>
    public void ClearFinish() => _isFinish = false;

    /// <summary>Aligns the pose with the lane.</summary>
    public void AlignMatrix(Fix64Plane right_plane, Fix64 dt)
    {
        Fix64Vector3 normal = right_plane.Normal;
        Fix64Vector3 up = Fix64Matrix4x4.GetUp(m_matrix);
        Fix64Vector3 forward = Fix64Matrix4x4.GetForward(m_matrix);
        if (_alignToHorizon)
            LimitToHorizon(ref forward, ref up);

        forward = Fix64Vector3.Normalize(Project(forward, normal));
        up = Fix64Vector3.Normalize(Project(up, forward));
        Fix64Vector3 right = Fix64Vector3.Cross(forward, up) * FConst.RhValue;

        Fix64Vector3 position = m_matrix.Translation;
        position -= normal * (Fix64Vector3.Dot(normal, position) + right_plane.D);
        if (_isFinish)
            MoveAfterFinish(ref position, dt);

        SetMatrix(Fix64Matrix4x4.MatrixTransform(position, right, up, forward));
    }

    private void LimitToHorizon(ref Fix64Vector3 forward, ref Fix64Vector3 up)
    {
        // Rounding may lift the cosine above 1.
        Fix64 cosine = Fix64.Min(Fix64Vector3.Normalize(forward).X, Fix64.One);
        if (Fix64.Acos(cosine) <= _alignToHorizonRestriction)
            return;

        Fix64 pitch = forward.Y < Fix64.Zero ? -_alignToHorizonRestriction : _alignToHorizonRestriction;
        Fix64Matrix4x4 pitched = Fix64Matrix4x4.MatrixFromRotation(pitch, Fix64Vector3.UnitZ);
        forward = Fix64Matrix4x4.GetRight(pitched);
        up = Fix64Matrix4x4.GetUp(pitched);
    }

    private void MoveAfterFinish(ref Fix64Vector3 position, Fix64 dt)
    {
        _time = Fix64.Min(_time + dt, _timeToStop);
        Fix64 progress = _time / _timeToStop;
        m_v.X = _finishVelocity * (Fix64.One - progress);
        position.X = _finishPosition + _distanceToStop * progress;
        _isFinish = m_v.X >= FConst.F3;
    }

    /// <summary>Removes the component along a unit vector from <paramref name="v"/>.</summary>
    private static Fix64Vector3 Project(Fix64Vector3 v, Fix64Vector3 normal) => v - normal * Fix64Vector3.Dot(normal, v);
}
