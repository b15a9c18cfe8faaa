using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Orvane;

// Weights and counts may be null in the marketplace's documents, which means 0.

[Record]
public sealed class Bundle
{
    [JsonProperty("customData")] public JToken? CustomData { get; set; }
    [JsonProperty("id")] public string? Id { get; set; }
    [JsonProperty("displayName")] public string? DisplayName { get; set; }
    [JsonProperty("minGameVersion")] public string? MinGameVersion { get; set; }
    [JsonProperty("inventoryContainerType")] public int InventoryContainerType { get; set; }

    /// <summary>The game's own id.</summary>
    [JsonProperty("externalId")] public string? ExternalId { get; set; }
}

/// <summary>A list from which entries are drawn at random, by weight.</summary>
[Record]
public sealed class DropTable
{
    [JsonProperty("customData")] public JToken? CustomData { get; set; }
    [JsonProperty("id")] public string? Id { get; set; }
    [JsonProperty("displayName")] public string? DisplayName { get; set; }
    [JsonProperty("count")] public int Count { get; set; }
    [JsonProperty("minGameVersion")] public string? MinGameVersion { get; set; }
    [JsonProperty("weight", NullValueHandling = NullValueHandling.Ignore)] public int Weight { get; set; }
    [JsonProperty("inventoryContainerType")] public int InventoryContainerType { get; set; }
    [JsonProperty("externalId")] public string? ExternalId { get; set; }
}

[Record]
public sealed class DropTableItem
{
    [JsonProperty("customData")] public JToken? CustomData { get; set; }
    [JsonProperty("id")] public string? Id { get; set; }

    /// <summary>The drop table.</summary>
    [JsonProperty("parentId")] public string? ParentId { get; set; }

    [JsonProperty("count")] public int Count { get; set; }
    [JsonProperty("weight", NullValueHandling = NullValueHandling.Ignore)] public int Weight { get; set; }
    [JsonProperty("maxCount", NullValueHandling = NullValueHandling.Ignore)] public int MaxCount { get; set; }
    [JsonProperty("grantedCount")] public int GrantedCount { get; set; }
    [JsonProperty("displayName")] public string? DisplayName { get; set; }

    /// <summary>The game's id of what is given.</summary>
    [JsonProperty("externalId")] public string? ExternalId { get; set; }
}

[Record]
public sealed class VirtualCurrencyItem
{
    [JsonProperty("id")] public string? Id { get; set; }
    [JsonProperty("amount")] public int Amount { get; set; }
    [JsonProperty("displayName")] public string? DisplayName { get; set; }
    [JsonProperty("currencyCode")] public string? CurrencyCode { get; set; }
    [JsonProperty("weight", NullValueHandling = NullValueHandling.Ignore)] public int Weight { get; set; }
}

/// <summary>What a bundle holds.</summary>
[Record]
public sealed class GetShopBundleByIdResponse
{
    public bool IsValid { get; set; }
    [JsonProperty("bundle")] public Bundle? Bundle { get; set; }
    [JsonProperty("items")] public List<DropTableItem>? Items { get; set; }
    [JsonProperty("containers")] public List<JToken>? Containers { get; set; }
    [JsonProperty("dropTables")] public List<DropTable>? DropTables { get; set; }
    [JsonProperty("bundles")] public List<JToken>? Bundles { get; set; }
    [JsonProperty("virtualCurrencyItems")] public List<VirtualCurrencyItem>? VirtualCurrencyItems { get; set; }
}

/// <summary>What can be drawn from a drop table.</summary>
[Record]
public sealed class GetShopDropTableByIdResponse
{
    public bool IsValid { get; set; }
    [JsonProperty("dropTable")] public DropTable? DropTable { get; set; }
    [JsonProperty("items")] public List<DropTableItem>? Items { get; set; }
    [JsonProperty("containers")] public List<JToken>? Containers { get; set; }
    [JsonProperty("dropTables")] public List<DropTable>? DropTables { get; set; }
    [JsonProperty("bundles")] public List<Bundle>? Bundles { get; set; }
    [JsonProperty("virtualCurrencyItems")] public List<VirtualCurrencyItem>? VirtualCurrencyItems { get; set; }
}
