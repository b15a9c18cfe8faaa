using Plugins.Vyro.Common.Models;
using Q2X.RaceServer.Common;
using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using QVX.Presentation;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.UI;

/// <summary>A car's performance with its current upgrades and tuning.</summary>
/// <param name="Power">Horsepower.</param>
/// <param name="Mass">Kilograms.</param>
/// <param name="QuarterMile">Time of the standard driver in seconds; null while it is being simulated.</param>
public sealed record CarFigures(float Power, float Mass, int Grip, float? QuarterMile)
{
    /// <summary>Returns the figures of a new car.</summary>
    public static CarFigures Of(CarBalance car) => Measure(car, RaceCarUpgradeParams.Empty) with { QuarterMile = car.QuarterMileTime };

    /// <summary>Returns the figures of a player's car. For a modified car, get the time from <see cref="SimulateQuarterMile(CarState)"/>.</summary>
    public static CarFigures Of(CarState car)
    {
        var upgrades = RaceCarUpgradeParams.Create(car, useNitro: false);
        return Measure(car.Balance, upgrades) with { QuarterMile = IsStock(upgrades) ? car.Balance.QuarterMileTime : null };
    }

    /// <summary>Simulates a quarter-mile run with the standard driver on the thread pool, which takes about 50 ms.</summary>
    public static Task<float> SimulateQuarterMile(CarState car) => SimulateQuarterMile(car.Balance, RaceCarUpgradeParams.Create(car, useNitro: false));

    /// <inheritdoc cref="SimulateQuarterMile(CarState)"/>
    public static Task<float> SimulateQuarterMile(CarBalance model, RaceCarUpgradeParams upgrades)
    {
        var (known, key) = (GameLoop.Current.Part<Runs>().ByCar, $"{model.AssetName} {upgrades}");
        if (known.TryGetValue(key, out var driven)) return driven;
        var description = CarSource.Of(model.AssetName)!.Physics;
        return known[key] = Task.Run(() => new OneCarRaceSimulation().RunRace(
            RaceCarFactory.CreateCar(description, isWetAsphalt: false, upgrades), Distance.Distance14, isBurnout: false, isWetAsphalt: false));
    }

    /// <summary>Cached results, since screens ask again after every change of the player.</summary>
    private sealed class Runs
    {
        public Dictionary<string, Task<float>> ByCar { get; } = [];
    }

    private static bool IsStock(RaceCarUpgradeParams upgrades) =>
        upgrades with { TuningParams = default, NitroDuration = 0 } == default
        && upgrades.TuningParams is { FinalDriveTuningValue: 0, PowerBalanceTuningValue: 0, TractionBalanceTuningValue: 0, GearboxTuningValue: null or [] };

    private static CarFigures Measure(CarBalance model, RaceCarUpgradeParams upgrades)
    {
        var car = new CommonCar(CarBuilder.LoadPhysics(model.AssetName).GetCarDesc(), [], System.Numerics.Matrix4x4.Identity);
        RaceCarFactory.SetUpgradesForCar(car, upgrades);
        return new(CarCalculator.CalculateMaxTorquePower(car).Power, car.CarDesc.weight.mass, CarCalculator.CalculateGrip(car.CarDesc), null);
    }
}
