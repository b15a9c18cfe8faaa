using Newtonsoft.Json;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Orvane;

/// <summary>A shop of the marketplace, as one player sees it.</summary>
[Record]
public sealed class OrvaneShopState
{
    [JsonProperty("id")] public string? Id { get; set; }
    [JsonProperty("name")] public string? Name { get; set; }
    [JsonProperty("tabs")] public OrvaneShopTab[]? Tabs { get; set; }

    /// <summary>Whether this is a placeholder for a shop that has not answered.</summary>
    public bool IsDummy { get; set; }

    /// <summary>What is on sale now.</summary>
    public OrvaneShopTab? CurrentTab { get; set; }

    public bool IsValid => CurrentTab is not null;
}

[Record]
public sealed class OrvaneShopTab
{
    [JsonProperty("name")] public string? Name { get; set; }
    [JsonProperty("items")] public ShopItem[]? Items { get; set; }
    [JsonProperty("virtualCurrencies")] public ShopVirtualCurrency[]? VirtualCurrencies { get; set; }
}

[Record]
public enum ShopItemType
{
    Item = 0,
    Bundle = 1,

    /// <summary>A box with random contents.</summary>
    Container = 2,
}

/// <summary>An offer.</summary>
[Record]
public sealed class ShopItem
{
    [JsonProperty("id")] public string? Id { get; set; }

    /// <summary>Identifies the offer in orders, and in the list of purchases.</summary>
    [JsonProperty("shopEntityId")] public string? ShopEntityId { get; set; }

    [JsonProperty("shopTabId")] public string? ShopTabId { get; set; }
    [JsonProperty("type")] public ShopItemType Type { get; set; }
    [JsonProperty("name")] public string? Name { get; set; }
    [JsonProperty("displayName")] public string? DisplayName { get; set; }
    [JsonProperty("description")] public string? Description { get; set; }
    [JsonProperty("imageUrl")] public string? ImageUrl { get; set; }

    /// <summary>The price in real money.</summary>
    [JsonProperty("fiatPrice")] public float? FiatPrice { get; set; }

    /// <summary>An item's name, in any letter case.</summary>
    [JsonProperty("virtualCurrencyCode")] public string? VirtualCurrencyCode { get; set; }

    [JsonProperty("virtualCurrencyPrice")] public int? VirtualCurrencyPrice { get; set; }

    /// <summary>The most that one order may hold.</summary>
    [JsonProperty("cartLimit")] public int? CartLimit { get; set; }

    [JsonProperty("eligibleQuantity")] public int EligibleQuantity { get; set; }

    /// <summary>What the player may buy now; 0 when sold out.</summary>
    [JsonProperty("actualEligibleQuantity")] public int ActualEligibleQuantity { get; set; }

    [JsonProperty("customData")] public ItemCustomData[]? CustomData { get; set; }
}

[Record]
public sealed class ItemCustomData
{
    [JsonProperty("id")] public string? Id { get; set; }
    [JsonProperty("dataKey")] public string? DataKey { get; set; }

    /// <summary>JSON; the first entry's holds a <see cref="ShopItemCustomData"/>.</summary>
    [JsonProperty("dataField")] public string? DataField { get; set; }
}

/// <summary>An offer of one currency for another. Amounts are decimal numbers.</summary>
[Record]
public sealed class ShopVirtualCurrency
{
    [JsonProperty("id")] public string? Id { get; set; }

    /// <summary>Identifies the offer in orders.</summary>
    [JsonProperty("shopVirtualCurrencyId")] public string? ShopVirtualCurrencyId { get; set; }

    [JsonProperty("shopTabId")] public string? ShopTabId { get; set; }
    [JsonProperty("name")] public string? Name { get; set; }
    [JsonProperty("description")] public string? Description { get; set; }
    [JsonProperty("imageUrl")] public string? ImageUrl { get; set; }
    [JsonProperty("virtualCurrencyPurchasableId")] public string? VirtualCurrencyPurchasableId { get; set; }
    [JsonProperty("virtualCurrencyPurchasableAmount")] public string? VirtualCurrencyPurchasableAmount { get; set; }
    [JsonProperty("virtualCurrencyPurchasableCode")] public string? VirtualCurrencyPurchasableCode { get; set; }
    [JsonProperty("virtualCurrencyCostId")] public string? VirtualCurrencyCostId { get; set; }
    [JsonProperty("virtualCurrencyCostAmount")] public string? VirtualCurrencyCostAmount { get; set; }
    [JsonProperty("virtualCurrencyCostCode")] public string? VirtualCurrencyCostCode { get; set; }
    [JsonProperty("cartLimit")] public int? CartLimit { get; set; }
    [JsonProperty("fiatPrice")] public float? FiatPrice { get; set; }
    [JsonProperty("eligibleQuantity")] public int EligibleQuantity { get; set; }
}
