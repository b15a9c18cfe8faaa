using System.Numerics;
using Plugins.Vyro.Common.Models;
using Q2X.RaceServer.Common;
using QVX.Race;
using Vyro;

namespace QVX.Tests;

/// <summary>One well-behaved car: rear drive, 400 N m, six gears.</summary>
public static class TestCars
{
    public static FullCarDesc Describe()
    {
        var desc = new CarDesc();
        desc.weight.mass = 1500;
        desc.weight.frontPercent = 52;
        desc.weight.upPercent = 35;
        desc.weight.bounds = new CarDesc.Bounds { center = new Vector3(0, 0.6f, 0), extents = new Vector3(0.9f, 0.7f, 2.2f) };
        desc.gearBox.gears = [3.4f, 2.2f, 1.6f, 1.25f, 1, 0.85f];
        desc.transmission.gearType = GearType.GEAR_RWD;
        desc.transmission.gearShiftType = GearShiftType.Manual;
        desc.transmission.clutchMaxTorque = 900;
        desc.engine.torqueCurveSamples =
            [Sample(1000, 220), Sample(2500, 330), Sample(4500, 400), Sample(6200, 380), Sample(7400, 290), Sample(8500, 180)];
        desc.engine.revLimiter = 8000;
        foreach (var tyre in new[] { desc.frontTyre, desc.rearTyre }) (tyre.width, tyre.profile, tyre.discDiam) = (255, 40, 18);
        return new FullCarDesc(desc, [new(-0.75f, 0.384f, 1.3f), new(0.75f, 0.384f, 1.3f), new(-0.75f, 0.384f, -1.3f), new(0.75f, 0.384f, -1.3f)], 3000);
    }

    public static CommonCar Build(RaceCarUpgradeParams? upgrades = null) =>
        RaceCarFactory.CreateCar(Describe(), isWetAsphalt: false, upgrades ?? RaceCarUpgradeParams.DefaultNitro);

    private static CarDesc.TorqueCurveSample Sample(float rpm, float torque) => new() { rpm = rpm, torque = torque };
}
