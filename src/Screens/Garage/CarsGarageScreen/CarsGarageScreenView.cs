using QVX.Cloud.Shared.Data;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class CarsGarageScreenView : ScreenView<CarsGarageScreenModel, CarsGarageScreenPresenter>
{
    private readonly CarDescriptionView _description = new();
    private readonly DurabilityWidget _durability = new();
    private readonly UINftNumber _number = new();
    private readonly Label _edition = new() { Role = Style.TinyAmount, Color = Style.SecondText };
    private readonly Button _select = new() { Role = Style.Primary }, _buyMore = new();

    /// <summary>In the place of the main button, for who has no car.</summary>
    private readonly Button _buyFirst = new() { Role = Style.Primary };
    private readonly CarStrip _strip = new();

    protected override SceneObject Build()
    {
        _strip.Main = _select;
        return Motion.Screen(new("MyCars")
        {
            this, new GarageFreeLookAxisValuesSetter { FreeLookObjectName = SceneLoader.WorkshopSceneName },
            NightVeils.Build(),
            _description.Build(Place.OnScreen(64, 144, 436, 416), CarCardSize.Figures),
            _durability.Build(Place.OnScreen(64, 576, 436, 88)),
            new SceneObject("series") { Place.OnScreen(64, 680, 436, 40), new Row { Spacing = 16 }, _number.Build(Place.Size()), new SceneObject("edition") { _edition } },
            _strip.Build(Place.OnScreen(64, 848, 1340, 168), CarTile.BuildMore(Place.Size(210, 168), _buyMore.AddClick(Presenter.OnBuyMoreButton), "lbl_mycars_buy")),
            new SceneObject("select") { Place.OnScreen(1433, 888, 410, 128), _select.AddClick(Presenter.OnSelectCarButton), new Localized("lbl_mycars_select_btn") },
            new SceneObject("first car") { Place.OnScreen(1433, 888, 410, 128), _buyFirst.AddClick(Presenter.OnBuyMoreButton), new Localized("lbl_mycars_buy") },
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
        if (model.ResetScroll) _strip.Scroll.Position = default;
    }

    protected override void OnEnable() => Interface.Current.Select(_select);

    private void ShowCar(CarStateObject car)
    {
        _description.Repaint(car);
        _durability.SetupCar(car.Id);
        var isNumbered = car.State.IsTokenized && car.SerialNumber > 0;
        _number.Object.SetActive(isNumbered);
        _edition.Object.SetActive(isNumbered && !string.IsNullOrEmpty(car.State.Edition));
        if (!isNumbered) return;
        _number.Repaint("lbl_mycars_number".Localize(car.SerialNumber));
        _edition.Text = car.State.Edition ?? "";
    }
}
