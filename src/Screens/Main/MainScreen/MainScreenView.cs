using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class MainScreenView : ScreenView<MainScreenModel, MainScreenPresenter>
{
    private readonly TopWidget _top = new();
    private readonly Button _race = new() { Role = Style.Primary, Icon = Icon.Flag };

    /// <summary>Replaces the race button for a player without a car.</summary>
    private readonly Button _firstCar = new() { Role = Style.Primary, Icon = Icon.Key };
    private readonly MenuEntry _garage = new(), _carDealer = new(), _clubs = new(), _inventory = new(), _changeCar = new();
    private readonly OfferCard _offer = new() { Widget = new() { OfferKeys = [MainScreenPresenter.OfferKey] } };
    public MissionsWidget Missions { get; } = new();

    /// <summary>The button that has the focus at first.</summary>
    public Button MainButton => _race.Object.ActiveSelf ? _race : _firstCar;

    protected override SceneObject Build() => Motion.Screen(new("Main")
    {
        this,
        ScreenVignette.Build(left: .92f, leftWidth: 900),
        new SceneObject("race") { Place.OnScreen(78, 208, 408, 144), _race.AddClick(Presenter.OnStartRace), new Localized("lbl_quick_race") },
        new SceneObject("first car") { Place.OnScreen(78, 208, 408, 144), _firstCar.AddClick(Presenter.OnOpenCarDealer), new Localized("lbl_menu_dealer") },
        new SceneObject("entries")
        {
            Place.OnScreen(128, 400, 640, 440), new Column { Spacing = 20 },
            _garage.Build(Icon.Car, "lbl_menu_garage"), _carDealer.Build(Icon.Key, "lbl_menu_dealer"), _clubs.Build(Icon.Club, "lbl_menu_club"),
            _inventory.Build(Icon.Box, "lbl_menu_collection"), _changeCar.Build(Icon.Swap, "lbl_quick_change"),
        },
        new CarInServiceSkipWidget().Build(Place.Left(864, 152)),
        new OtherCarInServiceSkipWidget().Build(Place.Left(928, 88)),
        new SceneObject("news")
        {
            Place.Right(144, 304), new Column { Spacing = 16 },
            _offer.Build(Place.Size(436, 184)), Missions.Build(Place.Size(436, 104)),
        },
        new CurrentCarInfoWidget().Build(Place.Right(848, 168)),
        _top.BuildForMain(),
    });

    protected override void OnWake()
    {
        _garage.Button.AddClick(Presenter.OnOpenGarage);
        _carDealer.Button.AddClick(Presenter.OnOpenCarDealer);
        _clubs.Button.AddClick(Presenter.OnOpenClubs);
        _inventory.Button.AddClick(Presenter.OnOpenInventory);
        _changeCar.Button.AddClick(Presenter.OnOpenMyCars);
    }

    /// <summary>Runs after the top bar has bound its buttons: elsewhere the player's button opens all settings, here their account.</summary>
    protected override void OnStart() => _top.View!.UserButton.AddClick(Presenter.OnOpenUser);

    public override void Repaint(MainScreenModel model)
    {
        _race.Object.SetActive(model.IsVisibleRaceButton);
        _firstCar.Object.SetActive(!model.IsVisibleRaceButton && model.IsVisibleCarDealerButton);
        _garage.Object.SetActive(model.IsVisibleGarageButton);
        _carDealer.Object.SetActive(model.IsVisibleCarDealerButton && model.IsVisibleRaceButton);
        _inventory.Object.SetActive(model.IsVisibleInventoryButton);
        _changeCar.Object.SetActive(model.IsVisibleGarageButton);
        _garage.News.SetActive(model.HasAnyAvailableUpgradesForPurchase);
        _clubs.News.SetActive(model.HasNewClubNotification);
        _clubs.ShowLock(!ClubData.IsUnlocked);
        if (_top.View!.UserLine.Exists()) _top.View.UserLine.Text = model.UserLine;
        _offer.Repaint(model.Offer);
        Missions.Object.SetActive(model.Missions is not null);
        if (model.Missions is { } missions) Missions.Show(missions.Done, missions.All, missions.HasNews);
    }
}
