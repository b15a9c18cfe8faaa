using Vantra;

namespace QVX.UI;

/// <summary>Handles everything that the player does in their club.</summary>
public sealed partial class ClubScreenPresenter : Presenter<ClubScreenModel>
{
    public ClubScreenTab CurrentTab { get; private set; }

    public override Task UpdateModel()
    {
        (Model.Tab, Model.CurrentClubDetails, Model.IsOwnerClub) = (CurrentTab, Services.Club.CurrentClubDetails, ClubMembership.IsOwner);
        UpdateWorkshopModel();
        UpdateClubMembersModel();
        Model.ClubHallModel.IsEmpty = Chat.IsEmpty;
        if (CurrentTab == ClubScreenTab.Hall) UpdateClubHallModel().Forget();
        return Task.CompletedTask;
    }

    public void OnTabSelected(ClubScreenTab tab)
    {
        CurrentTab = tab;
        LoadTab();
    }

    /// <summary>Reloads the data for which there are no events.</summary>
    public void LoadTab()
    {
        Screens.ReportChange();
        if (Services.Club.CurrentClubDetails is not { } club) return;
        // The club's card shows both numbers on every tab.
        LoadMembers(club.Tag);
        if (CurrentTab != ClubScreenTab.Members) LoadWorkshops();
    }

    public void OnShowInfo()
    {
        LoadTab(); // the page may have been open for hours, or since the last season
        ClubInfoPopup.Show(Services.Club.CurrentClubDetails!, null).Forget();
    }

    public void OnShowLeaderboard() => ClubLeaderboardScreen.Open().Forget();
    public void OnEditClub() => ClubEditScreen.Open(Services.Club.CurrentClubDetails!, OnClubDetailsEdited).Forget();
    public void OnOpenWorkshop() => ClubWorkshopScreen.Open().Forget();

    private static void OnClubDetailsEdited(Cloud.Shared.Data.Club.ClubDetails club) => Screens.ReportChange();
}
