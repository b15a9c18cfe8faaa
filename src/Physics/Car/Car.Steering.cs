using FixMath;

namespace Vyro.Internal;

/// <summary>Computes the wheels' steering angles from the car's steering angle.</summary>
public sealed partial class Car
{
    private Fix64 m_steerAng;

    /// <summary>The car's steering angle in radians.</summary>
    public float steerAngle => (float)m_steerAng;

    public Fix64 fSteerAngle
    {
        get => m_steerAng;
        set
        {
            m_steerAng = value;
            Wheel frontLeft = m_wheels[m_idFrontLeft], frontRight = m_wheels[m_idFrontRight];
            Wheel rearLeft = m_wheels[m_idRearLeft], rearRight = m_wheels[m_idRearRight];

            // Ackermann steering: the inner wheel runs on a smaller circle, about the same point on the line of the rear axle.
            Fix64 left = value, right = value;
            if (Fix64.Abs(value) > FConst.F0_001)
            {
                Fix64 wheelbase = frontLeft.TopPosition.Z - rearLeft.TopPosition.Z;
                Fix64 radius = wheelbase / Fix64.Tan(value);
                Fix64 halfTrack = (frontRight.TopPosition.X - frontLeft.TopPosition.X) * FConst.F0_5;
                left = Fix64.Atan(wheelbase / (radius - halfTrack));
                right = Fix64.Atan(wheelbase / (radius + halfTrack));
            }

            Fix64 parallel = value * m_ackerman, geometric = Fix64.One - m_ackerman;
            frontLeft.SteerAngle = parallel + left * geometric - Toe(frontLeft);
            frontRight.SteerAngle = parallel + right * geometric + Toe(frontRight);
            rearLeft.SteerAngle = -Toe(rearLeft);
            rearRight.SteerAngle = Toe(rearRight);

            static Fix64 Toe(Wheel wheel) => wheel.m_toeIn * Fix64.Deg2Rad;
        }
    }
}
