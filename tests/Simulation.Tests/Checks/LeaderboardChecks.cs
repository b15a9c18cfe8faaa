/*
 * Checks that the leaderboards show the scores that follow from each player's stored data.
 * Division scores come from currency in the inventory, and stakes scores from the stored results.
 * `Compare` is lazy: the players' turns on the back end run only as its result is enumerated.
 */
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Leaderboard;
using QVX.Tests.Session;

namespace QVX.Simulation;

/// <summary>The leaderboards of the current season.</summary>
internal static class LeaderboardChecks
{
    private static readonly GameBalance Balance = TestContent.Balance.Get<GameBalance>();

    public static IEnumerable<string> Compare(SimulationRun run)
    {
        var boards = run.World.Core.Leaderboards;
        var season = boards.ResolveSeason(null, LeaderboardNames.CurrentSeason)!.Value;
        foreach (var player in run.World.Players)
        {
            if (run.Ledger.Find(player)?.Record?.Season != season) continue; // the player's season ends with their next visit
            run.World.Core.RunForPlayer(player.Id, new CallContext(), static _ => true); // after a crash, the leaderboards are corrected when the player next does something
            // Read only after the run above, which may have changed the stored data.
            var stored = run.Ledger.ReadStored(player)!;
            var points = stored.Player!.State.Inventory.Items.ToLookup(static item => item.ItemName, static item => (double)item.Amount);
            // Several stacks of one currency are summed, and a class without points is not
            // checked.
            var divisions = Balance.DivisionSeasonBalance!.ActiveCarClasses.Select(carClass => (Points: points[carClass.DivisionCurrency.Name].Sum(), carClass))
                .Where(static division => division.Points > 0)
                .Select(static division => (DivisionsHelper.BuildDivisionLeaderboardName(Balance.GetActiveSubdivision((int)division.Points, Balance.DivisionSeasonBalance!.Name)!.Name, division.carClass), division.Points));
            // A missing row counts as 0, so a player with no stakes results needs no row.
            foreach (var (board, score) in divisions.Append((LeaderboardNames.StakesSoftLeaderboardName, (double)stored.Record!.Results.Soft)).Append((LeaderboardNames.StakesHardLeaderboardName, (double)stored.Record.Results.Hard)))
                if ((boards.Rank(board, season).Find(row => row.PlayerId == player.Id)?.Score ?? 0) is var shown && shown != score) yield return $"{player} has {score} on {board}, and it shows {shown}";
        }
    }
}
