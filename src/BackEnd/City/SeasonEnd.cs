using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.Cloud.Shared.Utilities;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Rewards;
using QVX.SerializationData.Items;
using QVX.SerializationData.Leaderboard;

namespace QVX.BackEnd;

/// <summary>Settles the season in which a player last played, once, when the player returns after its end.</summary>
internal sealed class SeasonEnd(PlayerRequest request)
{
    private const int PaidPlaces = 50;
    private const int KeptSeasons = 8;

    /// <summary>Uses a random generator of its own. The player's is for races, where the client repeats its draws.</summary>
    private RewardGenerator Rewards => new(new Rand(request.Core.Setup.Random.NextInt64()));

    private Leaderboards Boards => request.Core.Leaderboards;

    public void RunIfDue()
    {
        var (last, now) = (request.Record.Season, request.Core.Setup.City.Seasons.GetNumber(request.Now));
        if (last == now) return;
        if (last > now)
        {
            // The clock was ahead and has been corrected.
            Reopen(now);
            return;
        }

        var ended = new EndedSeason(last, [], [.. request.Game.PlayerState.FinishedSubdivisions], request.Record.Results);
        if (last > 0)
        {
            // The leaderboards must show the player's final results.
            PlayerCards.Update(request);
            foreach (var carClass in request.Balance.DivisionSeasonBalance?.ActiveCarClasses ?? []) PayDivision(carClass, last);
            foreach (var board in LeaderboardNames.LeaderboardsConfig) PayBoard(board.Name, last);
            foreach (var carClass in request.Balance.DivisionSeasonBalance?.ActiveCarClasses ?? []) Halve(carClass, now - last, ended);
        }

        request.Record.EndedSeasons = [.. request.Record.EndedSeasons.TakeLast(KeptSeasons - 1), ended];
        request.Record.Season = now;
        request.Record.Results = new SeasonResults();
        request.Game.PlayerState.FinishedSubdivisions.Clear();
        PlayerCards.Update(request);
        request.ReloadClient();
    }

    /// <summary>Pays the reward for a place in the highest subdivision. The lower ones have none.</summary>
    private void PayDivision(CarClassBalance carClass, int season)
    {
        var balance = request.Balance;
        var points = DivisionStanding.GetPoints(request.Game, carClass);
        if (points <= 0 || balance.GetActiveSubdivision(points, balance.DivisionSeasonBalance!.Name) is not { } band || !Boards.IsLast(band)) return;
        var board = DivisionsHelper.BuildDivisionLeaderboardName(band.Name, carClass);
        if (FindPlace(board, season) is not { } place) return;

        var reward = balance.DivisionRewards.OrderByDescending(reward => reward.MinPlaceRequired).FirstOrDefault(reward => reward.MinPlaceRequired <= place)?.GetReward(carClass);
        if (Pay(reward, "division") is not { } items) return;
        request.Raise(request.Aggregate.PlayerWonDivision(new PlayerWonDivisionCommand(season, board, place, items)));
    }

    private void PayBoard(string board, int season)
    {
        if (FindPlace(board, season) is not (<= PaidPlaces and var place)) return;
        Pay(Array.Find(request.Balance.LeaderboardRewards, reward => reward.LeaderboardName == board && reward.PlaceFrom <= place && place <= reward.PlaceTo)?.Reward, board);
    }

    /// <summary>Restores what was deducted at the ends of seasons that, after a clock correction, have not ended yet.</summary>
    private void Reopen(int season)
    {
        var (record, state) = (request.Record, request.Game.PlayerState);
        foreach (var ended in record.EndedSeasons.Where(ended => ended.Season >= season).Reverse())
        {
            foreach (var carClass in request.Balance.DivisionSeasonBalance?.ActiveCarClasses ?? [])
                if (ended.Points.TryGetValue(carClass.Name, out var points)) Adjust(carClass, points);
            state.FinishedSubdivisions.AddRange(ended.Levels.Except(state.FinishedSubdivisions).ToArray());
            record.Results = ended.Results;
        }
        record.EndedSeasons.RemoveAll(ended => ended.Season >= season);
        record.Season = season;
        PlayerCards.Update(request);
        request.ReloadClient();
    }

    private void Halve(CarClassBalance carClass, int seasons, EndedSeason ended)
    {
        var points = DivisionStanding.GetPoints(request.Game, carClass);
        if (points <= 0) return;
        ended.Points[carClass.Name] = points - PlayerCard.Halve(points, seasons);
        Adjust(carClass, -ended.Points[carClass.Name]);
    }

    private void Adjust(CarClassBalance carClass, int points) => request.Run(new InboxAdjustCurrencyCommand(null, new ItemAmount(carClass.DivisionCurrency, points), null));

    private long? FindPlace(string board, int season) => Boards.Rank(board, season).Find(row => row.PlayerId == request.PlayerId)?.Rank;

    private ItemArray? Pay(RewardBalance? reward, string source)
    {
        var items = Rewards.Generate(reward);
        return items.IsEmpty() || request.Run(new InboxAddItemsCommand(items, null, source)) is null ? null : items;
    }
}
