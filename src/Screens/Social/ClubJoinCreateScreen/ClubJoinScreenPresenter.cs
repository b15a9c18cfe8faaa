using QVX.Cloud.Shared.Data.Club;
using QVX.SerializationData.Items;
using Vantra;

namespace QVX.UI;

public sealed class ClubJoinScreenPresenter : Presenter<ClubJoinCreateScreenModel>
{
    public const string NameTaken = "lbl_clubs_name_taken", TagTaken = "lbl_clubs_tag_taken";

    private readonly Fetched<(string Query, IReadOnlyList<ClubDetailsModel> Clubs)> _clubs = new();
    private string _clubsSearchQuery = "";
    private string? _selectedClub;
    private bool _showOnlyAvailableClubs;

    public static ItemAmount CreationCost => Services.User.GameContext?.GameBalance.ClubSettings?.CreationCost.FirstOrDefault() ?? ItemAmount.None;

    public static string DefaultClubLogo => Services.User.GameContext?.GameBalance.ClubIcons.FirstOrDefault()?.Name ?? "";

    public override Task UpdateModel()
    {
        var (query, clubs) = _clubs.Value;
        Model.AvailableClubs = [.. (clubs ?? []).Where(club => !_showOnlyAvailableClubs || !ClubMembership.IsFull(club.ClubDetails))];
        Model.AreAllFull = Model.AvailableClubs.Count == 0 && clubs?.Count > 0;
        Model.SelectedClubDetails = Model.AvailableClubs.FirstOrDefault(club => club.ClubDetails.Tag == _selectedClub) ?? Model.AvailableClubs.FirstOrDefault();
        (Model.ShowOnlyAvailableClubs, Model.IsLoading, Model.SearchQuery) = (_showOnlyAvailableClubs, _clubs.IsLoading, query ?? "");
        Model.DefaultClubLogo = DefaultClubLogo;
        (Model.CanJoinAt, Model.CreationCost) = (ClubMembership.NextJoinTime, CreationCost);
        return Task.CompletedTask;
    }

    public void UpdateClubsListModel()
    {
        if (Services.User.GameContext is null) return;
        _selectedClub = null;
        var query = _clubsSearchQuery;
        _clubs.Fetch(async () => (query, await Find(query))).Forget();
    }

    public void OnSearchClubs(string searchQuery)
    {
        if (searchQuery == _clubsSearchQuery) return;
        _clubsSearchQuery = searchQuery;
        UpdateClubsListModel();
    }

    public void OnOnlyAvailableSettingToggled(bool showOnlyAvailableClubs)
    {
        _showOnlyAvailableClubs = showOnlyAvailableClubs;
        Screens.ReportChange();
    }

    public void OnClubSelected(ClubDetailsModel club)
    {
        _selectedClub = club.ClubDetails.Tag;
        Screens.ReportChange();
        ClubInfoPopup.Show(club.ClubDetails, () => JoinClubTask(club.ClubDetails.Tag)).Forget();
    }

    public void OnInfoClicked() => InfoListPopup.Open("", "lbl_joinclub_popup").Forget();
    public void OnLeaderboardClicked() => ClubLeaderboardScreen.Open().Forget();
    public void OnCreateClubClicked() => CreateClubPopup.Open(this).Forget();

    public async Task JoinClubTask(string tag)
    {
        if (await Services.Club.JoinClub(tag))
        {
            await GoToClub();
            return;
        }
        InfoPopup.Open("Failed to join club");
        UpdateClubsListModel(); // the club may be full or closed by now
    }

    /// <returns>Localization key of the reason why there is no new club; null if it was founded and is open.</returns>
    public async Task<string?> CreateClubTask(string name, string tag, string description, string icon)
    {
        if (!CheckFieldsData(name, tag, description)) return "lbl_fieldsrequired";
        if (await Services.Club.CreateClub(name, tag, description, icon) is null) return await FindObstacle(name, tag);
        await GoToClub();
        return null;
    }

    /// <summary>Looks for the reason, because the back end only refuses: most often the name is taken.</summary>
    private static async Task<string> FindObstacle(string name, string tag)
    {
        name = name.Trim(); // as the back end does
        var (named, tagged) = (await Services.Club.Search(name), await Services.Club.Search(tag)); // without a connection, this fails, and the player is told why
        if (named.Exists(club => club.Name.Equals(name, StringComparison.OrdinalIgnoreCase))) return NameTaken;
        return tagged.Exists(club => club.Tag.Equals(tag, StringComparison.OrdinalIgnoreCase)) ? TagTaken : "Failed to create club";
    }

    private static async Task<IReadOnlyList<ClubDetailsModel>> Find(string query) =>
        await FillAvailableClubs(query.Length == 0 ? await Services.Club.GetRecommendedClubs() : await Services.Club.Search(query.Trim().TrimStart('#'))); // as tags are shown

    private static async Task<IReadOnlyList<ClubDetailsModel>> FillAvailableClubs(List<ClubDetails> clubs)
    {
        var owners = await Services.PlayersData.GetPlayersData([.. clubs.Select(club => club.OwnerId)]);
        return [.. clubs.Select(club => new ClubDetailsModel(club, owners.GetValueOrDefault(club.OwnerId)?.Name ?? "Unknown"))];
    }

    private static bool CheckFieldsData(string name, string tag, string description) => name.Length > 0 && tag.Length > 0 && description.Length > 0;

    private static async Task GoToClub()
    {
        Screens.CloseAll();
        await Screens.PushInStack<MainScreen>();
        await ClubScreen.OpenClub();
    }
}
