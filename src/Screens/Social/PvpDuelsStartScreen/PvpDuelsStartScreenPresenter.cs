using QVX.SerializationData.Items;
using SharedClient;
using Vantra;

namespace QVX.UI;

public sealed class PvpDuelsStartScreenPresenter : Presenter<PvpDuelsStartScreenModel>
{
    public override Task UpdateModel()
    {
        (Model.Car, Model.Distance) = (Services.User.CurrentCar, Distance.Distance14);
        Model.RacePrice = Services.User.GameContext?.GameBalance.Stakes?.EntryStake ?? ItemAmount.None;
        Model.RaceSettings = [new("lbl_testdrive_burnout", "lbl_on_btn"), new("lbl_testdrive_rain", "lbl_off_btn")];
        return Task.CompletedTask;
    }

    public void OnStartRace()
    {
        // The car that he sits in now: it may have changed since the screen was painted.
        if (Services.User.CurrentCar is not { } car || !UIRaceHelper.CanStartRaceForCar(car.State)) return;
        var price = Model.RacePrice;
        if (price.Item is { } item && Services.User.Inventory!.GetAmount(item) < price.Amount) InfoPopup.Open("You don't have enough currency");
        else PvpDuelsMatchingScreen.OpenMatching().Forget();
    }

    public void OnChangeCar() => CarsGarageScreen.OpenWithScene(SceneLoader.WorkshopSceneName).Forget();
    public void OnOpenLeaderboard() => PvpDuelsLeaderboardScreen.Open().Forget();
}
