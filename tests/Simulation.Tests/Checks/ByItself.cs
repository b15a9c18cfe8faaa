using QVX.BackEnd;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Rewards;
using QVX.SerializationData.Items;
using QVX.Tests.Session;

namespace QVX.Simulation;

/// <summary>What comes and goes without anybody's doing.</summary>
internal static class ByItself
{
    public static readonly TicketConfigBalance[] Tickets = TestContent.Balance.GetAll<TicketConfigBalance>();

    private static GameBalance Balance => TestContent.Balance.Get<GameBalance>();

    /// <param name="time">That the clock has shown meanwhile.</param>
    /// <param name="transactions">What deals may have taken meanwhile: it begins to come back.</param>
    public static IEnumerable<Entry> GetSure(Belongings before, Belongings now, (DateTime Earliest, DateTime Latest) time, Entry[] transactions)
    {
        foreach (var kind in Tickets)
        {
            var ticket = kind.TicketItem.Name;
            var missing = Math.Max(0, kind.MaxTickets - before.Stored.Player!.State.Inventory.Items.Where(item => item.ItemName == ticket).Sum(static item => item.Amount));
            var spent = transactions.Where(entry => entry.Item == ticket && entry.Min < 0).Sum(static entry => -entry.Min) + Table.GetStakes(now.Stored).Where(stake => stake.ItemName == ticket).Sum(static stake => stake.Amount);
            var since = missing > 0 ? before.TicketTimers[kind.Name] : time.Earliest;
            // Whoever was written has got what had come back by then.
            yield return new(ticket, now == before ? 0 : Count(time.Earliest, missing), time.Earliest < since ? missing + spent : Count(time.Latest, missing + spent));

            decimal Count(DateTime until, decimal most) => Math.Clamp(Math.Floor((decimal)(until - since).Ticks / kind.TicketRestoreDuration.Ticks), 0, most);
        }
        // A new day begins without points; what was claimed a moment before is gone, too.
        var points = before.Items.GetValueOrDefault("activity");
        if (before.Stored.Record!.MissionsDay != now.Stored.Record!.MissionsDay) yield return new("activity", -points - 100, -points);
        else if (time.Earliest.Date != time.Latest.Date) yield return new("activity", -points, 0); // the clock may have been put to another day, and back
    }

    /// <summary>Its end takes half of the points, and gives them back to a clock that was ahead. It pays for places, of which there is one on each board.</summary>
    /// <param name="time">A clock may have been put to another season, and back.</param>
    public static IEnumerable<Deal> GetSeasons(PlayerRecord before, PlayerRecord after, (DateTime Earliest, DateTime Latest) time)
    {
        var seasons = TestContent.City.Seasons;
        if (before.Season == after.Season && seasons.GetNumber(time.Earliest) == seasons.GetNumber(time.Latest)) yield break;
        var ended = GetPoints(after, before).Select(static points => new Entry(points.Key, -points.Value, -points.Value));
        var reopened = GetPoints(before, after).Select(static points => new Entry(points.Key, points.Value, points.Value));
        yield return new("a season has ended", [.. ended, .. reopened]);
        if (after.Season < before.Season) yield break;
        var prizes = Balance.LeaderboardRewards.Where(static reward => reward.PlaceFrom == 1).Select(static reward => reward.Reward)
            .Concat(Balance.DivisionSeasonBalance!.ActiveCarClasses.Select(static carClass => Balance.DivisionRewards.MinBy(static reward => reward.MinPlaceRequired)!.GetReward(carClass)));
        yield return new("places are paid", [.. prizes.OfType<GrantRewardBalance>().SelectMany(static prize => prize.ItemsToGrant).Select(static item => new Entry(item.ItemName, 0, item.Amount))]);
    }

    private static IEnumerable<KeyValuePair<string, int>> GetPoints(PlayerRecord record, PlayerRecord other) => record.EndedSeasons
        .Where(ended => !other.EndedSeasons.Exists(other => other.Season == ended.Season)).SelectMany(static ended => ended.Points)
        .Select(static points => new KeyValuePair<string, int>(Balance.DivisionSeasonBalance!.ActiveCarClasses.First(carClass => carClass.Name == points.Key).DivisionCurrency.Name, points.Value));
}
