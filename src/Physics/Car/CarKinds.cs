namespace Vyro;

// Descriptions and packets store these numbers.

public enum GearType
{
    GEAR_RWD = 0,
    GEAR_FWD = 1,

    /// <summary>Three differentials that share the torque evenly.</summary>
    GEAR_4WD = 2,

    /// <summary>Nothing is driven.</summary>
    GEAR_0WD = 3,

    /// <summary>Rear-wheel drive that passes torque to the front when the rear wheels slip.</summary>
    GEAR_AWD = 4,
}

public enum GearShiftType
{
    Auto = 0,
    Manual = 1,
}

public enum SuspensionType
{
    Mcferson = 0,

    /// <summary>A rigid axle.</summary>
    Dependent = 1,
    Doublewishbone = 2,
}

public enum TyreType
{
    Sport = 0,
    Racing = 1,
    Drag = 2,
    Snow = 3,
    AllSeason = 4,
}

public enum WheelIndex
{
    FrontLeft = 0,
    FrontRight = 1,
    RearLeft = 2,
    RearRight = 3,
}
