using System.Numerics;
using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Data;
using Vyro;

namespace QVX.Race;

public static partial class CarCalculator
{
    /// <summary>Returns the rating of a car with its upgrades.</summary>
    /// <param name="carUpgrades">Null for the car as it is bought.</param>
    public static int CalculateUpgradeRating(CarUpgradesState? carUpgrades, CarDesc desc)
    {
        var upgrades = RaceCarUpgradeParams.Create(carUpgrades, useNitro: false);
        var car = new CommonCar(desc, [], Matrix4x4.Identity);
        RaceCarFactory.SetUpgradesForCar(car, upgrades);
        var (torque, power) = CalculateMaxTorquePower(car);
        return CalculateRating(
            power, torque, upgrades.NitroTorque, car.CarDesc.weight.mass, CalculateGrip(car.CarDesc), car.CarDesc.gearBox.gearShiftingDelay);
    }

    /// <summary>Returns the peak torque in newton metres and the peak power in horsepower, which may be at different engine speeds.</summary>
    public static (float Torque, float Power) CalculateMaxTorquePower(CommonCar car)
    {
        float maxTorque = 0, maxPower = 0;
        foreach (var sample in car.CarDesc.engine.torqueCurveSamples)
        {
            car.PhysCar.GetDynoGraphAtRPM(sample.rpm, out var torque, out var power, out _);
            (maxTorque, maxPower) = (MathF.Max(maxTorque, torque), MathF.Max(maxPower, power));
        }
        return (maxTorque, maxPower);
    }
}
