/*
 * Answers the calls about leaderboards: the visible rows, the player's own row, the rewards and
 * the end of the running season. The two handlers for rows first let the leaderboards resolve the
 * requested season and then rank that season. The other two read the balance data and the season
 * calendar instead. The handlers keep no state of their own and take what they need from the
 * request.
 */
using QVX.Cloud.Shared.Calls;
using QVX.Cloud.Shared.Remote.Calls;
using QVX.SerializationData.Leaderboard;

namespace QVX.BackEnd;

internal sealed class GetLeaderboardHandler : ICallHandler<PlayerRequest, GetLeaderboardCall, GetLeaderboardCallResult>
{
    private const int Shown = 100;

    public GetLeaderboardCallResult Handle(PlayerRequest request, GetLeaderboardCall call)
    {
        var boards = request.Core.Leaderboards;
        var rows = boards.ResolveSeason(call.LeaderboardName, call.SeasonNumber) is { } season ? boards.Rank(call.LeaderboardName, season) : [];
        // The player's own row is added even beyond the limit: someone ranked 250 gets the first
        // 100 rows and their own. A season that can't be resolved gives an empty list.
        return new([.. rows.Where(row => row.Rank <= Shown || row.PlayerId == request.PlayerId)]);
    }
}

/// <summary>The player's own row; without a result it has no rank.</summary>
internal sealed class GetLeaderboardRankHandler : ICallHandler<PlayerRequest, GetLeaderboardRankCall, GetLeaderboardRankCallResult>
{
    public GetLeaderboardRankCallResult Handle(PlayerRequest request, GetLeaderboardRankCall call)
    {
        var boards = request.Core.Leaderboards;
        var own = boards.ResolveSeason(call.LeaderboardName, call.SeasonNumber) is { } season ? boards.Rank(call.LeaderboardName, season).Find(row => row.PlayerId == request.PlayerId) : null;
        var player = request.Game.PlayerState;
        // Rank 0 stands for no result, whether the season is unknown or the player has no row in
        // it. The car's id is null without a current car.
        return new(own ?? new LeaderboardItem(request.PlayerId, 0, player.CountryCode, player.Name, request.Game.CurrentCar?.State.ExternalId));
    }
}

internal sealed class GetLeaderboardRewardsHandler : ICallHandler<PlayerRequest, GetLeaderboardRewardsCall, GetLeaderboardRewardsCallResult>
{
    public GetLeaderboardRewardsCallResult Handle(PlayerRequest request, GetLeaderboardRewardsCall call) =>
        new([.. request.Balance.LeaderboardRewards.Where(reward => reward.LeaderboardName == call.LeaderboardName)]);
}

internal sealed class GetLeaderboardNextSeasonStartHandler : ICallHandler<PlayerRequest, GetLeaderboardNextSeasonStartCall, GetLeaderboardNextSeasonStartCallResult>
{
    public GetLeaderboardNextSeasonStartCallResult Handle(PlayerRequest request, GetLeaderboardNextSeasonStartCall call)
    {
        var seasons = request.Core.Setup.City.Seasons;
        var running = seasons.GetNumber(request.Now);
        // The end of the running season serves as the start of the next, while the number returned
        // is that of the running one. A length of 7 days is written as "7d".
        return GetLeaderboardNextSeasonStartCallResult.Success($"{seasons.Length.Days}d", seasons.GetEnd(running)) with { SeasonNumber = running };
    }
}
