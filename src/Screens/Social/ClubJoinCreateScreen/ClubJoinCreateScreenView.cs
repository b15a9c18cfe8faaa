using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class ClubJoinCreateScreenView : ScreenView<ClubJoinCreateScreenModel>
{
    [Authored] public required ClubsView ClubsView { get; init; }
    [Authored] public required Button InfoButton { get; init; }
    [Authored] public required Button LeaderboardsButton { get; init; }
    [Authored] public required Button CreateClubButton { get; init; }
    [Authored] public required UIPrice Price { get; init; }

    public void Init(ClubJoinScreenPresenter presenter)
    {
        ClubsView.Init(presenter);
        InfoButton.AddClick(presenter.OnInfoClicked);
        LeaderboardsButton.AddClick(presenter.OnLeaderboardClicked);
        CreateClubButton.AddClick(presenter.OnCreateClubClicked);
    }

    public override void Repaint(ClubJoinCreateScreenModel model)
    {
        ClubsView.Repaint(model);
        Price.Object.SetActive(model.CreationCost.Amount > 0);
        Price.Display(model.CreationCost);
    }
}
