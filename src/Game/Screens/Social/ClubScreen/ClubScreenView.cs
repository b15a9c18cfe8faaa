/*
 * Shows a club's card and one of three panes, chosen by the model's tab. Init passes clicks on to
 * the presenter, and Repaint decides from the model alone what is visible. Without club details
 * the card and the panes give way to the Gone object.
 */
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class ClubScreenView : ScreenView<ClubScreenModel>
{
    [Authored] public List<Toggle> Tabs { get; init; } = [];
    [Authored] public required ClubChatView Hall { get; init; }
    [Authored] public required SubScreenMembers Members { get; init; }
    [Authored] public required SubScreenWorkshops Workshops { get; init; }
    [Authored] public required ClubCard Club { get; init; }
    [Authored] public required Button LeaderboardButton { get; init; }
    [Authored] public required Button WorkshopButton { get; init; }

    /// <summary>For who has been sent away while he looked elsewhere.</summary>
    [Authored] public required SceneObject Gone { get; init; }

    /// <summary>
    /// The enum's value is the index, so Tabs must be filled in the order of ClubScreenTab.
    /// </summary>
    public Toggle TabOf(ClubScreenTab tab) => Tabs[(int)tab];

    public void Init(ClubScreenPresenter presenter)
    {
        foreach (var tab in Enum.GetValues<ClubScreenTab>())
        {
            TabOf(tab).AddClick(isOn =>
            {
                // A toggle also reports being switched off; only the tab that comes on is a
                // choice.
                if (isOn) presenter.OnTabSelected(tab);
            });
        }
        Hall.Init(presenter);
        Members.Init(presenter);
        Workshops.Init(presenter);
        Club.InfoButton.AddClick(presenter.OnShowInfo);
        Club.EditClubButton.AddClick(presenter.OnEditClub);
        LeaderboardButton.AddClick(presenter.OnShowLeaderboard);
        WorkshopButton.AddClick(presenter.OnOpenWorkshop);
    }

    public override void Repaint(ClubScreenModel model)
    {
        var club = model.CurrentClubDetails;
        Gone.SetActive(club is null);
        Club.Object.SetActive(club is not null);
        WorkshopButton.Object.SetActive(club is not null);
        // A pane needs both a club and its own tab, so at most one of the three is active.
        Hall.Object.SetActive(club is not null && model.Tab == ClubScreenTab.Hall);
        Members.Object.SetActive(club is not null && model.Tab == ClubScreenTab.Members);
        Workshops.Object.SetActive(club is not null && model.Tab == ClubScreenTab.Workshop);
        // Set silently, so that painting the model's tab is not taken for a click by the player.
        TabOf(model.Tab).SetSilently(true);
        // Everything below reads the club, so visibility is settled before this return.
        if (club is null) return;

        Club.Repaint(club, model.ClubWorkshopsModel.UsedSlots, model.IsOwner);
        // Only the pane on view is painted; the others wait until their tab is chosen.
        if (model.Tab == ClubScreenTab.Hall) Hall.Repaint(model.ClubHallModel, club.Name);
        else if (model.Tab == ClubScreenTab.Members) Members.Repaint(model.ClubMembersModel);
        else Workshops.Repaint(model.ClubWorkshopsModel);
    }
}
