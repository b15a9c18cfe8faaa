using Plugins.Vyro.Common.Models;
using Q2X.RaceServer.Common;
using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using QVX.Presentation;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.UI;

/// <summary>What a car can do as it stands, with its upgrades and its tuning.</summary>
/// <param name="Power">Horsepower.</param>
/// <param name="Mass">Kilograms.</param>
/// <param name="QuarterMile">Seconds of the standard driver; null while he is still under way.</param>
public sealed record CarFigures(float Power, float Mass, int Grip, float? QuarterMile)
{
    /// <summary>Of the model as it is bought.</summary>
    public static CarFigures Of(CarBalance car) => Measure(car, RaceCarUpgradeParams.Empty) with { QuarterMile = car.QuarterMileTime };

    /// <summary>Of a player's car. The time of one that was changed takes <see cref="DriveQuarterMile(CarState)"/>.</summary>
    public static CarFigures Of(CarState car)
    {
        var upgrades = RaceCarUpgradeParams.Create(car, useNitro: false);
        return Measure(car.Balance, upgrades) with { QuarterMile = IsStock(upgrades) ? car.Balance.QuarterMileTime : null };
    }

    /// <summary>Lets the standard driver take the car over the strip, beside the game: it takes a twentieth of a second.</summary>
    public static Task<float> DriveQuarterMile(CarState car) => DriveQuarterMile(car.Balance, RaceCarUpgradeParams.Create(car, useNitro: false));

    /// <inheritdoc cref="DriveQuarterMile(CarState)"/>
    public static Task<float> DriveQuarterMile(CarBalance model, RaceCarUpgradeParams upgrades)
    {
        var (known, key) = (GameLoop.Current.Part<Drives>().ByCar, $"{model.AssetName} {upgrades}");
        if (known.TryGetValue(key, out var driven)) return driven;
        var description = CarSource.Of(model.AssetName)!.Physics;
        return known[key] = Task.Run(() => new OneCarRaceSimulation().RunRace(
            RaceCarFactory.CreateCar(description, isWetAsphalt: false, upgrades), Distance.Distance14, isBurnout: false, isWetAsphalt: false));
    }

    /// <summary>A screen asks again whenever something about the player changes.</summary>
    private sealed class Drives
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
