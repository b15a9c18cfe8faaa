using QVX.Serialization;

namespace QVX.Cloud.Shared.Data;

[Record]
public sealed class PlayerShopState
{
    /// <summary>How often the player has refreshed the daily deals.</summary>
    public int DailyDealsShopOffset { get; set; }

    /// <summary>Shop ids of everything bought since the last refresh.</summary>
    public List<string> PurchasedItems { get; set; } = [];

    /// <summary>The key of every limited offer, once for each purchase.</summary>
    public List<string> LimitedPurchases { get; set; } = [];
}
