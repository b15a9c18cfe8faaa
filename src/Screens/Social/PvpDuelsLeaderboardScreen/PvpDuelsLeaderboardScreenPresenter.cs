using QVX.Cloud.Shared;
using QVX.SerializationData.Leaderboard;
using Vantra;

namespace QVX.UI;

public sealed class PvpDuelsLeaderboardScreenPresenter : Presenter<PvpDuelsLeaderboardScreenModel>
{
    /// <summary>The back end takes it for the season that runs.</summary>
    private const int RunningSeason = int.MinValue;

    private readonly Fetched<Board> _board = new();

    private sealed record Board(LeaderboardType Type, IReadOnlyList<LeaderboardItem> Items, LeaderboardItem? PlayerItem, DateTimeOffset? End);

    public LeaderboardType CurrentLeaderboardType { get; private set; }

    public override Task UpdateModel()
    {
        var board = _board.Value;
        (Model.SelectedType, Model.IsLoading, Model.ShownType) = (CurrentLeaderboardType, _board.IsLoading, board?.Type ?? CurrentLeaderboardType);
        (Model.Items, Model.PlayerItem) = (board?.Items ?? [], board?.PlayerItem);
        Model.TimeRemaining = board?.End - new DateTimeOffset(Services.GetTime());
        Model.Rewards = [.. (Services.Player.Context?.GameBalance.LeaderboardRewards ?? []).Where(band => band.LeaderboardName == NameOf(CurrentLeaderboardType)).OrderBy(band => band.PlaceFrom)];
        return Task.CompletedTask;
    }

    public void LoadLeaderboard()
    {
        if (Services.Player.Context is not { PlayerId: var playerId }) return;
        var type = CurrentLeaderboardType;
        _board.Fetch(() => Load(playerId, type)).Forget();
    }

    public void SelectLeaderboardType(LeaderboardType leaderboardType)
    {
        CurrentLeaderboardType = leaderboardType;
        LoadLeaderboard();
    }

    private static async Task<Board> Load(string playerId, LeaderboardType type)
    {
        var (server, name) = (Services.Server, NameOf(type));
        var items = await server.GetLeaderboard(playerId, name, RunningSeason);
        var own = await server.GetLeaderboardRank(playerId, name, RunningSeason);
        var end = (await server.GetLeaderboardNextSeasonSchedule(playerId).TryExecute()).Result;
        return new(type, items.FindAll(IsListed), own is { Rank: > 0 } && IsListed(own) ? own : null, end);
    }

    /// <summary>A row of which every part can be shown.</summary>
    private static bool IsListed(LeaderboardItem item) => item.Score > 0 && !string.IsNullOrEmpty(item.UserName)
        && (string.IsNullOrEmpty(item.Car) || Services.Player.Context?.GameBalance.Cars.Any(car => car.Id == item.Car) == true);

    private static string NameOf(LeaderboardType type) => type switch
    {
        LeaderboardType.BestTime => LeaderboardNames.StakesTimeLeaderboardName,
        LeaderboardType.SoftCoin => LeaderboardNames.StakesSoftLeaderboardName,
        _ => LeaderboardNames.StakesHardLeaderboardName,
    };
}
