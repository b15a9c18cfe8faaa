using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Game.Helpers;

/// <summary>
/// When the daily deals change, and what an earlier change costs. Their periods are counted from the Unix epoch.
/// </summary>
public static class ShopsHelper
{
    public static TimeSpan GetTimeToNextShop(DailyDealsBalance balance, DateTime now)
    {
        var periods = GetPeriods(balance, now);
        var days = ((int)Math.Floor(periods) - periods + 1) * balance.RefreshInterval.TotalDays;
        return TimeSpan.FromMilliseconds(Math.Round(days * TimeSpan.MillisecondsPerDay, MidpointRounding.AwayFromZero));
    }

    /// <param name="shopsCount">At least 1.</param>
    /// <param name="offset">How often the player has changed the deals early.</param>
    public static int GetCurrentDailyShopIndex(DailyDealsBalance balance, int shopsCount, int offset, DateTime now) =>
        (offset + (int)Math.Floor(GetPeriods(balance, now))) % shopsCount;

    /// <summary>Falls from the highest to the lowest price in the course of a period.</summary>
    public static ItemAmount GetDailyDealsRefreshCost(DailyDealsBalance balance, DateTime now)
    {
        var (min, max) = ((double)balance.RefreshCostMin.Amount, (double)balance.RefreshCostMax.Amount);
        var left = GetTimeToNextShop(balance, now).TotalDays;
        return GetRefreshCost(balance.RefreshCostMin.Item, min + (max - min) * left / balance.RefreshInterval.TotalDays);
    }

    /// <summary>A computed price. What cannot be divided costs a whole number, rounded up; what costs nothing, <see cref="ItemAmount.None"/>.</summary>
    public static ItemAmount GetRefreshCost(Item? item, double cost)
    {
        if (item is null || !(cost > 0)) return ItemAmount.None;
        var amount = (decimal)cost;
        return new ItemAmount(item, item.Dividable ? amount : decimal.Ceiling(amount));
    }

    private static double GetPeriods(DailyDealsBalance balance, DateTime now) =>
        (now - DateTime.UnixEpoch).TotalDays / balance.RefreshInterval.TotalDays;
}
