using Vyro;

namespace QVX.Race;

/// <summary>Calculates a car's performance for garage, race and bots. Everything is single precision unless said otherwise.</summary>
public static partial class CarCalculator
{
    public const int SECONDS_IN_MINUTE = 60;

    /// <summary>Margin in rpm below the limiter and, for the launch, below the torque peak.</summary>
    public const int LIMIT_ADJUST = 100;

    private const float TwoPi = 6.2831855f;
    public const float MetresInInch = (float)CarDesc.MetresPerInch;

    /// <summary>The grip of the smallest and the largest tyre in the game: the ends of the scale.</summary>
    public static float MinGrip { get; } = AbsoluteGrip(195, 30, 16, TyreType.Sport);

    public static float MaxGrip { get; } = AbsoluteGrip(425, 80, 36, TyreType.Drag);

    /// <summary>Returns the power in watts.</summary>
    public static float TorqueToPower(float torque, float rpm) => rpm * TwoPi / SECONDS_IN_MINUTE * torque;

    public static float YIntercept(float x, float y, float k) => y - x * k;

    /// <summary>Returns the engine speed after a shift from the first ratio to the second.</summary>
    public static float NextRpm(float rpm, float gearRatio1, float gearRatio2) => gearRatio2 / gearRatio1 * rpm;

    public static float SpeedMs(float rpm, float gearRatio, float finalDrive, float tireRadius) =>
        rpm * TwoPi * tireRadius / (gearRatio * SECONDS_IN_MINUTE * finalDrive);

    public static float SpeedKmh(float speedMs) => speedMs * 3.6f;

    public static float SpeedMph(float speedMs) => speedMs * CarRaceStats.MphToMsCoefficient;

    /// <summary>Returns the radius in metres.</summary>
    public static float TireRadius(CarDesc.Tyre tyre) => WheelDiam(tyre.width, tyre.profile, tyre.discDiam) / 2;

    /// <summary>Returns the diameter in metres.</summary>
    /// <param name="width">Millimetres.</param>
    /// <param name="profile">The side wall in percent of the width.</param>
    /// <param name="diam">The rim in inches.</param>
    public static float WheelDiam(float width, float profile, float diam) =>
        width * 0.001f * ((profile + profile) * 0.01f) + diam * MetresInInch;

    public static float AbsoluteGrip(float width, float profile, float diam, TyreType tyreType) =>
        WheelDiam(width, profile, diam) * width * GetTyreCoefficient(tyreType);

    public static float GetTyreCoefficient(TyreType type) => type switch
    {
        TyreType.Sport => 1,
        TyreType.Racing => 1.045f,
        TyreType.Drag => 1.085f,
        _ => 0,
    };

    public static float GetGearCoefficient(GearType gearType) => gearType switch
    {
        GearType.GEAR_RWD => 0.8f,
        GearType.GEAR_FWD => 0.6f,
        _ => 1,
    };

    /// <summary>Returns the grip shown in the garage, which is at least 1.</summary>
    public static int CalculateGrip(CarDesc desc) => Math.Max(1, (int)CalculateExactGrip(desc));

    /// <summary>Returns the grip before it is truncated, to calculate with.</summary>
    public static double CalculateExactGrip(CarDesc desc)
    {
        var tyre = DrivenTyre(desc);
        float grip = AbsoluteGrip(tyre.width, tyre.profile, tyre.discDiam, tyre.tyreType);
        double percent = Math.Ceiling((double)(grip / (MaxGrip - MinGrip)) * 100);
        return ((int)percent + 12) * 13 * (double)GetGearCoefficient(desc.transmission.gearType) * tyre.frictionMultiplier;
    }

    /// <summary>Returns what a change of the friction multiplier adds to <see cref="CalculateGrip"/>.</summary>
    public static int CalculateGripBonus(CarDesc desc, float frictionMultiplierBonus)
    {
        float multiplier = DrivenTyre(desc).frictionMultiplier;
        return multiplier == 0 ? 0 : (int)(frictionMultiplierBonus / multiplier * CalculateGrip(desc));
    }

    /// <summary>Returns the rating of a car.</summary>
    /// <param name="shiftTime">Seconds.</param>
    public static int CalculateRating(float power, float torque, float nitro, float weight, float grip, float shiftTime)
    {
        float rating = 1000 + (power + torque + nitro) / (weight / 1000) * (grip / 1000) * (1 - shiftTime);
        return float.IsNaN(rating) ? 0 : (int)rating;
    }

    /// <summary>Returns the time in which a car under constant acceleration covers a distance, in seconds rounded to milliseconds.</summary>
    public static float DistanceCrossTime(float distance, float position, float speed, float acceleration, int tickCount, float dt)
    {
        double rest = distance - position;
        double time = Math.Abs(acceleration) > float.Epsilon
            ? (Math.Sqrt(2 * acceleration * rest + speed * speed) - speed) / acceleration
            : rest / speed;
        return (float)(Math.Round((time + tickCount * dt) * 1000) / 1000);
    }

    private static CarDesc.Tyre DrivenTyre(CarDesc desc) =>
        desc.transmission.gearType == GearType.GEAR_FWD ? desc.frontTyre : desc.rearTyre;
}
