using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Who has raced fastest in duels for stakes, and who has won most.</summary>
public sealed class PvpDuelsLeaderboardScreen
    : ScreenPresenter<PvpDuelsLeaderboardScreen, PvpDuelsLeaderboardScreenModel, PvpDuelsLeaderboardScreenView, PvpDuelsLeaderboardScreenPresenter>
{

    protected override void OnEnable()
    {
        base.OnEnable();
        Presenter.LoadLeaderboard();
        Interface.Current.Select(View!.ToggleOf(Presenter.CurrentLeaderboardType));
    }

    [Address("Screens/PvpDuelsLeaderboardScreen")]
    private static SceneObject Template() => new PvpDuelsLeaderboardScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }.Build(new PvpDuelsLeaderboardScreenView());
}
