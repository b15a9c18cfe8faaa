using QVX.Cloud.Shared.Data;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Before a duel for stakes: what both put in, and how it goes on from there.</summary>
public sealed class PvpDuelsStartScreen
    : ScreenPresenter<PvpDuelsStartScreen, PvpDuelsStartScreenModel, PvpDuelsStartScreenView, PvpDuelsStartScreenPresenter>, IShownCar
{
    public CarState? ShownCar => Services.User.CurrentCar?.State;

    protected override async Task AsyncActivate() => await RepaintAsyncTask();

    protected override void OnEnable()
    {
        base.OnEnable();
        Interface.Current.Select(View!.StartButton);
    }

    [Address("Screens/PvpDuelsStartScreen")]
    private static SceneObject Template() => new PvpDuelsStartScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }.Build(new PvpDuelsStartScreenView());
}
