using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>All kinds of races, the campaign first.</summary>
public sealed class StartRaceScreen : ScreenPresenter<StartRaceScreen, StartRaceScreenModel, StartRaceScreenView, StartRaceScreenPresenter>
{

    protected override async Task AsyncActivate()
    {
        await RepaintAsyncTask();
        await Object.WaitForPictures();
        Interface.Current.Select(View!.FirstCard);
    }

    [Address("Screens/StartRaceScreen")]
    private static SceneObject Template() => new StartRaceScreen { Options = { AdditiveScene = SceneLoader.HomeSceneName } }.Build(new StartRaceScreenView());
}
