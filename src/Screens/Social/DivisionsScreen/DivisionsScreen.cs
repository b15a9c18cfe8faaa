using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The player's level among the drivers of the city, and the next race for points.</summary>
public sealed class DivisionsScreen : ScreenPresenter<DivisionsScreen, DivisionsScreenModel, DivisionsScreenView, DivisionsScreenPresenter>
{
    protected override async Task AsyncActivate()
    {
        View!.Init(Presenter); // it is painted before it wakes
        await RepaintAsyncTask();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        GameLoop.Current.Part<Interface>().Select(View!.Race);
        LoadBoard().Forget();
    }

    private async Task LoadBoard()
    {
        await Presenter.LoadBoard();
        StartRepaintAsync();
    }

    [Address("Screens/DivisionsScreen")]
    private static SceneObject Template()
    {
        Button race = new() { Role = Style.Primary };
        LeadersBoardView board = new();
        SubdivisionInfoWidgetView info = new();
        return Motion.Screen(new("Divisions")
        {
            new DivisionsScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } },
            new DivisionsScreenView { Race = race, LeadersBoard = board, SubdivisionInfo = info },
            NightVeils.Build(),
            info.Build(Place.OnScreen(64, 144, 436, 728)),
            board.Build(Place.OnScreen(1420, 144, 436, 728)),
            new SceneObject("race") { Place.OnScreen(1433, 888, 410, 128), race, new Localized("lbl_quick_race") },
            new TopWidget().Build("lbl_divisions_mode"),
        });
    }
}
