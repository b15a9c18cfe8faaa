using QVX.Cloud.Shared.Data;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Applies each change at once as a trial; leaving the screen asks once whether to save.</summary>
public sealed partial class TuningScreenPresenter : Presenter<TuningScreenModel>
{
    private string _carObjectId = "";

    private TuningType _currentTuningTab = TuningScreen.LastOpenedTab;
    private float _startingPowerTractionBalanceValue, _startingNitroValue;

    private CarState? Car => Services.User.GetUserCarByServerId(_carObjectId)?.State;
    private CarTuningGearboxState Gearbox => Car!.GetTuningState<CarTuningGearboxState>()!;
    private CarTuningPowerTractionState PowerTraction => Car!.GetTuningState<CarTuningPowerTractionState>()!;
    private CarTuningNitroState Nitro => Car!.GetTuningState<CarTuningNitroState>()!;

    public void InitCar(string carObjectId)
    {
        (_carObjectId, Model.Car) = (carObjectId, Services.User.GetUserCarByServerId(carObjectId));
        KeepStart();
    }

    /// <summary>Keeps the values to which the balances can be reset.</summary>
    private void KeepStart()
    {
        if (Car is not null) (_startingPowerTractionBalanceValue, _startingNitroValue) = (PowerTraction.GetTuningValue(), Nitro.GetTuningValue());
    }

    public override Task UpdateModel()
    {
        Model.Car = Services.User.GetUserCarByServerId(_carObjectId);
        if (Model.Car is not { State: { } car }) return Task.CompletedTask;
        UpdateEditors(car);
        if (Model.IsTabLocked(_currentTuningTab)) _currentTuningTab = TuningType.FinalDrive;
        Model.TuningType = _currentTuningTab;
        Model.IsUnsaved = IsAnyUnsavedTunings();
        Model.CanReset = _currentTuningTab switch
        {
            TuningType.FinalDrive => Gearbox.IsDirty(),
            TuningType.PowerAndTraction => PowerTraction.GetTuningValue() != _startingPowerTractionBalanceValue,
            _ => Nitro.GetTuningValue() != _startingNitroValue,
        };
        Model.CanFactoryReset = _currentTuningTab switch
        {
            TuningType.FinalDrive => GetGearsValueSafe().Prepend(GetFinalDriveStateValueSafe()).Zip(Stock.gearBox.gears.Prepend(Stock.gearBox.finalDrive)).Any(static gear => MathF.Abs(gear.First - gear.Second) >= .001f),
            TuningType.PowerAndTraction => PowerTraction.GetTuningValue() != 0,
            _ => Nitro.GetTuningValue() != 0,
        };
        return Task.CompletedTask;
    }

    public void ChangeTab(TuningType type)
    {
        _currentTuningTab = TuningScreen.LastOpenedTab = type;
        TuningScreen.Screen.RepaintNow();
    }

    /// <summary>Opens the next or previous tab, skipping locked ones.</summary>
    public void StepTab(int by)
    {
        var count = Enum.GetValues<TuningType>().Length;
        var next = _currentTuningTab;
        do next = (TuningType)(((int)next + by + count) % count);
        while (Model.IsTabLocked(next));
        ChangeTab(next);
    }

    public bool IsAnyUnsavedTunings() => Car is not null && (Gearbox.IsDirty() || PowerTraction.IsDirty() || Nitro.IsDirty());

    public Task<bool> CanHide()
    {
        if (!IsAnyUnsavedTunings()) return Task.FromResult(true);
        var answered = new TaskCompletionSource<bool>();
        ConfirmPopup.Open(
            LocalizationKey.SaveTuningMessage, LocalizationKey.SaveButton, () => Leave(SaveTuning), () => Leave(CancelSave),
            cancelButtonKey: "lbl_dont_save_btn", leaveCallback: () => answered.SetResult(false));
        return answered.Task;

        void Leave(Action answer)
        {
            if (Car is not null) answer(); // it may have been sold meanwhile
            KeepStart(); // the player may only have gone to the shop, and come back
            answered.SetResult(true);
        }
    }

    public void SaveTuning()
    {
        Car!.RaceStatsState.Clear();
        Services.User.ApplyTunings(Car);
    }

    public void CancelSave()
    {
        Gearbox.ResetTuning();
        PowerTraction.ResetTuning();
        Nitro.ResetTuning();
        Car!.RaceStatsState.Clear();
    }

    public void OnTestDrive() => TestDriveSettingsPopup.Open().Forget();

    public void ShowInfo()
    {
        var (title, text) = _currentTuningTab switch
        {
            TuningType.FinalDrive => ("lbl_tuning_gearbox", LocalizationKey.FinalDriveTuningInfo),
            TuningType.PowerAndTraction => ("lbl_tuning_power_grip", LocalizationKey.PowerTractionTuningInfo),
            _ => ("lbl_tuning_power_duration", LocalizationKey.NitroTuningInfo),
        };
        MsgPopup.Open(title, text).Forget();
    }
}
