using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using QVX.Serialization;

namespace Server.Data.Orvane;

/// <summary>One thing that an order has given.</summary>
public interface IInventoryIssuable
{
    string? GetAmount();
    string? GetItemName();
    string? GetItemClass();

    /// <summary>Its kind in the marketplace's catalogue.</summary>
    string? GetItemId();

    /// <summary>The game's own id.</summary>
    string? GetExternalId();
}

/// <summary>A token.</summary>
[Record]
public sealed class Item : IInventoryIssuable
{
    [JsonProperty("itemName")] public string? ItemName { get; set; }
    [JsonProperty("displayName")] public string? DisplayName { get; set; }
    [JsonProperty("minGameVersion")] public string? MinGameVersion { get; set; }
    [JsonProperty("itemClassId")] public string? ItemClassId { get; set; }
    [JsonProperty("itemClass")] public string? ItemClass { get; set; }
    [JsonProperty("externalId")] public string? ExternalId { get; set; }
    [JsonProperty("id")] public string? ID { get; set; }
    [JsonProperty("itemId")] public string? ItemId { get; set; }
    [JsonProperty("playerId")] public string? PlayerId { get; set; }
    [JsonProperty("instanceId")] public string? InstanceId { get; set; }

    // Used by the marketplace only.
    [JsonProperty("tokenId")] public JToken? TokenId { get; set; }
    [JsonProperty("tokenSerial")] public JToken? TokenSerial { get; set; }
    [JsonProperty("expiresAt")] public JToken? ExpiresAt { get; set; }
    [JsonProperty("registryUpdatedAt")] public JToken? RegistryUpdatedAt { get; set; }
    [JsonProperty("lastRegistryState")] public JToken? LastRegistryState { get; set; }
    [JsonProperty("blockchainMetadataUri")] public JToken? BlockchainMetadataUri { get; set; }
    [JsonProperty("rentedByPlayerId")] public JToken? RentedByPlayerId { get; set; }
    [JsonProperty("rentedUntil")] public JToken? RentedUntil { get; set; }

    [JsonProperty("remainingUses")] public int RemainingUses { get; set; }
    [JsonProperty("isRentedItem")] public bool IsRentedItem { get; set; }

    public string GetAmount() => "1";
    public string? GetItemName() => ItemName;
    public string? GetItemClass() => ItemClass;
    public string? GetItemId() => ItemId;
    public string? GetExternalId() => ExternalId;

    public override string ToString() => $"{ItemName} : 1";
}

[Record]
public sealed class VirtualCurrency : IInventoryIssuable
{
    [JsonProperty("currencyCode")] public string? CurrencyCode { get; set; }
    [JsonProperty("amount")] public int Amount { get; set; }

    public string GetAmount() => Amount.ToString(CultureInfo.InvariantCulture);
    public string? GetItemName() => CurrencyCode;
    public string GetItemClass() => "Currency";
    public string? GetItemId() => CurrencyCode;
    public string? GetExternalId() => CurrencyCode;

    public override string ToString() => $"{CurrencyCode} : {GetAmount()}";
}

/// <summary>A box that is still closed.</summary>
[Record]
public sealed class Container : IInventoryIssuable
{
    public string GetAmount() => "1";
    public string GetItemName() => "Container";
    public string GetItemClass() => "Container";
    public string GetItemId() => "";
    public string GetExternalId() => "";

    public override string ToString() => "Container : 1";
}
