using Plugins.Vyro.Common.Models;
using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>Drives the bots of a race.</summary>
public abstract class DriverAi
{
    public abstract CarControl ProcessCarControlAI(CommonCar car, long tick);

    /// <summary>The accelerator, 0 to 1, while the car holds its revs on the line.</summary>
    public abstract float ProcessStartAccelAI(CommonCar car, long tick);

    /// <summary>The accelerator, 0 to 1, while the tyres burn.</summary>
    public abstract float ProcessBurnoutAccelAI(CommonCar car, long tick);

    /// <summary>The grip that the burnout wins.</summary>
    public abstract float ProcessBurnoutBonusAI(CommonCar car, long tick);

    /// <summary>The best revs for the launch and for leaving each gear.</summary>
    /// <param name="cache">Kept by the driver, so that a tick allocates nothing.</param>
    protected static float[] GetPoints(CommonCar car, ref float[] cache)
    {
        if (cache.Length != car.CarDesc.gearBox.gears.Length) cache = new float[car.CarDesc.gearBox.gears.Length];
        CarCalculator.OptimalLaunchAndShiftPointsRpm(car, car.CarDesc.engine.revLimiter, cache);
        return cache;
    }

    /// <summary>A car that stands on its brake is about to launch.</summary>
    protected static int PointIndex(CommonCar car, float[] points) =>
        car.PhysCar.brake > 0 ? 0 : Math.Clamp(car.PhysCar.gear, 0, points.Length - 1);
}
