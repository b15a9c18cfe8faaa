using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using SharedClient;
using Vantra;

namespace QVX.UI;

public sealed class StartRaceScreenModel
{
    public CarStateObject? CurrentCar { get; set; }
    public IReadOnlyList<RaceModeModel> RaceModes { get; set; } = [];
}

public sealed class StartRaceScreenPresenter : Presenter<StartRaceScreenModel>
{
    public override Task UpdateModel()
    {
        var player = Services.User;
        Model.CurrentCar = player.CurrentCar;
        Model.RaceModes =
        [
            .. (player.GameContext?.GameBalance.RaceModes ?? []).Where(static mode => !mode.IsInvisible)
                .Select(mode => new RaceModeModel(mode, player.CurrentCarBalance, player.HasUnlock(mode.UnlockRequired))),
        ];
        return Task.CompletedTask;
    }

    public static void OnChangeCar() => CarsGarageScreen.OpenWithScene(SceneLoader.WorkshopSceneName).Forget();

    public void OnClickRace(RaceModeBalance mode)
    {
        if (!Services.User.HasUnlock(mode.UnlockRequired))
        {
            Unlocks.Explain(mode.UnlockRequired, InfoPopup.Open);
            return;
        }
        switch (mode.Mode)
        {
            case RaceMode.Trial:
                if (Services.User.CurrentCar is { } car && UIRaceHelper.CanStartRaceForCar(car.State)) Services.Races.RunRace(mode).Forget();
                break;
            case RaceMode.Campaign:
                CampaignClassesScreen.Open().Forget();
                break;
            case RaceMode.PvP:
                PvpStartScreen.Open().Forget();
                break;
            case RaceMode.Tournament:
                ComingSoonScreen.Open().Forget();
                break;
            case RaceMode.PvPAnte:
                PvpDuelsStartScreen.Open().Forget();
                break;
            case RaceMode.Divisions:
                DivisionsTierScreen.Open().Forget();
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(mode), mode.Mode, "Nobody chooses such a race here.");
        }
    }
}
