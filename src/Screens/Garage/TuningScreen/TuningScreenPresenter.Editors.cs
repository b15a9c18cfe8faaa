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

    /// <summary>Takes back what was tried out in the open editor.</summary>
    public void OnReset() => Try(_currentTuningTab switch
    {
        TuningType.FinalDrive => OnResetGearsState,
        TuningType.PowerAndTraction => OnResetPowerTraction,
        _ => OnResetNitro,
    });

    /// <summary>Back to what the model was built with.</summary>
    public void OnFactoryReset() => Try(_currentTuningTab switch
    {
        TuningType.FinalDrive => OnFactoryResetGearsState,
        TuningType.PowerAndTraction => OnFactoryResetPowerTraction,
        _ => OnFactoryResetNitro,
    });

    private void OnResetGearsState() => Gearbox.ResetTuning();
    private void OnResetPowerTraction() => PowerTraction.SetTuningValue(_startingPowerTractionBalanceValue);
    private void OnResetNitro() => Nitro.SetTuningValue(_startingNitroValue);

    /// <summary>A car that was never tuned keeps its own values without a trial: nothing is unsaved then.</summary>
    private void OnFactoryResetGearsState()
    {
        Gearbox.SetTuningValue(Gearbox.HasValue() ? Stock.gearBox.finalDrive : 0);
        Gearbox.SetGearTuningValue(Gearbox.GetGearsValues() is null ? null : Stock.gearBox.gears);
    }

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

    /// <summary>Each gear is pulled to the limiter.</summary>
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
        _measured = (asset, upgrades, CarCalculator.CalculateMaxTorquePower(car).Power, CarCalculator.CalculateGrip(car.CarDesc));
    }
}
