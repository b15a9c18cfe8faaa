using QVX.Cloud.Shared.Data;
using Vantra;

namespace QVX.UI;

public sealed class CarsGarageScreenPresenter : Presenter<CarsGarageScreenModel>
{
    private readonly CarComparer _comparer = new CarComparer().AddModes(CompareMode.ClassDescend, CompareMode.RatingDescend);
    private string? _carObjectId;
    private bool _resetScroll;

    /// <summary>Looks at the player's own car, and at the start of the list.</summary>
    public void LoadCars() => (_carObjectId, _resetScroll) = (Services.Player.CurrentCar?.Id, true);

    public override Task UpdateModel()
    {
        // By their ids: a reload puts other cars in the place of these.
        var player = Services.Player;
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
        Services.Player.Execute(new Cloud.Shared.Game.Commands.PlayerSelectCarCommand(car.Id)).Forget();
        await CarsGarageScreen.Close();
    }
}
