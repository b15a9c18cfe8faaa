using QVX.Cloud.Shared.Data;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Before a duel: which strip, what for, and in which car.</summary>
public sealed class PvpStartScreen : ScreenPresenter<PvpStartScreen, PvpStartScreenModel, PvpStartScreenView, PvpStartScreenPresenter>, IShownCar
{
    public CarState? ShownCar => Services.User.CurrentCar?.State;

    protected override async Task AsyncActivate() => await RepaintAsyncTask();

    protected override void OnEnable()
    {
        base.OnEnable();
        Interface.Current.Select(View!.StartButton);
    }

    [Address("Screens/PvpStartScreen")]
    private static SceneObject Template() => new PvpStartScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }.Build(new PvpStartScreenView());
}
