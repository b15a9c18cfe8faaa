using Q2X;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Makes a car faster, one part at a time.</summary>
public sealed class CarUpgradeScreen : ScreenPresenter<CarUpgradeScreen, CarUpgradeScreenModel, CarUpgradeScreenView, CarUpgradeScreenPresenter>, IShownCar
{
    public CarState? ShownCar => Presenter.Model.CurrentCarStateObject?.State;

    /// <param name="carId">Of the car itself, not of its model.</param>
    public static Task<CarUpgradeScreen?> Open(string carId, IWorkshopService workshop)
    {
        WorkshopRoom.Set(Screen, workshop);
        GetPresenter().Setup(carId, workshop);
        return Open();
    }

    /// <summary>Not while the workshop has been asked and has not answered.</summary>
    public override Task<bool> CanHide() => Task.FromResult(!Presenter.Model.IsWaitingForUpgradeStart);

    protected override void OnWake() => View!.Upgrade.RemainingTime.Finished += StartRepaintAsync;

    protected override async Task AsyncActivate() => await RepaintAsyncTask();

    protected override void OnEnable()
    {
        base.OnEnable();
        Interface.Current.Select(View!.MainControl);
    }

    [Address("Screens/CarUpgradeScreen")]
    private static SceneObject Template() => new CarUpgradeScreen().Build(new CarUpgradeScreenView());
}

public sealed class CarUpgradeScreenModel
{
    private string _carId = "";

    /// <summary>The kind that is looked at; it outlives the screen.</summary>
    public UpgradeType SelectedType { get; set; }
    public IWorkshopService Workshop { get; private set; } = null!;

    /// <summary>Null when the player has lost the car meanwhile.</summary>
    public CarStateObject? CurrentCarStateObject { get; private set; }
    public IReadOnlyList<UpgradeCategoryViewModel> Categories { get; private set; } = [];
    public UpgradeViewModel? CurrentUpgrade { get; private set; }
    public ItemArray CurrentUpgradeCost => CurrentUpgrade?.Costs ?? [];
    public CarParametersModel? ParametersModel { get; private set; }

    public bool IsWaitingForUpgradeStart { get; set; }
    public bool IsFromTimerSkip { get; set; }

    /// <summary>Begins with what is going into the car, or else with the kind that was looked at last, unless only others can be had: the dearest of those gains most.</summary>
    public void Set(string carId, IWorkshopService workshop)
    {
        (_carId, Workshop) = (carId, workshop);
        Update();
        if (CurrentCarStateObject is not { } car) return;
        if (car.State.UpgradesState.InstallingUpgrade is { } installing) SelectedType = installing.Base.Type;
        else if (CurrentUpgrade is not { IsReady: true }) SelectedType = Categories.Where(static kind => kind.CurrentUpgrade is { IsReady: true }).MaxBy(static kind => kind.CurrentUpgrade!.Costs.TotalAmount)?.Type ?? SelectedType;
        Update();
    }

    /// <summary>From the player as he is now: a reload puts other cars in the place of these.</summary>
    public void Update()
    {
        CurrentCarStateObject = Services.User.GetUserCarByServerId(_carId);
        if (CurrentCarStateObject is not { } car) return;
        Categories = [.. Enum.GetValues<UpgradeType>().Select(type => new UpgradeCategoryViewModel(type, car, Workshop))];
        CurrentUpgrade = Categories[(int)SelectedType].CurrentUpgrade;
        ParametersModel = new(car.State, CurrentUpgrade is { IsInstalled: false } upgrade ? upgrade.Balance : null);
    }
}
