/*
 * Describes one fixed car in code and builds a new CommonCar from it on each call of Build. The
 * description is made once and shared by all these cars.
 */
using Plugins.Vyro.Common.Models;
using Q2X.RaceServer.Common;
using QVX.Race;
using Vyro;

namespace Bench;

/// <summary>A rear-wheel-drive car with 400 N m and six gears.</summary>
public static class BenchCars
{
    private static readonly FullCarDesc s_desc = Describe();

    public static CommonCar Build() => RaceCarFactory.CreateCar(s_desc, isWetAsphalt: false, RaceCarUpgradeParams.DefaultNitro);

    private static FullCarDesc Describe()
    {
        var desc = new CarDesc();
        desc.weight.mass = 1500;
        desc.weight.bounds = new CarDesc.Bounds { center = new(0, 0.6f, 0), extents = new(0.9f, 0.7f, 2.2f) };
        desc.gearBox.gears = [3.4f, 2.2f, 1.6f, 1.25f, 1, 0.85f];
        desc.transmission.gearType = GearType.GEAR_RWD;
        desc.transmission.gearShiftType = GearShiftType.Manual;
        desc.transmission.clutchMaxTorque = 900;
        // Samples rise in rpm. Torque peaks at 4500 rpm, but power peaks later: 380 N m at 6200
        // rpm (649 rad/s) are about 247 kW.
        desc.engine.torqueCurveSamples = [.. new (float Rpm, float Torque)[] { (1000, 220), (2500, 330), (4500, 400), (6200, 380), (7400, 290), (8500, 180) }
            .Select(sample => new CarDesc.TorqueCurveSample { rpm = sample.Rpm, torque = sample.Torque })];
        // The wheels sit 1.5 apart across the car and 2.6 along it.
        return new FullCarDesc(desc, [new(-0.75f, 0.4f, 1.3f), new(0.75f, 0.4f, 1.3f), new(-0.75f, 0.4f, -1.3f), new(0.75f, 0.4f, -1.3f)], 3000);
    }
}
