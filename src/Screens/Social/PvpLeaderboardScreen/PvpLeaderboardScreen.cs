using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The place for a leaderboard of duels without stakes. Their results are not stored yet, and it says so.</summary>
public sealed class PvpLeaderboardScreen : ScreenPresenter<PvpLeaderboardScreen, PvpLeaderboardScreenModel, PvpLeaderboardScreenView, PvpLeaderboardScreenPresenter>
{
    protected override void OnWake() => View!.CloseButton.SetAction(Presenter.OnCloseButton);

    [Address("Screens/PvpLeaderboardScreen")]
    private static SceneObject Template() => new PvpLeaderboardScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }.Build(new PvpLeaderboardScreenView());
}

public sealed class PvpLeaderboardScreenModel;

public sealed class PvpLeaderboardScreenView : ScreenView<PvpLeaderboardScreenModel, PvpLeaderboardScreenPresenter>
{
    public Button CloseButton { get; } = new() { Role = Style.Tool, Icon = Icon.Cross };

    protected override SceneObject Build() => Motion.Screen(new SceneObject("DuelLeaderboard") { this }.AddGarageGround().With(
        new SceneObject("title") { Place.OnScreen(64, 24, 1200, 64), new Label { Role = Style.Title, Fit = TextFit.Shrink }, new Localized("lbl_leaderboard") },
        new SceneObject("close") { Place.OnScreen(1792, 24, 64, 64), CloseButton }, EmptyState.Build(Place.Fill(), Icon.Trophy, "lbl_coming_soon")));

    public override void Repaint(PvpLeaderboardScreenModel model) { }
}

public sealed class PvpLeaderboardScreenPresenter : Presenter<PvpLeaderboardScreenModel>
{
    public override Task UpdateModel() => Task.CompletedTask;

    public void OnCloseButton() => PvpLeaderboardScreen.Close().Forget();
}
