using FixMath;

namespace Vyro.Internal;

/// <summary>
/// Converts key presses for left and right into a steering angle that the tyres
/// can follow. Angles are in radians, positive to the right.
/// </summary>
public sealed class SteerAssistant(Car? car)
{
    private Car? m_car = car;
    private Fix64 m_steerAng;
    private Fix64 m_maxSteerAng = FConst.F30 * Fix64.Deg2Rad;

    /// <summary>Whether the steering returns to the centre faster.</summary>
    public bool DriftMode { get; set; }

    public float SteerAngle => (float)m_steerAng;

    /// <summary>Attaches a car with its maximum and its current steering angle. The angle stays until the next input.</summary>
    public void AttachCar(Car car, float max_ang, float cur_ang)
    {
        m_car = car;
        m_steerAng = (Fix64)cur_ang;
        m_maxSteerAng = (Fix64)max_ang;
    }

    public void SteerAbsolute(Fix64 ang)
    {
        m_steerAng = ang;
        if (m_car != null)
            m_car.fSteerAngle = ang;
    }

    /// <param name="par">±1 is full lock.</param>
    public void SteerAbsoluteParam(float par) => SteerAbsolute((Fix64)par * m_maxSteerAng);

    /// <summary>Updates the steering by one step.</summary>
    /// <param name="steerValue">Positive to the right. Anything between 0 and ±1 counts as ±1.</param>
    public void Steer(float steerValue, float dt)
    {
        if (m_car is not { } car)
            return;

        Fix64 input = (Fix64)steerValue switch
        {
            var v when v > Fix64.Zero => Fix64.Max(v, Fix64.One),
            var v when v < Fix64.Zero => Fix64.Min(v, -Fix64.One),
            var v => v,
        };
        Fix64 time = (Fix64)dt;
        Fix64 before = m_steerAng;

        GetOptimalSteerRange(car, out Fix64 min, out Fix64 max);
        Fix64 half = (max - min) * FConst.F0_5, middle = (max + min) * FConst.F0_5;
        Fix64 lowest = middle - half, highest = middle + half;

        Fix64 speed = Fix64.Max(car.m_body.m_v.Length(), Fix64.One);
        Fix64 yawPerInput = speed / (speed * speed * FConst.F0_1);
        Fix64 yaw = -car.m_body.m_w.Y;
        Fix64 wantedYaw = yawPerInput * input;
        Fix64 predictedYaw = PredictYaw(yaw, wantedYaw, -car.angAccel);

        Fix64 steerRate = FConst.F7 / (speed * FConst.F0_05 + FConst.F10);
        Fix64 strength = Fix64.Abs(input);
        Fix64 increasedRate = IncreaseRate(steerRate, strength, wantedYaw - predictedYaw);
        if (input > Fix64.Zero)
        {
            if (predictedYaw < wantedYaw)
                steerRate = increasedRate;
            if (predictedYaw > wantedYaw * FConst.F1_2)
                highest = Fix64.Min(highest, half * FConst.F0_8);
        }
        else if (input < Fix64.Zero)
        {
            if (predictedYaw > wantedYaw)
                steerRate = increasedRate;
            if (predictedYaw < wantedYaw * FConst.F1_2)
                lowest = Fix64.Max(lowest, -half * FConst.F0_8);
        }

        Fix64 rate = input * steerRate;
        Fix64 returnRate = FConst.F2;
        if (DriftMode)
        {
            returnRate = steerRate * (Fix64)10.5;
        }
        else
        {
            Fix64 lack = Fix64.Sqrt(Fix64.Abs((wantedYaw - yaw) / yawPerInput));
            if (lack > Fix64.One)
                rate *= lack;
            if (lack < FConst.F1_5)
            {
                rate *= FConst.F0_5;
                if (lowest * FConst.F0_5 < m_steerAng && m_steerAng < highest * FConst.F0_5)
                    returnRate = Fix64.One;
            }
        }

        m_steerAng += rate * time;
        if (rate == Fix64.Zero)
            m_steerAng = Approach(m_steerAng, middle * FConst.F0_3, returnRate * time);

        m_steerAng = Limit(m_steerAng, lowest, highest);
        m_steerAng = Limit(m_steerAng, -m_maxSteerAng, m_maxSteerAng);
        Fix64 reach = FConst.F2 * time;
        m_steerAng = Limit(m_steerAng, before - reach, before + reach);
        car.fSteerAngle = m_steerAng;
    }

