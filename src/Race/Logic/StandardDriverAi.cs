using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Utilities;
using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>Shifts in the middle of the perfect range and uses nitro in second gear.</summary>
public sealed class StandardDriverAi : DriverAi
{
    private const int NitroGear = 2;
    private const float HalfWindow = DragRaceLogic.OptimalLaunchWidthInRpm / 2f;

    public override CarControl ProcessCarControlAI(CommonCar car, long tick)
    {
        if (car.PhysCar.gear >= car.NumGears || car.IsShifting) return CarControl.Unknown;

        var points = GetPoints(car);
        int index = PointIndex(car, points);
        if ((int)car.Rpm >= points[index] - HalfWindow) return CarControl.GearUp;

        var nitro = car.PhysCar.Engine.Nitro;
        return index == NitroGear && nitro.Attempts > 0 && !nitro.IsActive ? CarControl.Nitro : CarControl.Unknown;
    }

    /// <summary>Approaches the launch revs in small steps.</summary>
    public override float ProcessStartAccelAI(CommonCar car, long tick)
    {
        float launch = GetPoints(car)[0];
        float accelerator = (float)car.PhysCar.Engine.Accelerator.Value;
        if (car.Rpm < launch) return Math.Min(1, accelerator + 0.01f);
        return car.Rpm > launch ? Math.Max(0, accelerator - 0.02f) : accelerator;
    }

    public override float ProcessBurnoutAccelAI(CommonCar car, long tick) => 1;

    /// <summary>Not deterministic: the server draws the value and sends it to the clients.</summary>
#pragma warning disable RS0030
    public override float ProcessBurnoutBonusAI(CommonCar car, long tick) => 0.5f * (0.7f + 0.3f * RandomSource.Shared.NextSingle());
#pragma warning restore RS0030
}
