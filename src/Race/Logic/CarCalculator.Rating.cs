using System.Numerics;
using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Data;
using Vyro;

namespace QVX.Race;

public static partial class CarCalculator
{
    /// <summary>The number that stands for a whole car with its upgrades.</summary>
    /// <param name="carUpgrades">Null for the car as it is bought.</param>
    public static int CalculateUpgradeRating(CarUpgradesState? carUpgrades, CarDesc desc)
    {
        var upgrades = RaceCarUpgradeParams.Create(carUpgrades, useNitro: false);
        var car = new CommonCar(desc, [], Matrix4x4.Identity);
        RaceCarFactory.SetUpgradesForCar(car, upgrades);

        float maxTorque = 0, maxPower = 0;
        foreach (var sample in car.CarDesc.engine.torqueCurveSamples)
        {
            car.PhysCar.GetDynoGraphAtRPM(sample.rpm, out var torque, out var power, out _);
            maxTorque = Math.Max(maxTorque, torque);
            maxPower = Math.Max(maxPower, power);
        }
        return CalculateRating(
            maxPower, maxTorque, upgrades.NitroTorque, car.CarDesc.weight.mass, CalculateGrip(car.CarDesc), car.CarDesc.gearBox.gearShiftingDelay);
    }
}