    /// <summary>Returns the range of angles near the front tyres' best slip; the full range for a slow or reversing car.</summary>
    public void GetOptimalSteerRange(out Fix64 ang_min, out Fix64 ang_max)
    {
        (ang_min, ang_max) = (-m_maxSteerAng, m_maxSteerAng);
        if (m_car is { } car)
            GetOptimalSteerRange(car, out ang_min, out ang_max);
    }

    private void GetOptimalSteerRange(Car car, out Fix64 min, out Fix64 max)
    {
        car.GetFront(out int leftId, out int rightId);
        Wheel left = car.m_wheels[leftId], right = car.m_wheels[rightId];
        Fix64Vector3 leftVelocity = LocalVelocity(car.m_body, left), rightVelocity = LocalVelocity(car.m_body, right);

        Fix64 forward = (leftVelocity.Z + rightVelocity.Z) * FConst.F0_5;
        if (Fix64.Abs(forward) < FConst.F5 || car.gear == -1)
        {
            (min, max) = (-m_maxSteerAng, m_maxSteerAng);
            return;
        }

        Fix64 bestSlip = Fix64.Max(Fix64.Abs(left.pacejka.BestSlipAngle), Fix64.Abs(right.pacejka.BestSlipAngle));
        Fix64 reach = Fix64.Max(bestSlip, FConst.F6) * Fix64.Deg2Rad * FConst.F1_2;
        Fix64 middle = (Heading(left, leftVelocity) + Heading(right, rightVelocity)) * FConst.F0_5;
        (min, max) = (middle - reach, middle + reach);
    }

    private static Fix64Vector3 LocalVelocity(RigidBody body, Wheel wheel)
    {
        Fix64Vector3 mount = Fix64Matrix4x4.MultiplyPoint3x4(body.m_matrix, wheel.TopPosition);
        return Fix64Matrix4x4.MultiplyVector(body.m_invMatrix, body.GetVelocity(mount));
    }

    /// <summary>Returns the steering angle at which the wheel would follow its own motion.</summary>
    private static Fix64 Heading(Wheel wheel, Fix64Vector3 velocity)
    {
        if (velocity.Z < Fix64.Zero)
            (velocity.X, velocity.Z) = (-velocity.X, -velocity.Z);
        return -Fix64.Atan2(velocity.X, velocity.Z) / Fix64.Cos(wheel.Caster * Fix64.Deg2Rad);
    }

    /// <summary>Predicts the yaw rate up to 0.2 s ahead, but not beyond the wanted one.</summary>
    private static Fix64 PredictYaw(Fix64 yaw, Fix64 wanted, Fix64 acceleration)
    {
        if (Fix64.Abs(acceleration) <= FConst.F0_001)
            return yaw;
        return yaw + acceleration * Fix64.Clamp((wanted - yaw) / acceleration, Fix64.Zero, FConst.F0_2);
    }

    /// <summary>Increases the steering rate up to three times if the car turns too little.</summary>
    private static Fix64 IncreaseRate(Fix64 rate, Fix64 strength, Fix64 lack)
    {
        Fix64 factor = Fix64.Min(Fix64.One + Fix64.Abs(lack), FConst.F3);
        return strength * (rate * factor) + (Fix64.One - strength) * rate;
    }

    // When the bounds cross, the lower one holds.
    private static Fix64 Limit(Fix64 value, Fix64 lowest, Fix64 highest) =>
        Fix64.Max(Fix64.Min(value, highest), lowest);

    private static Fix64 Approach(Fix64 value, Fix64 target, Fix64 step) =>
        value > target + step ? value - step : value < target - step ? value + step : target;
}
