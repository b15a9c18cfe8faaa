using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The best clubs of the city, and where the player's own stands among them.</summary>
public sealed class ClubLeaderboardScreen : ScreenPresenter<ClubLeaderboardScreen, ClubLeaderboardScreenModel, ClubLeaderboardScreenView, ClubLeaderboardScreenPresenter>
{
    protected override void OnWake() => View!.Init(Presenter);

    protected override void OnEnable()
    {
        base.OnEnable();
        Presenter.LoadClubs();
        GameLoop.Current.Part<Interface>().Select(View!.TabOf(Presenter.Board));
    }
}
