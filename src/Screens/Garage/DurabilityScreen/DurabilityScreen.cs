using Q2X;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows the condition of a car and offers services that restore it.</summary>
public sealed class DurabilityScreen : ScreenPresenter<DurabilityScreen, DurabilityScreenModel, DurabilityScreenView, DurabilityScreenPresenter>, IShownCar
{
    private Action? _onClose;

    public CarState? ShownCar => Presenter.Model.Car?.State;

    /// <param name="carObjectId">Id of the player's car, not of its model.</param>
    /// <param name="onClose">Called once the screen was left, in whichever way.</param>
    public static Task<DurabilityScreen?> OpenForCar(string carObjectId, IWorkshopService workshopService, Action? onClose = null)
    {
        WorkshopBackground.Set(Screen, workshopService);
        Screen._onClose = onClose;
        GetPresenter().InitCar(carObjectId, workshopService);
        return Open();
    }

    protected override void OnLeftStack()
    {
        var onClose = _onClose;
        _onClose = null;
        onClose?.Invoke();
    }

    protected override void OnWake()
    {
        View!.Repair.Running.Time.Finished += StartRepaintAsync;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (View!.MainControl is { } control) UserInterface.Current.Select(control);
    }

    [Address("Screens/DurabilityScreen")]
    private static SceneObject Template() => new DurabilityScreen().Build(new DurabilityScreenView());
}

public sealed class DurabilityScreenModel
{
    /// <summary>Null if the player no longer has the car.</summary>
    public CarStateObject? Car { get; set; }

    /// <summary>0 to 1.</summary>
    public double DurabilityPercentage { get; set; }
    public int DurabilityUnits { get; set; }
    public int MaxDurabilityUnits { get; set; }

    /// <summary>Races that the car has driven.</summary>
    public int Mileage { get; set; }

    /// <summary>The running service.</summary>
    public MaintenanceType MaintenanceType { get; set; }
    public DateTime MaintenanceEnd { get; set; }
    public TimeSpan CurrentMaintenanceDuration { get; set; }
    public TimeSpan RemainingMaintenance => MaintenanceEnd - Services.GetTime();

    /// <summary>The price of the full service in this workshop.</summary>
    public ItemAmount MaintenanceCost { get; set; } = ItemAmount.None;
    public TimeSpan PaidMaintenanceDuration { get; set; }
    public TimeSpan FreeMaintenanceDuration { get; set; }

    /// <summary>False in the workshops of clubs.</summary>
    public bool IsFreeServiceAvailable { get; set; }

    /// <summary>Whether a call to the workshop is pending for this car.</summary>
    public bool IsWaiting { get; set; }

    public bool IsFullDurability => DurabilityUnits >= MaxDurabilityUnits;
    public int Percent => DurabilityStatesSo.ToPercent(DurabilityPercentage);

    /// <summary>Returns the present condition in percent; it rises steadily while a service runs.</summary>
    public int GetCurrentPercent(double restoreTo)
    {
        if (MaintenanceType == MaintenanceType.None) return Percent;
        var left = CurrentMaintenanceDuration > TimeSpan.Zero ? RemainingMaintenance / CurrentMaintenanceDuration : 0;
        return DurabilityStatesSo.ToPercent(DurabilityPercentage + Math.Max(0, restoreTo - DurabilityPercentage) * (1 - Math.Clamp(left, 0, 1)));
    }
}
