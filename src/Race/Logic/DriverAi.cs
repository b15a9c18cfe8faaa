using Plugins.Vyro.Common.Models;
using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>Drives the bots of a race.</summary>
public abstract class DriverAi
{
    private readonly Dictionary<int, float[]> _pointsByGears = [];

    public abstract CarControl ProcessCarControlAI(CommonCar car, long tick);

    /// <summary>The accelerator, 0 to 1, while the car holds its revs on the line.</summary>
    public abstract float ProcessStartAccelAI(CommonCar car, long tick);

    /// <summary>The accelerator, 0 to 1, while the tyres burn.</summary>
    public abstract float ProcessBurnoutAccelAI(CommonCar car, long tick);

    /// <summary>The grip that the burnout wins.</summary>
    public abstract float ProcessBurnoutBonusAI(CommonCar car, long tick);

    /// <summary>The best revs for the launch and for leaving each gear. Good until the next call.</summary>
    protected float[] GetPoints(CommonCar car)
    {
        var gears = car.CarDesc.gearBox.gears.Length;
        if (!_pointsByGears.TryGetValue(gears, out var points)) _pointsByGears.Add(gears, points = new float[gears]);
        CarCalculator.OptimalLaunchAndShiftPointsRpm(car, car.CarDesc.engine.revLimiter, points);
        return points;
    }

    /// <summary>A car that stands on its brake is about to launch.</summary>
    protected static int PointIndex(CommonCar car, float[] points) =>
        car.PhysCar.brake > 0 ? 0 : Math.Clamp(car.PhysCar.gear, 0, points.Length - 1);
}
