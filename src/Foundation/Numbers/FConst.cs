using FixMath;

namespace Vyro.Internal;

/// <summary>
/// Constants for the physics formulas, so that a number has the same bits everywhere. A decimal
/// fraction is the double that its name spells, truncated to a raw unit.
/// </summary>
public static class FConst
{
    /// <summary>Density of the air in kg/m³.</summary>
    public static Fix64 Rho => Fix64.FromRaw(5540507811);

    /// <summary>−1: the sign of cross products and rotations in the left-handed world.</summary>
    public static Fix64 RhValue => -Fix64.One;

    /// <summary>100 km/h in m/s.</summary>
    public static Fix64 F27_8 => Fix64.FromRaw(119400090828);

    /// <summary>1 / 27.8². Multiplied by the squared speed, it scales downforce so that a car has its described value at 100 km/h.</summary>
    public static Fix64 DownForceMultiplier => Fix64.FromRaw(5557382);

    public static Fix64 F0_0001 => Fix64.FromRaw(429496);
    public static Fix64 F0_001 => Fix64.FromRaw(4294967);
    public static Fix64 F0_002 => Fix64.FromRaw(8589934);
    public static Fix64 F0_005 => Fix64.FromRaw(21474836);
    public static Fix64 F0_025 => Fix64.FromRaw(107374182);
    public static Fix64 F0_01 => Fix64.FromRaw(42949672);
    public static Fix64 F0_03 => Fix64.FromRaw(128849018);
    public static Fix64 F0_05 => Fix64.FromRaw(214748364);
    public static Fix64 F0_07 => Fix64.FromRaw(300647710);
    public static Fix64 F0_15 => Fix64.FromRaw(644245094);
    public static Fix64 F0_25 => Fix64.FromRaw(1073741824);
    public static Fix64 F0_35 => Fix64.FromRaw(1503238553);
    public static Fix64 F0_66 => Fix64.FromRaw(2834678415);
    public static Fix64 F0_1 => Fix64.FromRaw(429496729);
    public static Fix64 F0_11 => Fix64.FromRaw(472446402);
    public static Fix64 F0_2 => Fix64.FromRaw(858993459);
    public static Fix64 F0_3 => Fix64.FromRaw(1288490188);
    public static Fix64 F0_4 => Fix64.FromRaw(1717986918);
    public static Fix64 F0_5 => Fix64.FromRaw(2147483648);
    public static Fix64 F0_6 => Fix64.FromRaw(2576980377);
    public static Fix64 F0_7 => Fix64.FromRaw(3006477107);
    public static Fix64 F0_8 => Fix64.FromRaw(3435973836);
    public static Fix64 F0_9 => Fix64.FromRaw(3865470566);
    public static Fix64 F1_02 => Fix64.FromRaw(4380866641);
    public static Fix64 F1_001 => Fix64.FromRaw(4299262263);
    public static Fix64 F1_1 => Fix64.FromRaw(4724464025);
    public static Fix64 F1_2 => Fix64.FromRaw(5153960755);
    public static Fix64 F1_3 => Fix64.FromRaw(5583457484);
    public static Fix64 F1_5 => Fix64.FromRaw(6442450944);
    public static Fix64 F1_6 => Fix64.FromRaw(6871947673);
    public static Fix64 F2_5 => Fix64.FromRaw(10737418240);
    public static Fix64 F2 => new(2);
    public static Fix64 F3 => new(3);
    public static Fix64 F4 => new(4);
    public static Fix64 F5 => new(5);
    public static Fix64 F6 => new(6);
    public static Fix64 F7 => new(7);
    public static Fix64 F9 => new(9);
    public static Fix64 F10 => new(10);
    public static Fix64 F12 => new(12);
    public static Fix64 F18 => new(18);
    public static Fix64 F20 => new(20);
    public static Fix64 F30 => new(30);
    public static Fix64 F40 => new(40);
    public static Fix64 F100 => new(100);
    public static Fix64 F10000 => new(10000);
    public static Fix64 F100000 => new(100000);
}
