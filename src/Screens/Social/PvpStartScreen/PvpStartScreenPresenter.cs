using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Balance.Impl;
using SharedClient;
using Vantra;

namespace QVX.UI;

public sealed class PvpStartScreenPresenter : Presenter<PvpStartScreenModel>
{
    public override Task UpdateModel()
    {
        Model.Car = Services.User.CurrentCar;
        if (Services.User.GameContext is not { } player || Model.Car is not { State.Balance: var car }) return Task.CompletedTask;
        Model.Race = new(player.GameBalance.GetRaceByMode(RaceMode.PvP), car, isUnlocked: true);
        Model.Race.Update();
        (Model.CurrentTrack, Model.Reward) = (new(), car.ClassRarityParams.PvpConfig?.WinReward);
        return Task.CompletedTask;
    }

    public void OnStartRace()
    {
        if (Services.User.CurrentCar is not { } car || !UIRaceHelper.CanStartRaceForCar(car.State)) return;
        Model.Race!.Update();
        if (!Model.Race.IsNotEnoughTicket) PvpMatchingScreen.OpenMatching().Forget();
    }

    public void OnChangeCar() => CarsGarageScreen.OpenWithScene(SceneLoader.WorkshopSceneName).Forget();
    public void OnOpenLeaderboard() => ComingSoonScreen.Open().Forget();
}
