using Newtonsoft.Json;

namespace QVX.Cloud.Shared.Orvane;

/// <summary>Data that the game attaches to an offer, sent as JSON text.</summary>
public class ShopItemCustomData
{
    /// <summary>The name of the item that the offer gives, in any letter case.</summary>
    [JsonProperty("currencyCode")] public string? CurrencyCode { get; set; }

    [JsonProperty("itemCount")] public int ItemCount { get; set; }
    [JsonProperty("isFeatured")] public bool IsFeatured { get; set; }

    /// <summary>The price before a discount, for display.</summary>
    [JsonProperty("originalPrice")] public float OriginalPrice { get; set; }

    [JsonProperty("sortingOrder")] public int SortingOrder { get; set; }

    /// <summary>The app store's product that buys the offer with real money.</summary>
    [JsonProperty("inAppPurchaseName")] public string? InAppPurchaseName { get; set; }

    /// <summary>The key under which purchases of a limited offer are counted.</summary>
    [JsonProperty("limitedPurchaseKey")] public string? LimitedPurchaseKey { get; set; }

    /// <summary>Below 1: no limit.</summary>
    [JsonProperty("purchaseLimitCount")] public int PurchaseLimitCount { get; set; }
}

public sealed class FeaturedShopItemCustomData : ShopItemCustomData
{
    [JsonProperty("contentDescription")] public string? ContentDescription { get; set; }
    [JsonProperty("color")] public string? Color { get; set; }
}
