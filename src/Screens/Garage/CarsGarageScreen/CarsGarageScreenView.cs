using QVX.Cloud.Shared.Data;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class CarsGarageScreenView : ScreenView<CarsGarageScreenModel>
{
    private CarsGarageScreenPresenter _presenter = null!;

    [Authored] public required CarDescriptionView Description { get; init; }
    [Authored] public required DurabilityWidget Durability { get; init; }
    [Authored] public required CarStrip Strip { get; init; }
    [Authored] public required Button Select { get; init; }
    [Authored] public required Button BuyMoreItem { get; init; }

    /// <summary>In the place of the main button, for who has no car.</summary>
    [Authored] public required Button BuyFirst { get; init; }
    [Authored] public required UINftNumber NftNumber { get; init; }
    [Authored] public required Label NftEdition { get; init; }

    public void Init(CarsGarageScreenPresenter presenter)
    {
        _presenter = presenter;
        Strip.Main = Select;
        Select.AddClick(presenter.OnSelectCarButton);
        BuyMoreItem.AddClick(presenter.OnBuyMoreButton);
        BuyFirst.AddClick(presenter.OnBuyMoreButton);
    }

    public override void Repaint(CarsGarageScreenModel model)
    {
        var car = model.CurrentCar;
        Select.Object.SetActive(model.AvailableSelectCar);
        Description.Object.SetActive(car is not null);
        Durability.Object.SetActive(car is not null);
        Strip.Object.SetActive(car is not null);
        BuyFirst.Object.SetActive(car is null && model.AvailableBuyMoreCar);
        BuyMoreItem.Object.SetActive(model.AvailableBuyMoreCar);
        if (car is not null) ShowCar(car);

        Strip.Show(model.Cars, car, static (tile, shown) => tile.Show(shown), shown => _presenter.OnSelectCar(shown.Id));
        if (model.ResetScroll) Strip.Scroll.Position = default;
    }

    private void ShowCar(CarStateObject car)
    {
        Description.Repaint(car);
        Durability.SetupCar(car.Id);
        var isNumbered = car.State.IsTokenized && car.SerialNumber > 0;
        NftNumber.Object.SetActive(isNumbered);
        NftEdition.Object.SetActive(isNumbered && !string.IsNullOrEmpty(car.State.Edition));
        if (!isNumbered) return;
        NftNumber.Repaint("lbl_mycars_number".Localize(car.SerialNumber));
        NftEdition.Text = car.State.Edition ?? "";
    }
}
