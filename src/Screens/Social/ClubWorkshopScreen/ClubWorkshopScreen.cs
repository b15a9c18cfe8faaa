using QVX.Cloud.Shared.Data;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The garage that a club shares: its members have their cars worked on here, faster and cheaper than at home.</summary>
public sealed class ClubWorkshopScreen : ScreenPresenter<ClubWorkshopScreen, ClubWorkshopScreenModel, ClubWorkshopScreenView, ClubWorkshopScreenPresenter>, IShownCar
{
    public CarState? ShownCar => Services.User.CurrentCar?.State;

    protected override async Task AsyncActivate() => await RepaintAsyncTask();

    protected override void OnEnable()
    {
        base.OnEnable();
        ClubWorkshopScreenPresenter.LoadWorkshop().Forget();
        Interface.Current.Select(View!.RaceButton);
    }

    [Address("Screens/ClubWorkshopScreen")]
    private static SceneObject Template() => new ClubWorkshopScreen { Options = { AdditiveScene = SceneLoader.ClubWorkshopSceneName } }.Build(new ClubWorkshopScreenView());
}
