using QVX.Cloud.Shared;
using QVX.SerializationData.Leaderboard;
using Vantra;

namespace QVX.UI;

public sealed class PvpDuelsLeaderboardScreenPresenter : Presenter<PvpDuelsLeaderboardScreenModel>
{
    private readonly Fetched<Board> _board = new();

    /// <summary>Null for the running season.</summary>
    private int? _selectedSeason;

    private sealed record Board(LeaderboardType Type, int Season, DateTimeOffset? End, SeasonRows Running, SeasonRows? Last);
    private sealed record SeasonRows(IReadOnlyList<LeaderboardItem> Items, LeaderboardItem? PlayerItem);

    public LeaderboardType CurrentLeaderboardType { get; private set; }

    public override Task UpdateModel()
    {
        var board = _board.Value;
        (Model.SelectedType, Model.IsLoading, Model.ShownType) = (CurrentLeaderboardType, _board.IsLoading, board?.Type ?? CurrentLeaderboardType);
        Model.SeasonNumber = board?.Season ?? 0;
        LeaderboardSeasonModel running = new(Model.SeasonNumber, IsFinished: false), last = new(Model.SeasonNumber - 1, IsFinished: true);
        Model.AvailableSeasons = board?.Last is null ? [running] : [running, last];
        Model.SelectedSeason = board?.Last is not null && _selectedSeason == last.SeasonNum ? last : running;
        var rows = Model.SelectedSeason.IsFinished ? board?.Last : board?.Running;
        (Model.Items, Model.PlayerItem) = (rows?.Items ?? [], rows?.PlayerItem);
        Model.TimeRemaining = Model.SelectedSeason.IsFinished ? null : board?.End - new DateTimeOffset(Services.GetTime());
        Model.Rewards = [.. (Services.User.GameContext?.GameBalance.LeaderboardRewards ?? [])
            .Where(band => band.LeaderboardName == GetLeaderboardName(Model.ShownType)).OrderBy(band => band.PlaceFrom)];
        return Task.CompletedTask;
    }

    public void LoadLeaderboard()
    {
        if (Services.User.GameContext is not { PlayerId: var playerId }) return;
        var type = CurrentLeaderboardType;
        _board.Fetch(() => Load(playerId, type)).Forget();
    }

    public void SelectLeaderboardType(LeaderboardType leaderboardType)
    {
        CurrentLeaderboardType = leaderboardType;
        LoadLeaderboard();
    }

    public void OnSelectSeason(int seasonNum)
    {
        _selectedSeason = seasonNum == Model.SeasonNumber ? null : seasonNum;
        // The running season may have ended while the timer was hidden.
        if (_board.Value?.End <= Services.GetTime()) LoadLeaderboard();
        else Screens.ReportChange();
    }

    private static async Task<Board> Load(string playerId, LeaderboardType type)
    {
        var name = GetLeaderboardName(type);
        var end = await GetLeaderboardEndTime(playerId);
        var season = Services.Server.RunningSeason;
        return new(type, season, end, await LoadSeason(playerId, name, LeaderboardNames.CurrentSeason), season > 1 ? await LoadSeason(playerId, name, season - 1) : null);
    }

    private static async Task<DateTimeOffset?> GetLeaderboardEndTime(string playerId) =>
        (await Services.Server.GetLeaderboardNextSeasonSchedule(playerId).TryExecute()).Result;

    private static async Task<SeasonRows> LoadSeason(string playerId, string name, int season)
    {
        var items = await Services.Server.GetLeaderboard(playerId, name, season);
        var own = await Services.Server.GetLeaderboardRank(playerId, name, season);
        return new(items.FindAll(static item => item.Validate()), own is { Rank: > 0 } && own.Validate() ? own : null);
    }

    private static string GetLeaderboardName(LeaderboardType type) => type switch
    {
        LeaderboardType.BestTime => LeaderboardNames.StakesTimeLeaderboardName,
        LeaderboardType.SoftCoin => LeaderboardNames.StakesSoftLeaderboardName,
        _ => LeaderboardNames.StakesHardLeaderboardName,
    };
}
