using System.Numerics;
using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using static QVX.UI.CarParameterModel;

namespace QVX.UI;

/// <summary>The figures of a car by its physics, as it is now and with one more upgrade.</summary>
public sealed class CarParametersModel
{
    /// <summary>Horsepower, newton metres, seconds and kilograms.</summary>
    private readonly record struct Figures(float Power, float Torque, float ShiftTime, int Grip, float Weight, float Nitro)
    {
        public int Rating => CarCalculator.CalculateRating(Power, Torque, Nitro, Weight, Grip, ShiftTime);
    }

    /// <param name="upgrade">Null if it is already installed.</param>
    public CarParametersModel(CarState car, CarUpgradeBalance? upgrade)
    {
        var isMetric = Services.Settings.IsMetric;
        var installed = RaceCarUpgradeParams.Create(car, useNitro: false);
        var upgraded = upgrade is null ? installed : With(installed, upgrade);
        var nitro = car.UpgradesState.GetInstalledValueFor(UpgradeType.Q2Z);
        var upgradedNitro = nitro + (upgrade?.Base.Type == UpgradeType.Q2Z ? upgrade.Value : 0);
        var stock = Measure(car.Balance, RaceCarUpgradeParams.Empty, 0);
        var now = Measure(car.Balance, installed, nitro);
        var then = Measure(car.Balance, upgraded, upgradedNitro);

        _drive = () => (CarFigures.SimulateQuarterMile(car.Balance, installed), CarFigures.SimulateQuarterMile(car.Balance, upgraded));
        Parameters =
        [
            Show(Stat.Power, isMetric ? LocalizationKey.PowerKw : LocalizationKey.PowerHp, 2, stock.Power, now.Power, then.Power, isMetric ? ImperialConverter.FromHp : null),
            Show(Stat.Torque, isMetric ? LocalizationKey.TorqueNm : LocalizationKey.TorqueLbf, 2, stock.Torque, now.Torque, then.Torque, isMetric ? null : ImperialConverter.ToLbsFt),
            Show(Stat.ShiftTime, LocalizationKey.ShiftTimeMs, 1, 1, now.ShiftTime, then.ShiftTime, null, decimals: 3),
            Show(Stat.Grip, LocalizationKey.UpgradeGrip, 2, CarCalculator.MaxGrip, now.Grip, then.Grip, null),
            Show(Stat.Weight, isMetric ? LocalizationKey.WeightKg : LocalizationKey.WeightLb, 1.5f, stock.Weight, now.Weight, then.Weight, isMetric ? null : ImperialConverter.ToLbs),
            Show(Stat.Nitro, isMetric ? LocalizationKey.NitroNm : LocalizationKey.NitroLbf, 1, stock.Power, now.Nitro, then.Nitro, isMetric ? null : ImperialConverter.ToLbsFt),
            Show(Stat.Rating, "", 1, int.MaxValue, Rate(installed, nitro), Rate(upgraded, upgradedNitro), null),
        ];

        // Tuning does not count towards the rating on the car's card, which is on the same page.
        int Rate(RaceCarUpgradeParams upgrades, float nitro) => Measure(car.Balance, upgrades with { TuningParams = default }, nitro).Rating;
    }

    private readonly Func<(Task<float> Now, Task<float> Then)> _drive;

    /// <summary>In the order of <see cref="Stat"/>.</summary>
    public IReadOnlyList<CarParameterModel> Parameters { get; }

    /// <summary>Simulates the quarter mile, now and with the upgrade. The results are in seconds.</summary>
    public (Task<float> Now, Task<float> Then) DriveQuarterMile() => _drive();

    public CarParameterModel GetStat(Stat type) => Parameters[(int)type];

    private static CarParameterModel Show(
        Stat type, string titleId, float room, float stock, float now, float then, Func<float, float>? convert, int decimals = 0)
    {
        var shown = new CarParameterModel(type, titleId, room * Convert(stock), decimals);
        shown.SetValue(Convert(now), Convert(then) - Convert(now));
        return shown;

        // Whole figures are truncated, as in the garage and at the dealer, so that a car has the same power everywhere.
        float Convert(float value)
        {
            value = convert?.Invoke(value) ?? value;
            return decimals == 0 ? MathF.Truncate(value) : value;
        }
    }

    private static RaceCarUpgradeParams With(RaceCarUpgradeParams car, CarUpgradeBalance upgrade) => upgrade.Base.Type switch
    {
        UpgradeType.Engine => car with { EngineUpgrade = car.EngineUpgrade + upgrade.Value },
        UpgradeType.DriveTrain => car with { GearShiftTimeUpgrade = car.GearShiftTimeUpgrade + upgrade.Value },
        UpgradeType.Tires => car with { FrictionUpgrade = car.FrictionUpgrade + upgrade.Value },
        UpgradeType.Weight => car with { WeightUpgrade = car.WeightUpgrade + upgrade.Value },
        UpgradeType.Q2Z => car.WithNitro(car.NitroTorque + upgrade.Value),
        _ => car,
    };

    private static Figures Measure(CarBalance model, RaceCarUpgradeParams upgrades, float nitro)
    {
        var car = new CommonCar(CarBuilder.LoadPhysics(model.AssetName).GetCarDesc(), [], Matrix4x4.Identity);
        RaceCarFactory.SetUpgradesForCar(car, upgrades);
        var (torque, power) = CarCalculator.CalculateMaxTorquePower(car);
        return new(power, torque, car.CarDesc.gearBox.gearShiftingDelay, CarCalculator.CalculateGrip(car.CarDesc), car.CarDesc.weight.mass, nitro);
    }
}
