using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The player's level among the drivers of the city, and the next race for points.</summary>
public sealed class DivisionsScreen : ScreenPresenter<DivisionsScreen, DivisionsScreenModel, DivisionsScreenView, DivisionsScreenPresenter>
{
    protected override async Task AsyncActivate()
    {
        await RepaintAsyncTask();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Interface.Current.Select(View!.Race);
        LoadBoard().Forget();
    }

    private async Task LoadBoard()
    {
        await Presenter.LoadBoard();
        StartRepaintAsync();
    }

    [Address("Screens/DivisionsScreen")]
    private static SceneObject Template() => new DivisionsScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }.Build(new DivisionsScreenView());
}
