using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The place of a board for duels without stakes. Nobody keeps their results yet, and it says so.</summary>
public sealed class PvpLeaderboardScreen : ScreenPresenter<PvpLeaderboardScreen, PvpLeaderboardScreenModel, PvpLeaderboardScreenView, PvpLeaderboardScreenPresenter>
{
    protected override void OnWake() => View!.CloseButton.SetAction(Presenter.OnCloseButton);

    [Address("Screens/PvpLeaderboardScreen")]
    private static SceneObject Template()
    {
        Button close = new() { Role = Style.Tool, Icon = Icon.Cross };
        return Motion.Screen(new SceneObject("DuelLeaderboard")
        {
            new PvpLeaderboardScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }, new PvpLeaderboardScreenView { CloseButton = close },
        }.AddGarageGround().With(
            new SceneObject("title") { Place.OnScreen(64, 24, 1200, 64), new Label { Role = Style.Title, Fit = TextFit.Shrink }, new Localized("lbl_leaderboard") },
            new SceneObject("close") { Place.OnScreen(1792, 24, 64, 64), close }, EmptyState.Build(Place.Fill(), Icon.Trophy, "lbl_coming_soon")));
    }
}

public sealed class PvpLeaderboardScreenModel;

public sealed class PvpLeaderboardScreenView : ScreenView<PvpLeaderboardScreenModel>
{
    [Authored] public required Button CloseButton { get; init; }

    public override void Repaint(PvpLeaderboardScreenModel model) { }
}

public sealed class PvpLeaderboardScreenPresenter : Presenter<PvpLeaderboardScreenModel>
{
    public override Task UpdateModel() => Task.CompletedTask;

    public void OnCloseButton() => PvpLeaderboardScreen.Close().Forget();
}
