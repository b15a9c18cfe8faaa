/*
 * Works out which changes between two stored states of a player need no action of his: tickets
 * that refill with time, and seasons that end or reopen. Each becomes a deal whose entries give
 * the least and the most that may have changed. Tickets are judged from the earlier state and the
 * clock, seasons by comparing both records.
 */
using Newtonsoft.Json.Linq;
using Q2X.Server.Embedded;
using QVX.BackEnd;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Rewards;
using QVX.SerializationData.Items;
using QVX.Tests.Session;

namespace QVX.Evenings;

/// <summary>What comes and goes without anybody's doing.</summary>
internal static class ByItself
{
    private static GameBalance Balance => TestContent.Balance.Get<GameBalance>();

    public static IEnumerable<Deal> Between(DataWrapper before, DataWrapper after, DateTime now) =>
        before.Player!.State.TicketStorages.Select(storage => GetTickets(JObject.FromObject(storage), before, now)).Concat(GetSeasons(before.Record!, after.Record!));

    private static Deal GetTickets(JObject storage, DataWrapper before, DateTime now)
    {
        var config = Balance.TicketConfigs.First(config => config.Name == (string?)storage["_ticketConfigName"]);
        // With a maximum of 5 and 3 in the inventory, 2 are missing, so even 4 elapsed durations
        // allow no more than 2.
        var missing = config.MaxTickets - before.Player!.State.Inventory.Items.Where(item => item.ItemName == config.TicketItem.Name).Sum(static item => item.Amount);
        // Only whole durations count: 2.9 of them restore 2.
        var restored = Math.Floor((now - (DateTime)storage["_lastUpdateTime"]!) / config.TicketRestoreDuration);
        // The inner maximum keeps the upper bound from falling below zero when he holds more than
        // the maximum, as Clamp throws then.
        return new("tickets come back", new Entry(config.TicketItem.Name, 0, Math.Clamp((decimal)restored, 0, Math.Max(0, missing))));
    }

    /// <summary>Its end takes half of the points, and gives them back to a clock that was ahead. It pays for places, of which there is one on each board.</summary>
    private static IEnumerable<Deal> GetSeasons(PlayerRecord before, PlayerRecord after)
    {
        if (before.Season == after.Season) yield break;
        // Seasons that are ended only in the later record cost their points; those ended only in
        // the earlier one give them back below.
        var ended = GetPoints(after, before).Select(static points => new Entry(points.Key, -points.Value, -points.Value));
        var reopened = GetPoints(before, after).Select(static points => new Entry(points.Key, points.Value, points.Value));
        yield return new("a season has ended", [.. ended, .. reopened]);
        // A season number that went down means a reopened season, which pays nothing.
        if (after.Season < before.Season) yield break;
        var prizes = Balance.LeaderboardRewards.Where(static reward => reward.PlaceFrom == 1).Select(static reward => reward.Reward)
            .Concat(Balance.DivisionSeasonBalance!.ActiveCarClasses.Select(static carClass => Balance.DivisionRewards.MinBy(static reward => reward.MinPlaceRequired)!.GetReward(carClass)));
        // Starts at zero, since a place may not have been won.
        yield return new("places are paid", [.. prizes.OfType<GrantRewardBalance>().SelectMany(static prize => prize.ItemsToGrant).Select(static item => new Entry(item.ItemName, 0, item.Amount))]);
    }

    private static IEnumerable<KeyValuePair<string, int>> GetPoints(PlayerRecord of, PlayerRecord butNotOf) => of.EndedSeasons
        .Where(ended => !butNotOf.EndedSeasons.Exists(other => other.Season == ended.Season)).SelectMany(static ended => ended.Points)
        .Select(static points => new KeyValuePair<string, int>(Balance.DivisionSeasonBalance!.ActiveCarClasses.First(carClass => carClass.Name == points.Key).DivisionCurrency.Name, points.Value));
}
