using QVX.Cloud.Shared.Data.Club;
using Vantra;

namespace QVX.UI;

public sealed class ClubLeaderboardScreenPresenter : Presenter<ClubLeaderboardScreenModel>
{
    private readonly Fetched<IReadOnlyList<RankedClub>> _clubs = new();

    /// <summary>By the tags of their clubs. Each club has to be asked for its own.</summary>
    private readonly Fetched<Dictionary<string, int>> _workshops = new();

    private ClubBoard _board = ClubBoard.Points;

    private sealed record RankedClub(ClubDetails Details, string Owner);

    public override Task UpdateModel()
    {
        var ownTag = Services.Club.CurrentClubDetails?.Tag;
        Model.Board = _board;
        Model.IsLoading = _clubs.IsLoading || (_board == ClubBoard.Workshops && _workshops.IsLoading);
        Model.Items =
        [
            .. (_clubs.Value ?? []).OrderByDescending(ValueOf).ThenByDescending(club => club.Details.Points).Select((club, index) =>
                new ClubLeaderboardItemModel(index + 1, ValueOf(club), club.Details.Icon, club.Details.Name, club.Owner,
                    club.Details.Tag == ownTag ? ClubLeaderboardItemType.PlayerItem : ClubLeaderboardItemType.OtherMemberItem)),
        ];
        return Task.CompletedTask;
    }

    public void LoadClubs()
    {
        if (Services.User.GameContext is null) return;
        _clubs.Fetch(Load).Forget();
        if (_board == ClubBoard.Workshops) _workshops.Fetch(CountWorkshops).Forget();
    }

    public void OnShowLevelLeaderboard(bool isOn) => Show(ClubBoard.Level, isOn);
    public void OnShowClubPointsLeaderboard(bool isOn) => Show(ClubBoard.Points, isOn);
    public void OnShowWorkshopLeaderboard(bool isOn) => Show(ClubBoard.Workshops, isOn);

    private void Show(ClubBoard board, bool isOn)
    {
        if (!isOn) return;
        _board = board;
        if (board == ClubBoard.Workshops && _workshops.Value is null) _workshops.Fetch(CountWorkshops).Forget();
        Screens.ReportChange();
    }

    private int ValueOf(RankedClub club) => _board switch
    {
        ClubBoard.Level => club.Details.Level,
        ClubBoard.Points => club.Details.Points,
        _ => _workshops.Value?.GetValueOrDefault(club.Details.Tag) ?? 0,
    };

    private static async Task<IReadOnlyList<RankedClub>> Load()
    {
        var clubs = await GetClubs();
        var owners = await Services.PlayersData.GetPlayersData([.. clubs.Select(club => club.OwnerId)]);
        return [.. clubs.Select(club => new RankedClub(club, owners.GetValueOrDefault(club.OwnerId)?.Name ?? "Unknown"))];
    }

    /// <summary>The best, and the player's own, however far below them.</summary>
    private static async Task<List<ClubDetails>> GetClubs()
    {
        var clubs = await Services.Club.GetAllClubs();
        if (Services.Club.CurrentClubDetails is { } own && !clubs.Exists(club => club.Tag == own.Tag)) clubs.Add(own);
        return clubs;
    }

    private static async Task<Dictionary<string, int>> CountWorkshops()
    {
        var (calls, playerId, tags) = (Services.Server.MethodExecutor, Services.User.Game.PlayerId, (await GetClubs()).Select(club => club.Tag).ToArray());
        var workshops = await Task.WhenAll(tags.Select(tag => calls.FetchClubWorkshop(playerId, tag)));
        return tags.Zip(workshops).ToDictionary(club => club.First, club => club.Second.Workshop?.NftSlots.Count(slot => !slot.IsEmpty) ?? 0);
    }
}
