using Q2X;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>How worn a car is, and what takes that off.</summary>
public sealed class DurabilityScreen : ScreenPresenter<DurabilityScreen, DurabilityScreenModel, DurabilityScreenView, DurabilityScreenPresenter>, IShownCar
{
    private Action? _onClose;

    public CarState? ShownCar => Presenter.Model.Car?.State;

    /// <param name="carObjectId">Of the car itself, not of its model.</param>
    /// <param name="onClose">Called once the screen was left, in whichever way.</param>
    public static Task<DurabilityScreen?> OpenForCar(string carObjectId, IWorkshopService workshopService, Action? onClose = null)
    {
        WorkshopRoom.Set(Screen, workshopService);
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

    protected override async Task AsyncActivate() => await RepaintAsyncTask();

    protected override void OnEnable()
    {
        base.OnEnable();
        if (View!.MainControl is { } control) Interface.Current.Select(control);
    }

    [Address("Screens/DurabilityScreen")]
    private static SceneObject Template() => new DurabilityScreen().Build(new DurabilityScreenView());
}

public sealed class DurabilityScreenModel
{
    /// <summary>Null when the player has lost the car meanwhile.</summary>
    public CarStateObject? Car { get; set; }

    /// <summary>0 to 1.</summary>
    public double DurabilityPercentage { get; set; }
    public int DurabilityUnits { get; set; }
    public int MaxDurabilityUnits { get; set; }

    /// <summary>Races that the car has driven.</summary>
    public int Mileage { get; set; }

    /// <summary>What is being done now.</summary>
    public MaintenanceType MaintenanceType { get; set; }
    public DateTime MaintenanceEnd { get; set; }
    public TimeSpan CurrentMaintenanceDuration { get; set; }
    public TimeSpan RemainingMaintenance => MaintenanceEnd - Services.GetTime();

    /// <summary>Of the full service, in this workshop.</summary>
    public ItemAmount MaintenanceCost { get; set; } = ItemAmount.None;
    public TimeSpan PaidMaintenanceDuration { get; set; }
    public TimeSpan FreeMaintenanceDuration { get; set; }

    /// <summary>Clubs have none.</summary>
    public bool IsFreeServiceAvailable { get; set; }

    /// <summary>A call to the workshop is under way.</summary>
    public bool IsWaiting { get; set; }

    public bool IsFullDurability => DurabilityUnits >= MaxDurabilityUnits;
    public int Percent => DurabilityStatesSo.ToPercent(DurabilityPercentage);

    /// <summary>What the car has now: it climbs to where the service leads, as that runs.</summary>
    public int GetCurrentPercent(double restoreTo)
    {
        if (MaintenanceType == MaintenanceType.None) return Percent;
        var left = CurrentMaintenanceDuration > TimeSpan.Zero ? RemainingMaintenance / CurrentMaintenanceDuration : 0;
        return DurabilityStatesSo.ToPercent(DurabilityPercentage + Math.Max(0, restoreTo - DurabilityPercentage) * (1 - Math.Clamp(left, 0, 1)));
    }
}
