using Q2X;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Workshop;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The garage that a club shares: its members have their cars worked on here, faster and cheaper than at home.</summary>
public sealed class ClubWorkshopScreen : ScreenPresenter<ClubWorkshopScreen, ClubWorkshopScreenModel, ClubWorkshopScreenView, ClubWorkshopScreenPresenter>, IShownCar
{
    public CarState? ShownCar => Services.User.CurrentCar?.State;

    protected override void LoadData() => ClubWorkshopScreenPresenter.LoadWorkshop().Forget();

    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.RaceButton);
    }

    [Address("Screens/ClubWorkshopScreen")]
    private static SceneObject Template() => new ClubWorkshopScreen { Options = { AdditiveScene = SceneLoader.ClubWorkshopSceneName } }.Build(new ClubWorkshopScreenView());
}

public sealed class ClubWorkshopScreenModel
{
    public CarStateObject? CurrentCar { get; set; }
    public ClubDetails? Club { get; set; }
}

public sealed class ClubWorkshopScreenPresenter : Presenter<ClubWorkshopScreenModel>
{
    private static IWorkshopService Workshop => Services.Club.ClubWorkshopService;
    private static string CarId => Services.User.CurrentCar!.Id;

    public override Task UpdateModel()
    {
        (Model.CurrentCar, Model.Club) = (Services.User.CurrentCar, Services.Club.CurrentClubDetails);
        return Task.CompletedTask;
    }

    /// <summary>Reloads the club's workshop, because no event tells when other members take or free its bays.</summary>
    public static async Task LoadWorkshop()
    {
        if (!Services.Club.Exist) return;
        try { await Services.Club.UpdateCurrentClubWorkshop(); }
        finally { Screens.ReportChange(); }
    }

    public void OnGoToService() => DurabilityScreen.OpenForCar(CarId, Workshop, Screens.ReportChange).Forget();
    public void OnGoToUpgrades() => CarUpgradeScreen.Open(CarId, Workshop).Forget();
    public void OnGoToCustomization() => CarCustomizeScreen.OpenCar(Services.User.CurrentCar!, Workshop).Forget();
    public void OnGoToMyCars() => CarsGarageScreen.OpenWithScene(Workshop.AdditiveSceneName).Forget();
    public void OnStartRace() => Services.Navigator.TryStartRace();
}

public sealed class ClubWorkshopScreenView : ScreenView<ClubWorkshopScreenModel, ClubWorkshopScreenPresenter>
{
    private readonly UICar _carInfo = new();
    private readonly UIWorkshopSlotsObserver _serviceButton = new() { Type = WorkshopSlotType.Maintenance, IsOfClub = true };
    private readonly UIWorkshopSlotsObserver _upgradesButton = new() { Type = WorkshopSlotType.Upgrade, IsOfClub = true };
    private readonly GarageTile _myCarsButton = new();
    private SceneObject _clubPanel = null!;
    private readonly UIClubIcon _clubIcon = new();
    private readonly Label _clubName = new() { Role = Style.RowTitle, HasMarkup = false, Fit = TextFit.Shrink };
    private List<ClubBaysRow> _bays = null!;

    public UIWorkshopSlotsObserver CustomizeButton { get; } = new() { Type = WorkshopSlotType.Customization, IsOfClub = true };
    public Button RaceButton { get; } = new() { Role = Style.Primary, Icon = Icon.Flag };

    protected override SceneObject Build()
    {
        ClubBaysRow upgrades = new() { Type = WorkshopSlotType.Upgrade }, repairs = new() { Type = WorkshopSlotType.Maintenance }, looks = new() { Type = WorkshopSlotType.Customization };
        _clubPanel = new SceneObject("club")
        {
            Place.Right(144, 248), new Panel(), _clubIcon.Build(Place.At(28, 22, 48, 48)), new SceneObject("name") { Place.At(92, 22, 316, 48), _clubName },
            upgrades.Build(84, Icon.Upgrade, LocalizationKey.Upgrade), repairs.Build(132, Icon.Service, "lbl_servicing_btn"),
            looks.Build(180, Icon.Paint, LocalizationKey.Customization),
        };
        _bays = [upgrades, repairs, looks];
        return Motion.Screen(new("ClubGarage")
        {
            new ClubGarageCamera { FreeLookObjectName = SceneLoader.ClubWorkshopSceneName }, this,
            ScreenVignette.Build(), _carInfo.BuildHead(Place.Left(144, 112), hasRating: true), _clubPanel,
            _myCarsButton.Build(64, 888, Icon.Car, "lbl_garage_cars"), _upgradesButton.Build(290, 888, Icon.Upgrade, LocalizationKey.Upgrade),
            CustomizeButton.Build(516, 888, Icon.Paint, LocalizationKey.Customization), _serviceButton.Build(742, 888, Icon.Service, "lbl_servicing_btn"),
            new CarInServiceSkipWidget().Build(Place.Right(408, 152)), new OtherCarInServiceSkipWidget().Build(Place.Right(408, 88)),
            new SceneObject("race") { Place.MainButton, RaceButton.AddClick(Presenter.OnStartRace), new Localized("lbl_quick_race") },
            new TopWidget().Build("lbl_club_garage"),
        });
    }

    protected override void OnWake()
    {
        _serviceButton.Init(Presenter.OnGoToService);
        _upgradesButton.Init(Presenter.OnGoToUpgrades);
        CustomizeButton.Init(Presenter.OnGoToCustomization);
        _myCarsButton.Button.AddClick(Presenter.OnGoToMyCars);
    }

    public override void Repaint(ClubWorkshopScreenModel model)
    {
        foreach (var part in (ReadOnlySpan<Component>)[_carInfo, _serviceButton, _upgradesButton, CustomizeButton]) part.Object.SetActive(model.CurrentCar is not null);
        _clubPanel.SetActive(model.Club is not null);
        _clubName.Text = model.Club?.Name ?? "";
        _clubIcon.SetIcon(model.Club?.Icon);
        foreach (var row in _bays) row.Repaint();
        if (model.CurrentCar is null) return;
        _carInfo.Set(model.CurrentCar);
        foreach (var tile in (ReadOnlySpan<UIWorkshopSlotsObserver>)[_serviceButton, _upgradesButton, CustomizeButton]) tile.Repaint();
    }
}
