using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Workshop;
using Vantra;

namespace QVX.UI;

public sealed class ClubInfoPopupPresenter : Presenter<ClubInfoPopupModel>
{
    private readonly Fetched<(string Owner, IReadOnlyList<CollectibleWorkshop?> Workshops)> _details = new();
    private ClubDetails? _clubDetails;
    private Func<Task>? _joinClub;

    public bool IsJoining { get; private set; }

    public void Setup(ClubDetails clubDetails, Func<Task>? joinClub)
    {
        (_clubDetails, _joinClub, IsJoining) = (clubDetails, joinClub, false);
        _details.Forget(); // the data belongs to the previous club
        if (Services.User.GameContext is not null) _details.Fetch(() => LoadDetails(clubDetails)).Forget();
    }

    public override Task UpdateModel()
    {
        if (Services.Club.CurrentClubDetails is { } own && own.Tag == _clubDetails?.Tag) _clubDetails = own; // may have just been reloaded
        Model.ClubDetails = _clubDetails;
        (Model.OwnerName, Model.Workshops) = _details.Value.Workshops is null ? ("", null) : _details.Value;
        Model.CanJoinAt = ClubMembership.NextJoinTime;
        Model.IsInClub = Services.Club.CurrentMemberDetails is { Role: ClubRole.Owner or ClubRole.Member };
        Model.IsFull = _clubDetails is not null && ClubMembership.IsFull(_clubDetails);
        Model.IsJoining = IsJoining;
        return Task.CompletedTask;
    }

    public void OnJoinClub() => Join().Forget();

    public void OnCloseButton()
    {
        if (!IsJoining) ClubInfoPopup.Close().Forget();
    }

    public void OnCopyToClipboard()
    {
        Desktop.Clipboard = _clubDetails!.Tag;
        InfoPopup.Open("lbl_clubs_tag_copied");
    }

    private async Task Join()
    {
        if (_joinClub is null || IsJoining) return;
        IsJoining = true;
        Screens.ReportChange();
        try { await _joinClub(); }
        finally
        {
            IsJoining = false;
            Screens.ReportChange();
        }
    }

    /// <summary>Loads the details directly from the back end, because the club's service only holds those of the player's own club.</summary>
    private static async Task<(string, IReadOnlyList<CollectibleWorkshop?>)> LoadDetails(ClubDetails club)
    {
        var owner = await Services.PlayersData.GetPlayerData(club.OwnerId);
        var workshop = (await Services.Server.MethodExecutor.FetchClubWorkshop(Services.User.Game.PlayerId, club.Tag)).Workshop;
        await Services.NftInventory.AwaitInit();
        IEnumerable<NftWorkshopSlot> slots = workshop?.NftSlots ?? [];
        return (owner.Name ?? "", [.. slots.Select(slot => slot.IsEmpty ? null : CollectibleWorkshop.Of(slot))]);
    }
}
