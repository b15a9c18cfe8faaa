using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class ClubInfoPopupView : ScreenView<ClubInfoPopupModel>
{
    [Authored] public required UIClubIcon ClubIcon { get; init; }
    [Authored] public required Label ClubName { get; init; }
    [Authored] public required Label LeaderName { get; init; }
    [Authored] public required Label Tag { get; init; }
    [Authored] public required Figure ClubMates { get; init; }
    [Authored] public required Figure ClubPoints { get; init; }
    [Authored] public required Figure Level { get; init; }
    [Authored] public required Figure Tier { get; init; }
    [Authored] public required Label Description { get; init; }
    [Authored] public required SceneObject ClubIsFull { get; init; }
    [Authored] public required SceneObject JoinClubTimeoutRoot { get; init; }
    [Authored] public required Countdown JoinClubTimeout { get; init; }
    [Authored] public required Button JoinButton { get; init; }
    [Authored] public required Button CloseButton { get; init; }
    [Authored] public required Button CopyTagButton { get; init; }
    [Authored] public required SceneObject Joining { get; init; }

    /// <summary>Below everything else: how the player gets in, or why not.</summary>
    [Authored] public required SceneObject Foot { get; init; }
    [Authored] public required SceneObject Workshops { get; init; }
    [Authored] public List<ClubInfoWorkshopView> WorkshopSlots { get; init; } = [];

    public Button MainButton => JoinButton.Object.ActiveInHierarchy ? JoinButton : CloseButton;

    public void Init(ClubInfoPopupPresenter presenter)
    {
        JoinButton.AddClick(presenter.OnJoinClub);
        CloseButton.AddClick(presenter.OnCloseButton);
        CopyTagButton.AddClick(presenter.OnCopyToClipboard);
        JoinClubTimeout.Finished += Screens.ReportChange;
    }

    public override void Repaint(ClubInfoPopupModel model)
    {
        if (model.ClubDetails is not { } club) return;
        ClubIcon.SetIcon(club.Icon);
        (ClubName.Text, Tag.Text, Description.Text) = (club.Name, "#" + club.Tag, club.Description);
        LeaderName.Text = model.OwnerName.Length > 0 ? "lbl_clubs_leader".Localize(model.OwnerName) : "";
        (ClubMates.Number, ClubPoints.Number) = (ClubMembership.WriteMembers(club), Amounts.Write(club.Points));
        (Level.Number, Tier.Number) = ($"{club.Level}", $"{club.Tier}");
        var states = model.WorkshopStates;
        for (var i = 0; i < WorkshopSlots.Count; i++) WorkshopSlots[i].Repaint(states.ElementAtOrDefault(i), model.Workshops?.ElementAtOrDefault(i)?.Marks ?? 0);
        SwitchInfoState(model);
    }

    private void SwitchInfoState(ClubInfoPopupModel model)
    {
        Description.Object.SetActive(model.IsOpen && model.ClubDetails!.Description.Length > 0);
        Workshops.SetActive(model.IsOpen);
        Foot.SetActive(!model.IsInClub);
        JoinButton.Object.SetActive(!model.IsInClub && model.IsOpen && !model.IsJoining);
        Joining.SetActive(model.IsJoining);
        JoinClubTimeoutRoot.SetActive(!model.IsInClub && !model.CanJoin);
        ClubIsFull.SetActive(!model.IsInClub && model is { IsFull: true, CanJoin: true });
        if (!model.CanJoin) JoinClubTimeout.Show(model.JoinsAt);
    }
}
