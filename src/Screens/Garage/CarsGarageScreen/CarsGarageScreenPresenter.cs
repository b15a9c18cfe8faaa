using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.UI;

public sealed class CarsGarageScreenPresenter : Presenter<CarsGarageScreenModel>
{
    private readonly CarComparer _comparer = new CarComparer().AddModes(CompareMode.ClassDescend, CompareMode.RatingDescend);
    private string? _carObjectId;
    private bool _resetScroll;

    /// <summary>Looks at the start of the list, and at the player's own car where no other class is wanted.</summary>
    public void LoadCars(CarClassBalance? wanted) =>
        (_carObjectId, _resetScroll) = ((wanted is null ? null : FindCar(wanted))?.Id ?? Services.User.CurrentCar?.Id, true);

    /// <summary>The one of that class that he would race first; null when he has none.</summary>
    public static CarStateObject? FindCar(CarClassBalance carClass) =>
        Services.User.Cars.Where(car => !car.State.IsLocked && car.State.Balance.CarClass == carClass).MaxBy(static car => CarCalculation.CalculateUpgradeRating(car.State));

    public override Task UpdateModel()
    {
        // By their ids: a reload puts other cars in the place of these.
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
