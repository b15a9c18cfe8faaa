using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows all cars of the player, one of them large; a button makes that one their current car.</summary>
public sealed class CarsGarageScreen : ScreenPresenter<CarsGarageScreen, CarsGarageScreenModel, CarsGarageScreenView, CarsGarageScreenPresenter>, IShownCar
{
    private CarClassBalance? _wanted;

    public CarState? ShownCar => (Presenter.Model.CurrentCar ?? Services.User.CurrentCar)?.State;

    /// <param name="additiveScene">The scene behind the screen: the player's garage, or that of their club.</param>
    /// <param name="wanted">The class that a race requires; a car of that class is shown first.</param>
    public static Task OpenWithScene(string additiveScene, CarClassBalance? wanted = null)
    {
        Screen._wanted = wanted;
        Screen.Presenter.Model.CurrentCar = null; // the one that the player looked at last time
        Screen.Options.AdditiveScene = Screen.Get<GarageFreeLookAxisValuesSetter>()!.FreeLookObjectName = additiveScene;
        return Open();
    }

    protected override void LoadData()
    {
        if (Presenter.Model.CurrentCar is not null) return; // the player returns, for example from the service of this car
        Presenter.LoadCars(_wanted);
        _wanted = null;
    }

    [Address("Screens/CarsGarageScreen")]
    private static SceneObject Template() => new CarsGarageScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }.Build(new CarsGarageScreenView());
}

public sealed class CarsGarageScreenModel
{
    public List<CarStateObject> Cars { get; set; } = [];

    /// <summary>The car that is shown; the player may be driving another.</summary>
    public CarStateObject? CurrentCar { get; set; }
    public bool AvailableSelectCar { get; set; }
    public bool AvailableBuyMoreCar { get; set; }

    /// <summary>Whether the list scrolls to the chosen car.</summary>
    public bool ResetScroll { get; set; }
}

public sealed class CarsGarageScreenPresenter : Presenter<CarsGarageScreenModel>
{
    private readonly CarComparer _comparer = new CarComparer().AddModes(CompareMode.ClassDescend, CompareMode.RatingDescend);
    private string? _carObjectId;
    private bool _resetScroll;

    /// <summary>Shows the best car of the wanted class, or else the player's current car, and scrolls the list to it.</summary>
    public void LoadCars(CarClassBalance? wanted) =>
        (_carObjectId, _resetScroll) = ((wanted is null ? null : FindCar(wanted))?.Id ?? Services.User.CurrentCar?.Id, true);

    /// <summary>Returns the unlocked car of a class with the best upgrade rating; null if the player has none.</summary>
    public static CarStateObject? FindCar(CarClassBalance carClass) =>
        Services.User.Cars.Where(car => !car.State.IsLocked && car.State.Balance.CarClass == carClass).MaxBy(static car => CarCalculation.CalculateUpgradeRating(car.State));

    public override Task UpdateModel()
    {
        // Cars are found by id, because a reload of the player replaces all car objects.
        var player = Services.User;
        Model.Cars = [.. player.Cars.OrderByDescending(car => car.Id == player.CurrentCar?.Id).ThenBy(static car => car.State.Balance, _comparer)];
        Model.CurrentCar = player.GetUserCarByServerId(_carObjectId) ?? player.CurrentCar;
        Model.AvailableSelectCar = Model.CurrentCar is { State.IsLocked: false };
        Model.AvailableBuyMoreCar = Services.Dealer.HasCarsForSale(player);
        (Model.ResetScroll, _resetScroll) = (_resetScroll, false);
        return Task.CompletedTask;
    }

    public void OnSelectCar(string carObjectId)
    {
        _carObjectId = carObjectId;
        CarsGarageScreen.Screen.RepaintNow();
    }

    public void OnSelectCarButton() => SelectCar(Model.CurrentCar!).Forget();
    public void OnBuyMoreButton() => CarDealerScreen.OpenCarDealer(reloadCars: true).Forget();

    private static async Task SelectCar(CarStateObject car)
    {
        Services.User.Execute(new Cloud.Shared.Game.Commands.PlayerSelectCarCommand(car.Id)).Forget();
        await CarsGarageScreen.Close();
    }
}

public sealed class CarsGarageScreenView : ScreenView<CarsGarageScreenModel, CarsGarageScreenPresenter>
{
    private readonly CarDescriptionView _description = new();
    private readonly DurabilityWidget _durability = new();
    private readonly UINftNumber _number = new();
    private readonly Label _edition = new() { Role = Style.TinyAmount, Color = Style.SecondText };
    private readonly Button _select = new() { Role = Style.Primary }, _buyMore = new();

    /// <summary>Replaces the main button if the player has no car.</summary>
    private readonly Button _buyFirst = new() { Role = Style.Primary };
    private readonly CarStrip _strip = new();

    protected override SceneObject Build()
    {
        _strip.Main = _select;
        return Motion.Screen(new("MyCars")
        {
            this, new GarageFreeLookAxisValuesSetter { FreeLookObjectName = SceneLoader.WorkshopSceneName },
            ScreenVignette.Build(),
            _description.Build(Place.Left(144, 416), CarCardSize.Figures),
            _durability.Build(Place.Left(576, 88)),
            new SceneObject("series")
            {
                Place.Left(680, 56), new Panel(), new Row { Align = Align.MiddleLeft, Padding = new(28, 0, 28, 0), Spacing = 16 },
                _number.Build(Place.Size()), new SceneObject("edition") { _edition },
            },
            _strip.Build(Place.BesideRight(848, 168), CarTile.BuildMore(Place.Size(210, 168), _buyMore.AddClick(Presenter.OnBuyMoreButton))),
            new SceneObject("select") { Place.MainButton, _select.AddClick(Presenter.OnSelectCarButton), new Localized("lbl_mycars_select_btn") },
            new SceneObject("first car") { Place.MainButton, _buyFirst.AddClick(Presenter.OnBuyMoreButton), new Localized("lbl_mycars_buy") },
            new TopWidget().Build("lbl_mycars_title"),
        });
    }

    public override void Repaint(CarsGarageScreenModel model)
    {
        var car = model.CurrentCar;
        _select.Object.SetActive(model.AvailableSelectCar);
        foreach (var part in (ReadOnlySpan<Component>)[_description, _durability, _strip]) part.Object.SetActive(car is not null);
        _buyFirst.Object.SetActive(car is null && model.AvailableBuyMoreCar);
        _buyMore.Object.SetActive(model.AvailableBuyMoreCar);
        if (car is not null) ShowCar(car);

        _strip.Show(model.Cars, car, static (tile, shown) => tile.Show(shown), shown => Presenter.OnSelectCar(shown.Id));
        if (model.ResetScroll) _strip.ScrollToChosen();
    }

    protected override void OnEnable() => UserInterface.Current.Select(_select);

    private void ShowCar(CarStateObject car)
    {
        _description.Repaint(car);
        _durability.SetupCar(car.Id);
        var isNumbered = car.State.IsTokenized && car.SerialNumber > 0;
        _number.Object.Parent!.SetActive(isNumbered);
        _edition.Object.SetActive(isNumbered && !string.IsNullOrEmpty(car.State.Edition));
        if (!isNumbered) return;
        _number.Repaint("lbl_mycars_number".Localize(car.SerialNumber));
        _edition.Text = car.State.Edition ?? "";
    }
}
