using System.Numerics;
using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using Vyro;

namespace QVX.UI;

// What the editors show, from the physics, and what they change.
public sealed partial class TuningScreenPresenter
{
    /// <summary>Of the model that was tuned last: a slider asks for it in every step.</summary>
    private (string Asset, CarDesc Description) _stock = ("", null!);

    /// <summary>Horsepower and grip with those upgrades: tuning is worked out from them.</summary>
    private (string Asset, RaceCarUpgradeParams Upgrades, float Power, int Grip) _measured = ("", default, 0, 0);

    public void OnFinalDriveSliderChanged(float value) => Try(() => Gearbox.SetTuningValue(value));

    /// <summary>The neighbours give way, so that each gear is longer than the one before.</summary>
    public void OnGearSliderChanged(int gear, float value) => Try(() => Gearbox.SetGearTuningValue(
        [.. GetGearsValueSafe().Select((ratio, i) => i == gear ? value : i < gear ? MathF.Max(ratio, value) : MathF.Min(ratio, value))]));

    public void OnPowerTractionSliderChanged(float position) => Try(() => PowerTraction.SetTuningValue(TuningBalanceModel.ToBalance(position)));
    public void OnNitroSliderChanged(float position) => Try(() => Nitro.SetTuningValue(TuningBalanceModel.ToBalance(position)));

    /// <summary>Back to what the car had when the screen opened.</summary>
    public void OnReset() => Try(() =>
    {
        if (_currentTuningTab == TuningType.FinalDrive) Gearbox.ResetTuning();
        else if (_currentTuningTab == TuningType.PowerAndTraction) PowerTraction.SetTuningValue(_startingPowerTractionBalanceValue);
        else Nitro.SetTuningValue(_startingNitroValue);
    });

    /// <summary>Back to what the model was built with.</summary>
    public void OnFactoryReset() => Try(() =>
    {
        if (_currentTuningTab == TuningType.PowerAndTraction) PowerTraction.SetTuningValue(0);
        else if (_currentTuningTab == TuningType.Nitro) Nitro.SetTuningValue(0);
        else
        {
            // A car that was never tuned keeps its own values without a trial: nothing is unsaved then.
            Gearbox.SetTuningValue(Gearbox.HasValue() ? Stock.gearBox.finalDrive : 0);
            Gearbox.SetGearTuningValue(Gearbox.GetGearsValues() is null ? null : Stock.gearBox.gears);
        }
    });

    private CarDesc Stock
    {
        get
        {
            var asset = Car!.Balance.AssetName;
            if (_stock.Asset != asset) _stock = (asset, CarBuilder.LoadPhysics(asset).GetCarDesc());
            return _stock.Description;
        }
    }

    private static void Try(Action change)
    {
        change();
        TuningScreen.Screen.RepaintNow();
    }

    private float GetFinalDriveStateValueSafe() => Gearbox.GetTuningValue() is var value and not 0 ? value : Stock.gearBox.finalDrive;
    private float[] GetGearsValueSafe() => [.. Stock.gearBox.gears.Select((stock, i) => Gearbox.GetGearTuningValue(i) is var value and not 0 ? value : stock)];

    private void UpdateEditors(CarState car)
    {
        Model.FinalDriveModel = UpdateFinalDriveTabModel();
        Model.PowerTractionModel = UpdatePowerTractionTabModel(car);
        Model.NitroModel = new(
            car.UpgradesState.GetInstalledValueFor(UpgradeType.Q2Z), RaceCarUpgradeParams.DefaultNitro.NitroDuration,
            Nitro.Balance?.NitroPowerMaxChange ?? 0, Nitro.Balance?.NitroDurationMaxChange ?? 0, Nitro.GetTuningValue());
    }

    private TuningFinalDriveModel UpdateFinalDriveTabModel()
    {
        var (description, balance) = (new CarDesc(), Gearbox.Balance);
        description.CopyFrom(Stock);
        (description.gearBox.finalDrive, description.gearBox.gears) = (GetFinalDriveStateValueSafe(), GetGearsValueSafe());
        var limiter = description.engine.revLimiter;
        float[] points = [description.engine.idleRPM, .. description.gearBox.gears.Select(_ => limiter)];
        return new(
            CarCalculator.GearRatioVsRpmAndSpeed(description, limiter, points), (int)limiter, description.gearBox.finalDrive, Stock.gearBox.finalDrive,
            balance?.FinalDriveMin ?? Stock.gearBox.finalDrive, balance?.FinalDriveMax ?? Stock.gearBox.finalDrive, description.gearBox.gears,
            Stock.gearBox.gears, balance?.GearMin ?? 0, balance?.GearMax ?? 0);
    }

    private TuningBalanceModel UpdatePowerTractionTabModel(CarState car)
    {
        var upgrades = RaceCarUpgradeParams.Create(car.UpgradesState.GetInstalledValueFor);
        if ((_measured.Asset, _measured.Upgrades) != (car.Balance.AssetName, upgrades)) Measure(car.Balance.AssetName, upgrades);
        return new(
            Services.Settings.IsMetric ? ImperialConverter.FromHp(_measured.Power) : _measured.Power, _measured.Grip,
            PowerTraction.Balance?.PowerMaxChange ?? 0, PowerTraction.Balance?.TractionMaxChange ?? 0, PowerTraction.GetTuningValue());
    }

    private void Measure(string asset, RaceCarUpgradeParams upgrades)
    {
        var car = new CommonCar(Stock, [], Matrix4x4.Identity);
        RaceCarFactory.SetUpgradesForCar(car, upgrades);
        var power = 0f;
        foreach (var sample in car.CarDesc.engine.torqueCurveSamples)
        {
            car.PhysCar.GetDynoGraphAtRPM(sample.rpm, out _, out var horsepower, out _);
            power = MathF.Max(power, horsepower);
        }
        _measured = (asset, upgrades, power, CarCalculator.CalculateGrip(car.CarDesc));
    }
}
