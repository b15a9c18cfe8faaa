using Plugins.Vyro.Common.Models;
using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>Drives the bots of a race.</summary>
public abstract class DriverAi
{
    private readonly Dictionary<int, float[]> _pointsByGears = [];

    public abstract CarControl ProcessCarControlAI(CommonCar car, long tick);

    /// <summary>Returns the accelerator from 0 to 1 while the car holds its revs on the line.</summary>
    public abstract float ProcessStartAccelAI(CommonCar car, long tick);

    /// <summary>Returns the accelerator from 0 to 1 during the burnout.</summary>
    public abstract float ProcessBurnoutAccelAI(CommonCar car, long tick);

    /// <summary>Returns the grip that the burnout earns.</summary>
    public abstract float ProcessBurnoutBonusAI(CommonCar car, long tick);

    /// <summary>Returns the best revs for the launch and for shifting up from each gear. The next call overwrites the array.</summary>
    protected float[] GetPoints(CommonCar car)
    {
        var gears = car.CarDesc.gearBox.gears.Length;
        if (!_pointsByGears.TryGetValue(gears, out var points)) _pointsByGears.Add(gears, points = new float[gears]);
        CarCalculator.OptimalLaunchAndShiftPointsRpm(car, car.CarDesc.engine.revLimiter, points);
        return points;
    }

    /// <summary>Returns the index of the car's next launch or shift point. A car with its brake on is about to launch.</summary>
    protected static int PointIndex(CommonCar car, float[] points) =>
        car.PhysCar.brake > 0 ? 0 : Math.Clamp(car.PhysCar.gear, 0, points.Length - 1);
}
