using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Remote;
using QVX.Cloud.Shared.Workshop;
using Vantra;

namespace QVX.UI;

// The members, and leaving the club.
public sealed partial class ClubScreenPresenter
{
    private readonly Fetched<List<ClubMemberDetails>> _members = new();
    private string? _membersClub;

    /// <summary>Whether the player has confirmed to leave, and the back end has not answered yet.</summary>
    public bool IsLeaving { get; private set; }

    public void OnQuitClub() => AskToLeave("lbl_leavingclub", "lbl_notable_tojoin", "lbl_exit_btn");
    public void OnDisbandClub() => AskToLeave("lbl_club_disband", "lbl_club_disband_desc", "lbl_club_disband_btn");

    public void OnDeletePlayer(string playerName, string playerId) =>
        ClubExitConfirmPopup.Open(() => OnConfirmDeletePlayer(playerId).Forget(), "lbl_removeuser", "lbl_want_proceed", "lbl_remove_btn", cancelKey: "lbl_cancel_btn", substitutions: playerName);

    private void AskToLeave(string headerKey, string messageKey, string confirmKey)
    {
        var wait = Services.User.GameContext?.GameBalance.ClubSettings?.JoinTimeout ?? TimeSpan.Zero;
        ClubExitConfirmPopup.Open(() => Leave().Forget(), headerKey, messageKey, confirmKey, wait);
    }

    private void UpdateClubMembersModel()
    {
        Model.ClubMembersModel.MembersDetails = _members.Value ?? [];
        Model.ClubMembersModel.IsBusy = IsLeaving || (_members.IsLoading && _members.Value is null);
        // The list is more recent than the number in the club's details.
        var club = Model.CurrentClubDetails;
        Model.MembersCount = (club?.Tag == _membersClub ? _members.Value?.Count : null) ?? club?.MembersCount ?? 0;
    }

    private void LoadMembers(string tag)
    {
        if (_membersClub != tag) _members.Forget();
        _membersClub = tag;
        _members.Fetch(async () =>
        {
            await Services.Club.UpdateCurrentClubDetails(); // together, because other pages show their number
            var members = await Services.Club.GetClubMembers(tag);
            var names = await Services.PlayersData.GetPlayersData([.. members.Select(member => member.Id ?? "")]);
            foreach (var member in members) member.Name = names.GetValueOrDefault(member.Id ?? "")?.Name ?? member.Name;
            return members;
        }).Forget();
    }

    private async Task Leave()
    {
        if (IsLeaving) return;
        IsLeaving = true;
        Screens.ReportChange();
        try { await OnConfirmQuitClub(); }
        catch (Exception e) when (!e.IsReported())
        {
            Log.Error(e);
            if (Services.Club.Exist) InfoPopup.Open("lbl_cantleave_club");
        }
        finally
        {
            IsLeaving = false;
            Screens.ReportChange();
        }
    }

    private static async Task OnConfirmQuitClub()
    {
        // The player may have started work on a car, or installed a workshop, on another device.
        await Services.Club.UpdateCurrentClubWorkshop();
        var (workshop, player) = (Services.Club.ClubWorkshopService, Services.User.Game);
        if (workshop.CarSlots?.IsHoldInSlots(player.Cars, Services.GetTime()) == true) InfoPopup.Open("lbl_club_exit_locked_by_workshop");
        else if (workshop.NftSlots?.Any(slot => slot.InstallerId == player.PlayerId) == true) InfoPopup.Open("lbl_cantleave_club");
        else if (await Services.Club.LeaveClub()) await ClubScreen.Close();
        else if (Services.Club.Exist) InfoPopup.Open("lbl_cantleave_club"); // otherwise the player was removed in the meantime, and is told so
    }

    private async Task OnConfirmDeletePlayer(string playerId)
    {
        var removal = await Services.Club.KickFromClub(playerId).TryExecute();
        if (removal.Result)
        {
            _members.Value?.RemoveAll(member => member.Id == playerId);
            LoadTab();
        }
        else if (!removal.Exception.IsReported()) InfoPopup.Open("lbl_kick_error");
    }
}
