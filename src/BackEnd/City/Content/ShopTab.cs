using QVX.SerializationData.Balance;

namespace QVX.BackEnd;

/// <summary>How a tab of the shop shows its offers.</summary>
public enum ShopTabKind
{
    FeaturedDrops,
    DailyDeals,
    RandomBoxes,
    Grid,
    CurrenciesGold,
}

/// <summary>A page of the shop. Tabs are sorted by name.</summary>
public sealed class ShopTab : BaseBalance
{
    public ShopTabKind Kind { get; set; }

    /// <summary>The shops whose offers it shows. The tab of daily deals shows one of them each day, in turn.</summary>
    public string[] Shops { get; set; } = [];
}
