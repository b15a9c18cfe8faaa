using Newtonsoft.Json;

namespace QVX.Cloud.Shared.Orvane;

/// <summary>What the game itself attaches to an offer. It travels as text.</summary>
public class ShopItemCustomData
{
    /// <summary>The item that the offer gives: its name, in any case.</summary>
    [JsonProperty("currencyCode")] public string? CurrencyCode { get; set; }

    [JsonProperty("itemCount")] public int ItemCount { get; set; }
    [JsonProperty("isFeatured")] public bool IsFeatured { get; set; }

    /// <summary>Before a discount; to be shown.</summary>
    [JsonProperty("originalPrice")] public float OriginalPrice { get; set; }

    [JsonProperty("sortingOrder")] public int SortingOrder { get; set; }

    /// <summary>The store's product that buys the offer with money.</summary>
    [JsonProperty("inAppPurchaseName")] public string? InAppPurchaseName { get; set; }

    /// <summary>What purchases of a limited offer are counted under.</summary>
    [JsonProperty("limitedPurchaseKey")] public string? LimitedPurchaseKey { get; set; }

    /// <summary>Below 1: no limit.</summary>
    [JsonProperty("purchaseLimitCount")] public int PurchaseLimitCount { get; set; }
}

public sealed class FeaturedShopItemCustomData : ShopItemCustomData
{
    [JsonProperty("contentDescription")] public string? ContentDescription { get; set; }
    [JsonProperty("color")] public string? Color { get; set; }
}
