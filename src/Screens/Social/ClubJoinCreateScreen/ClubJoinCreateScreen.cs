using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The clubs that a player without one can join, and the way to one of his own.</summary>
public sealed class ClubJoinCreateScreen : ScreenPresenter<ClubJoinCreateScreen, ClubJoinCreateScreenModel, ClubJoinCreateScreenView, ClubJoinScreenPresenter>
{

    protected override void OnEnable()
    {
        base.OnEnable();
        Presenter.UpdateClubsListModel();
        Interface.Current.Select(View!.CreateClubButton);
    }

    [Address("Screens/ClubJoinCreateScreen")]
    private static SceneObject Template() => new ClubJoinCreateScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }.Build(new ClubJoinCreateScreenView());
}
