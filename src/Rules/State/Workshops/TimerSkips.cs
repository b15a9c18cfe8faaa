using QVX.Cloud.Shared.Workshop;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Balance.Impl.TimersSkip;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Game.Helpers;

/// <summary>Calculates the price of ending a timer at once, which depends on the remaining minutes.</summary>
public static class SharedTimersSkipHelper
{
    /// <returns><see cref="ItemAmount.None"/> when it costs nothing.</returns>
    public static ItemAmount GetSkipCost(TimeSpan timeLeft, TimersSkipBalance balance) =>
        GetRefreshCost(balance.SkipItem, balance.BPriceParam + timeLeft.TotalMinutes * balance.APriceParam);

    /// <inheritdoc cref="ShopsHelper.GetRefreshCost"/>
    public static ItemAmount GetRefreshCost(Item? item, double cost) => ShopsHelper.GetRefreshCost(item, cost);
}
