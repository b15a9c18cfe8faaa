using System.Numerics;
using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using Vyro;

namespace QVX.UI;

// The editors: the figures that they show, calculated by the physics, and their changes.
public sealed partial class TuningScreenPresenter
{
    /// <summary>The stock description of the last tuned model, cached because a slider needs it in every step.</summary>
    private (string Asset, CarDesc Description) _stock = ("", null!);

    /// <summary>Horsepower and grip with those upgrades, cached because tuning is calculated from them.</summary>
    private (string Asset, RaceCarUpgradeParams Upgrades, float Power, float Grip) _measured = ("", default, 0, 0);

    public void OnFinalDriveSliderChanged(float value) => Apply(() => SetFinalDrive(value));

    /// <summary>Moves the other gears along where necessary, so that each gear stays longer than the one before.</summary>
    public void OnGearSliderChanged(int gear, float value) => Apply(() => Gearbox.SetGearTuningValue(
        [.. GetGearsValueSafe().Select((ratio, i) => i == gear ? value : i < gear ? MathF.Max(ratio, value) : MathF.Min(ratio, value))]));

    public void OnPowerTractionSliderChanged(float position) => Apply(() => PowerTraction.SetTuningValue(TuningBalanceModel.ToBalance(position)));
    public void OnNitroSliderChanged(float position) => Apply(() => Nitro.SetTuningValue(TuningBalanceModel.ToBalance(position)));

    /// <summary>Reverts the open editor to the saved tuning.</summary>
    public void OnReset() => Apply(_currentTuningTab switch
    {
        TuningType.FinalDrive => OnResetGearsState,
        TuningType.PowerAndTraction => OnResetPowerTraction,
        _ => OnResetNitro,
    });

    /// <summary>Resets the open editor to the factory values of the model.</summary>
    public void OnFactoryReset() => Apply(_currentTuningTab switch
    {
        TuningType.FinalDrive => OnFactoryResetGearsState,
        TuningType.PowerAndTraction => OnFactoryResetPowerTraction,
        _ => OnFactoryResetNitro,
    });

    private void OnResetGearsState() => Gearbox.ResetTuning();
    private void OnResetPowerTraction() => PowerTraction.SetTuningValue(_startingPowerTractionBalanceValue);
    private void OnResetNitro() => Nitro.SetTuningValue(_startingNitroValue);

    /// <summary>Resets the gearbox. A car that was never tuned gets no values, so that nothing counts as unsaved.</summary>
    private void OnFactoryResetGearsState()
    {
        SetFinalDrive(Stock.gearBox.finalDrive);
        Gearbox.SetGearTuningValue(Gearbox.GetGearsValues() is null ? null : Stock.gearBox.gears);
    }

    /// <summary>Sets the final drive. A car that was saved with that of its model has 0, which must not count as unsaved when the player returns to it.</summary>
    private void SetFinalDrive(float value) =>
        Gearbox.SetTuningValue(Gearbox.GetValue() == 0 && MathF.Abs(value - Stock.gearBox.finalDrive) < .001f ? 0 : value);

    private void OnFactoryResetPowerTraction() => PowerTraction.SetTuningValue(0);
    private void OnFactoryResetNitro() => Nitro.SetTuningValue(0);

    private CarDesc Stock
    {
        get
        {
            var asset = Car!.Balance.AssetName;
            if (_stock.Asset != asset) _stock = (asset, CarBuilder.LoadPhysics(asset).GetCarDesc());
            return _stock.Description;
        }
    }

    private static void Apply(Action change)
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
        Model.TuningNitroModel = UpdateNitroTabModel(car);
    }

    private TuningFinalDriveModel UpdateFinalDriveTabModel()
    {
        var (description, balance) = (new CarDesc(), Gearbox.Balance);
        description.CopyFrom(Stock);
        (description.gearBox.finalDrive, description.gearBox.gears) = (GetFinalDriveStateValueSafe(), GetGearsValueSafe());
        return new(
            GetTuningGraph(description), (int)description.engine.revLimiter, description.gearBox.finalDrive, Stock.gearBox.finalDrive,
            balance?.FinalDriveMin ?? Stock.gearBox.finalDrive, balance?.FinalDriveMax ?? Stock.gearBox.finalDrive, description.gearBox.gears,
            Stock.gearBox.gears, balance?.GearMin ?? 0, balance?.GearMax ?? 0);
    }

    private static CarCalculator.RpmSpeed[] GetTuningGraph(CarDesc description) =>
        CarCalculator.GearRatioVsRpmAndSpeed(description, description.engine.revLimiter, GetLaunchAndShiftPoints(description));

    /// <summary>Every gear is shifted at the rev limiter.</summary>
    private static float[] GetLaunchAndShiftPoints(CarDesc description) => [description.engine.idleRPM, .. description.gearBox.gears.Select(_ => description.engine.revLimiter)];

    private TuningBalanceModel UpdatePowerTractionTabModel(CarState car)
    {
        var upgrades = RaceCarUpgradeParams.Create(car.UpgradesState.GetInstalledValueFor);
        if ((_measured.Asset, _measured.Upgrades) != (car.Balance.AssetName, upgrades)) GetPowerStats(car.Balance.AssetName, upgrades);
        return new(
            Services.Settings.IsMetric ? ImperialConverter.FromHp(_measured.Power) : _measured.Power, _measured.Grip,
            PowerTraction.Balance?.PowerMaxChange ?? 0, PowerTraction.Balance?.TractionMaxChange ?? 0, PowerTraction.GetTuningValue());
    }

    private TuningBalanceModel UpdateNitroTabModel(CarState car)
    {
        var power = car.UpgradesState.GetInstalledValueFor(UpgradeType.Q2Z);
        return new(
            Services.Settings.IsMetric ? power : ImperialConverter.ToLbsFt(power), RaceCarUpgradeParams.DefaultNitro.NitroDuration,
            Nitro.Balance?.NitroPowerMaxChange ?? 0, Nitro.Balance?.NitroDurationMaxChange ?? 0, Nitro.GetTuningValue());
    }

    private void GetPowerStats(string asset, RaceCarUpgradeParams upgrades)
    {
        var car = new CommonCar(Stock, [], Matrix4x4.Identity);
        RaceCarFactory.SetUpgradesForCar(car, upgrades);
        _measured = (asset, upgrades, CarCalculator.CalculateMaxTorquePower(car).Power, (float)CarCalculator.CalculateExactGrip(car.CarDesc));
    }
}
