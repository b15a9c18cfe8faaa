using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Game.Helpers;

/// <summary>Calculates when the daily deals change and what an early refresh costs. Their intervals are counted from the Unix epoch.</summary>
public static class ShopsHelper
{
    public static TimeSpan GetTimeToNextShop(DailyDealsBalance balance, DateTime now)
    {
        var periods = GetPeriods(balance, now);
        var days = ((int)Math.Floor(periods) - periods + 1) * balance.RefreshInterval.TotalDays;
        return TimeSpan.FromMilliseconds(Math.Round(days * TimeSpan.MillisecondsPerDay, MidpointRounding.AwayFromZero));
    }

    /// <param name="shopsCount">At least 1.</param>
    /// <param name="offset">How often the player has refreshed the deals early.</param>
    public static int GetCurrentDailyShopIndex(DailyDealsBalance balance, int shopsCount, int offset, DateTime now) =>
        (offset + (int)Math.Floor(GetPeriods(balance, now))) % shopsCount;

    /// <summary>Returns the price of an early refresh, which falls from the maximum to the minimum during an interval.</summary>
    public static ItemAmount GetDailyDealsRefreshCost(DailyDealsBalance balance, DateTime now)
    {
        var (min, max) = ((double)balance.RefreshCostMin.Amount, (double)balance.RefreshCostMax.Amount);
        var left = GetTimeToNextShop(balance, now).TotalDays;
        return GetRefreshCost(balance.RefreshCostMin.Item, min + (max - min) * left / balance.RefreshInterval.TotalDays);
    }

    /// <summary>
    /// Converts a calculated cost to an amount. It is rounded up if the item is not
    /// dividable, and <see cref="ItemAmount.None"/> if it is free.
    /// </summary>
    public static ItemAmount GetRefreshCost(Item? item, double cost)
    {
        if (item is null || !(cost > 0)) return ItemAmount.None;
        var amount = (decimal)cost;
        return new ItemAmount(item, item.Dividable ? amount : decimal.Ceiling(amount));
    }

    private static double GetPeriods(DailyDealsBalance balance, DateTime now) =>
        (now - DateTime.UnixEpoch).TotalDays / balance.RefreshInterval.TotalDays;
}
