using FixMath;

namespace Vyro.Internal;

/// <summary>Computes centre of mass and inertia from the car's description and the positions of its wheels.</summary>
public sealed partial class Car
{
    /// <summary>Returns the centre of mass in the body's frame.</summary>
    public Fix64Vector3 CalcCenterMassLocalSpace(CarDesc desc)
    {
        CarDesc.Weight weight = desc.weight;
        var box = (Fix64Bounds)weight.bounds;
        // One flag decides for both horizontal directions.
        bool fromWheels = weight.calcRightCenterMassFromWheels;
        return new(
            PointBetween(Fix64Vector3.UnitX, weight.rightPercent, fromWheels),
            PointBetween(Fix64Vector3.UnitY, weight.upPercent, false),
            PointBetween(Fix64Vector3.UnitZ, weight.frontPercent, fromWheels));

        Fix64 PointBetween(Fix64Vector3 axis, float percent, bool useWheels)
        {
            GetThresholds(axis, useWheels, out Fix64 min, out Fix64 max);
            Fix64 share = (Fix64)percent * FConst.F0_01;
            return min * (Fix64.One - share) + max * share;
        }

        void GetThresholds(Fix64Vector3 axis, bool useWheels, out Fix64 min, out Fix64 max)
        {
            (min, max) = (Fix64Vector3.Dot(box.Min, axis), Fix64Vector3.Dot(box.Max, axis));
            if (useWheels)
                GetBaseBounds(axis, out min, out max);
            if (min > max)
                (min, max) = (max, min);
        }
    }

    /// <summary>Returns the inertia of a solid box, which is slightly smaller than the car and longer for a long wheelbase.</summary>
    public Inertia CalcInertia(Fix64 mass, Fix64Vector3 size)
    {
        GetBaseBounds(Fix64Vector3.UnitZ, out Fix64 rear, out Fix64 front);
        Fix64 wheelBase = front - rear;
        Fix64 length = wheelBase < size.Z * FConst.F0_5 ? size.Z : (size.Z + wheelBase) / FConst.F1_6;

        Fix64 x = size.X * FConst.F0_9, y = size.Y * FConst.F0_8, z = length * FConst.F0_9;
        return new Inertia(new(
            mass * (y * y + z * z) / FConst.F12,
            mass * (x * x + z * z) / FConst.F12,
            mass * (x * x + y * y) / FConst.F12));
    }

    /// <summary>Returns the extent of the enabled wheels' mounts along a direction; ±2 m if there are none.</summary>
    public void GetBaseBounds(Fix64Vector3 dir, out Fix64 b_min, out Fix64 b_max)
    {
        b_min = Fix64.MaxValue;
        b_max = Fix64.MinValue;
        foreach (Wheel wheel in m_wheels)
        {
            if (!wheel.enabled)
                continue;
            Fix64 reach = Fix64Vector3.Dot(wheel.TopPosition, dir);
            b_min = Fix64.Min(reach, b_min);
            b_max = Fix64.Max(reach, b_max);
        }
        if (b_min > b_max)
            (b_min, b_max) = (-FConst.F2, FConst.F2);
    }
}
