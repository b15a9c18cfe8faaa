using System.Numerics;
using Plugins.Vyro.Common.Models;
using Vyro;

namespace QVX.Race;

public static partial class CarCalculator
{
    /// <param name="Speed">Metres a second.</param>
    public readonly record struct RpmSpeed(float Rpm, float Speed)
    {
        public float SpeedKmh => SpeedKmh(Speed);

        public float SpeedMph => SpeedMph(Speed);
    }

    public static bool Approximately(float a, float b) =>
        Math.Abs(b - a) < Math.Max(0.000001f * Math.Max(Math.Abs(a), Math.Abs(b)), float.Epsilon * 8);

    /// <summary>Returns the torque curve for charts of a car without samples. The physics has a default curve of its own.</summary>
    public static CarDesc.TorqueCurveSample[] DefaultTorqueCurve(float maxTorque, float maxTorqueRpm) =>
    [
        new() { rpm = 1000, torque = 0.35f * maxTorque },
        new() { rpm = 2000, torque = 0.6f * maxTorque },
        new() { rpm = maxTorqueRpm, torque = maxTorque },
        new() { rpm = 8000, torque = 0.7f * maxTorque },
        // In newton metres instead of a share of the maximum, because the chart has always been drawn like this.
        new() { rpm = 12000, torque = 0.6f },
    ];

    /// <summary>
    /// Returns the car's torque on a dynamometer, including its turbo. The car caches the array, and the next call overwrites it.
    /// </summary>
    public static CarDesc.TorqueCurveSample[] TorqueCurve(CommonCar car)
    {
        var engine = car.CarDesc.engine;
        var source = engine.torqueCurveSamples is { Length: > 0 } samples
            ? samples
            : DefaultTorqueCurve(engine.maxTorque, engine.maxTorqueRPM);
        if (car.TorqueCurveSamples?.Length != source.Length) car.TorqueCurveSamples = new CarDesc.TorqueCurveSample[source.Length];

        var curve = car.TorqueCurveSamples;
        for (int i = 0; i < curve.Length; i++)
        {
            var sample = curve[i] ??= new CarDesc.TorqueCurveSample();
            sample.rpm = source[i].rpm;
            car.PhysCar.GetDynoGraphAtRPM(sample.rpm, out sample.torque, out _, out _);
        }
        return curve;
    }

    public static CarDesc.TorqueCurveSample[] TorqueCurve(CarDesc desc) => TorqueCurve(new CommonCar(desc, [], Matrix4x4.Identity));

    /// <summary>Returns the index of the highest torque; of equal peaks, the one at higher revs.</summary>
    public static int FindMaxTorqueIndex(CarDesc.TorqueCurveSample[] curve, int limitRpm)
    {
        int best = 0;
        for (int i = 1; i < curve.Length && curve[i].rpm <= limitRpm; i++)
        {
            if (curve[i].torque > curve[best].torque || Approximately(curve[i].torque, curve[best].torque)) best = i;
        }
        return best;
    }

    /// <summary>Returns the index of the highest power; of equal peaks, the one at lower revs.</summary>
    public static int FindMaxPowerIndex(CarDesc.TorqueCurveSample[] curve, int limitRpm)
    {
        int best = 0;
        for (int i = 1; i < curve.Length && curve[i].rpm <= limitRpm; i++)
        {
            if (curve[i].torque * curve[i].rpm > curve[best].torque * curve[best].rpm) best = i;
        }
        return best;
    }

    /// <summary>
    /// Calculates the best engine speed for the launch (element 0) and for shifting up from gear g (element
    /// g), where the falling power equals that of the next gear. If the power peaks at the end of the curve
    /// or together with the torque, all shifts are at the limiter.
    /// </summary>
    /// <param name="points">One element for every gear of the car.</param>
    public static void OptimalLaunchAndShiftPointsRpm(CommonCar car, float stockRevLimiter, float[] points)
    {
        var curve = TorqueCurve(car);
        int torquePeak = FindMaxTorqueIndex(curve, int.MaxValue);
        int powerPeak = FindMaxPowerIndex(curve, int.MaxValue);
        float limit = stockRevLimiter - LIMIT_ADJUST;

        Array.Fill(points, limit);
        points[0] = curve[torquePeak].rpm - LIMIT_ADJUST;
        if (torquePeak == powerPeak || powerPeak == curve.Length - 1) return;

        var (risingSlope, risingIntercept) = PowerLine(curve[torquePeak], curve[powerPeak]);
        var (fallingSlope, fallingIntercept) = PowerLine(curve[powerPeak], curve[powerPeak + 1]);
        var gears = car.CarDesc.gearBox.gears;
        for (int i = 1; i < points.Length; i++)
        {
            float rpm = (risingIntercept - fallingIntercept) / (fallingSlope - risingSlope * gears[i] / gears[i - 1]);
            points[i] = Math.Min(rpm + 300 < limit ? rpm + 300 : rpm, limit);
        }
    }

    /// <summary>Returns the chart of a gearbox from the launch to the limiter, with the points before and after each shift.</summary>
    /// <param name="points">From <see cref="OptimalLaunchAndShiftPointsRpm"/>.</param>
    public static RpmSpeed[] GearRatioVsRpmAndSpeed(CarDesc desc, float revLimiter, float[] points)
    {
        var gears = desc.gearBox.gears;
        float radius = TireRadius(DrivenTyre(desc));
        var chart = new RpmSpeed[2 * gears.Length];
        chart[0] = new RpmSpeed(points[0], 0);
        for (int k = 0; k < gears.Length - 1; k++)
        {
            float speed = SpeedMs(points[k + 1], gears[k], desc.gearBox.finalDrive, radius);
            chart[2 * k + 1] = new RpmSpeed(points[k + 1], speed);
            chart[2 * k + 2] = new RpmSpeed(NextRpm(points[k + 1], gears[k], gears[k + 1]), speed);
        }
        chart[^1] = new RpmSpeed(revLimiter, SpeedMs(revLimiter, gears[^1], desc.gearBox.finalDrive, radius));
        return chart;
    }

    private static (float Slope, float Intercept) PowerLine(CarDesc.TorqueCurveSample from, CarDesc.TorqueCurveSample to)
    {
        float power = TorqueToPower(from.torque, from.rpm);
        float slope = (TorqueToPower(to.torque, to.rpm) - power) / (to.rpm - from.rpm);
        return (slope, YIntercept(from.rpm, power, slope));
    }
}
