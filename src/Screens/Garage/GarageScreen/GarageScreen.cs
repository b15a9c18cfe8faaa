using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Workshop;
using QVX.Sound;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The car that the player drives, and all work that can be done on it.</summary>
[MusicEnvironment(MusicControllerMixer.MusicEnv.Garage)]
public sealed class GarageScreen : ScreenPresenter<GarageScreen, GarageScreenModel, GarageScreenView, GarageScreenPresenter>, IShownCar
{
    public CarState? ShownCar => Services.User.CurrentCar?.State;

    [Address("Screens/GarageScreen")]
    private static SceneObject Template() => new GarageScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }.Build(new GarageScreenView());
}

public sealed class GarageScreenModel
{
    /// <summary>Null for a player without a car; the screen then only leads to the dealer.</summary>
    public CarStateObject? CurrentCar { get; set; }
    public bool HasAnyAvailableUpgradesForPurchase => Services.User.HasAnyAvailableUpgradesForPurchase;
}

/// <summary>Turns the camera back to the whole car whenever the screen is shown.</summary>
public sealed class GarageFreeLookAxisValuesSetter : FreeLookAxisValuesSetter
{
    protected override void OnEnable()
    {
        base.OnEnable();
        Activate("None");
    }
}

public sealed class GarageScreenPresenter : Presenter<GarageScreenModel>
{
    public override Task UpdateModel()
    {
        Model.CurrentCar = Services.User.CurrentCar;
        return Task.CompletedTask;
    }

    public void OnCarsButton() => CarsGarageScreen.OpenWithScene(SceneLoader.WorkshopSceneName).Forget();
    public void OnUpgradeCarButton() => CarUpgradeScreen.Open(Model.CurrentCar!.Id, Services.UserWorkshop).Forget();
    public void OnCustomizeCarButton() => CarCustomizeScreen.OpenCar(Model.CurrentCar!, Services.UserWorkshop).Forget();
    public void OnTuningCarButton() => TuningScreen.OpenForCar(Model.CurrentCar!.Id).Forget();
    public void OnServiceButton() => DurabilityScreen.OpenForCar(Model.CurrentCar!.Id, Services.UserWorkshop).Forget();
    public void OnStartRace() => Services.Navigator.TryStartRace();
    public void OnDealerButton() => CarDealerScreen.OpenCarDealer(reloadCars: true).Forget();
}

public sealed class GarageScreenView : ScreenView<GarageScreenModel, GarageScreenPresenter>
{
    private readonly CarDescriptionView _description = new();
    private readonly GarageTile _cars = new(), _tuning = new();
    private readonly UIWorkshopSlotsObserver _upgrade = new() { Type = WorkshopSlotType.Upgrade, HasNews = static () => GarageScreen.Screen.Presenter.Model.HasAnyAvailableUpgradesForPurchase };
    private readonly UIWorkshopSlotsObserver _look = new() { Type = WorkshopSlotType.Customization }, _service = new() { Type = WorkshopSlotType.Maintenance };
    private readonly Button _race = new() { Role = Style.Primary, Icon = Icon.Flag }, _dealer = new() { Role = Style.Primary };

    protected override SceneObject Build() => Motion.Screen(new("Garage")
    {
        this, new GarageFreeLookAxisValuesSetter { FreeLookObjectName = SceneLoader.WorkshopSceneName },
        ScreenVignette.Build(),
        _description.Build(Place.Left(144, 488)),
        _cars.Build(64, 888, Icon.Car, "lbl_garage_cars", Presenter.OnCarsButton),
        _upgrade.Build(290, 888, Icon.Upgrade, LocalizationKey.Upgrade, Presenter.OnUpgradeCarButton),
        _look.Build(516, 888, Icon.Paint, LocalizationKey.Customization, Presenter.OnCustomizeCarButton),
        _tuning.Build(742, 888, Icon.Tune, "lbl_garage_tuning", Presenter.OnTuningCarButton),
        _service.Build(968, 888, Icon.Service, "lbl_servicing_btn", Presenter.OnServiceButton),
        new CarInServiceSkipWidget().Build(Place.Right(144, 152)),
        new OtherCarInServiceSkipWidget().Build(Place.Right(144, 88)),
        new SceneObject("race") { Place.MainButton, _race.AddClick(Presenter.OnStartRace), new Localized("lbl_quick_race") },
        new SceneObject("dealer") { Place.MainButton, _dealer.AddClick(Presenter.OnDealerButton), new Localized("lbl_garage_to_dealer") },
        new TopWidget().Build("lbl_menu_garage"),
    });

    public override void Repaint(GarageScreenModel model)
    {
        var hasCar = model.CurrentCar is not null;
        foreach (var part in (ReadOnlySpan<Component>)[_description, _cars, _tuning, _upgrade, _look, _service, _race]) part.Object.SetActive(hasCar);
        _dealer.Object.SetActive(!hasCar);
        if (!hasCar) return;
        _description.Repaint(model.CurrentCar!);
        foreach (var tile in (ReadOnlySpan<UIWorkshopSlotsObserver>)[_upgrade, _look, _service]) tile.Repaint();
    }

    protected override void OnEnable() => UserInterface.Current.Select(_race.Object.ActiveSelf ? _race : _dealer);
}
