using QVX.Cloud.Shared.Data.Club;
using Vantra;

namespace QVX.UI;

public sealed class ClubLeaderboardScreenPresenter : Presenter<ClubLeaderboardScreenModel>
{
    private readonly Fetched<IReadOnlyList<RankedClub>> _clubs = new();

    private sealed record RankedClub(ClubDetails Details, string Owner, int Workshops);

    public ClubBoard Board { get; private set; } = ClubBoard.Points;

    public override Task UpdateModel()
    {
        var ownTag = Services.Club.CurrentClubDetails?.Tag;
        Model.Board = Board;
        Model.IsLoading = _clubs.IsLoading;
        Model.Items =
        [
            .. (_clubs.Value ?? []).OrderByDescending(ValueOf).ThenByDescending(club => club.Details.Points).Select((club, index) =>
                new ClubLeaderboardItemModel(index + 1, ValueOf(club), club.Details.Icon, club.Details.Name, club.Owner, club.Details.Tag == ownTag)),
        ];
        return Task.CompletedTask;
    }

    public void LoadClubs()
    {
        if (Services.Player.Context is not null) _clubs.Fetch(Load).Forget();
    }

    public void OnShowLeaderboard(ClubBoard board)
    {
        Board = board;
        Screens.ReportChange();
    }

    private int ValueOf(RankedClub club) => Board switch
    {
        ClubBoard.Level => club.Details.Level,
        ClubBoard.Points => club.Details.Points,
        _ => club.Workshops,
    };

    private static async Task<IReadOnlyList<RankedClub>> Load()
    {
        var clubs = await Services.Club.GetRecommendedClubs();
        if (Services.Club.CurrentClubDetails is { } own && !clubs.Exists(club => club.Tag == own.Tag)) clubs.Add(own);
        var owners = await Services.PlayersData.GetPlayersData([.. clubs.Select(club => club.OwnerId)]);
        var (calls, playerId) = (Services.Server.MethodExecutor, Services.Player.Context!.PlayerId);
        var workshops = await Task.WhenAll(clubs.Select(club => calls.FetchClubWorkshop(playerId, club.Tag)));
        return [.. clubs.Select((club, i) => new RankedClub(club, owners.GetValueOrDefault(club.OwnerId)?.Name ?? "Unknown",
            workshops[i].Workshop?.NftSlots.Count(slot => !slot.IsEmpty) ?? 0))];
    }
}
