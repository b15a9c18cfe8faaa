using Q2X;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Installs upgrades in a car, one part at a time.</summary>
public sealed class CarUpgradeScreen : ScreenPresenter<CarUpgradeScreen, CarUpgradeScreenModel, CarUpgradeScreenView, CarUpgradeScreenPresenter>, IShownCar
{
    public CarState? ShownCar => Presenter.Model.CurrentCarStateObject?.State;

    /// <param name="carId">Id of the player's car, not of its model.</param>
    public static Task<CarUpgradeScreen?> Open(string carId, IWorkshopService workshop)
    {
        WorkshopBackground.Set(Screen, workshop);
        GetPresenter().Setup(carId, workshop);
        return Open();
    }

    /// <summary>Refuses while an order at the workshop is not answered yet.</summary>
    public override Task<bool> CanHide() => Task.FromResult(!Presenter.Model.IsWaitingForUpgradeStart);

    protected override void OnWake() => View!.Upgrade.RemainingTime.Finished += StartRepaintAsync;

    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.MainControl);
    }

    [Address("Screens/CarUpgradeScreen")]
    private static SceneObject Template() => new CarUpgradeScreen().Build(new CarUpgradeScreenView());
}

public sealed class CarUpgradeScreenModel
{
    private string _carId = "";

    /// <summary>The selected kind of upgrade; kept when the screen closes.</summary>
    public UpgradeType SelectedType { get; set; }
    public IWorkshopService Workshop { get; private set; } = null!;

    /// <summary>Null if the player no longer has the car.</summary>
    public CarStateObject? CurrentCarStateObject { get; private set; }
    public IReadOnlyList<UpgradeCategoryViewModel> Categories { get; private set; } = [];
    public UpgradeViewModel? CurrentUpgrade { get; private set; }
    public ItemArray CurrentUpgradeCost => CurrentUpgrade?.Costs ?? [];
    public CarParametersModel? ParametersModel { get; private set; }

    public bool IsWaitingForUpgradeStart { get; set; }
    public bool IsFromTimerSkip { get; set; }

    /// <summary>Selects the upgrade that is being installed. Otherwise keeps the last kind if it can be bought,
    /// or else selects the most expensive one that can, as it gains most.</summary>
    public void Set(string carId, IWorkshopService workshop)
    {
        (_carId, Workshop) = (carId, workshop);
        Update();
        if (CurrentCarStateObject is not { } car) return;
        if (car.State.UpgradesState.InstallingUpgrade is { } installing) SelectedType = installing.Base.Type;
        else if (CurrentUpgrade is not { IsReady: true }) SelectedType = Categories.Where(static kind => kind.CurrentUpgrade is { IsReady: true }).MaxBy(static kind => kind.CurrentUpgrade!.Costs.TotalAmount)?.Type ?? SelectedType;
        Update();
    }

    /// <summary>Looks the car up again, because a reload of the player replaces all car objects.</summary>
    public void Update()
    {
        CurrentCarStateObject = Services.User.GetUserCarByServerId(_carId);
        if (CurrentCarStateObject is not { } car) return;
        Categories = [.. Enum.GetValues<UpgradeType>().Select(type => new UpgradeCategoryViewModel(type, car, Workshop))];
        CurrentUpgrade = Categories[(int)SelectedType].CurrentUpgrade;
        ParametersModel = new(car.State, CurrentUpgrade is { IsInstalled: false } upgrade ? upgrade.Balance : null);
    }
}
