using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using QVX.Nft;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Orvane;

/// <summary>A token that the player owns.</summary>
[Record]
public class OrvaneItem
{
    /// <summary>The <see cref="LockedReason"/> of a workshop token that is installed in a club.</summary>
    public const string InstalledInClub = "Installed in club";

    /// <summary>This one instance.</summary>
    [JsonProperty("id")] public string? InventoryItemId { get; set; }

    [JsonProperty("serialNumber")] public int? SerialNumber { get; set; }

    /// <summary>The game's own id of what the token stands for.</summary>
    [JsonProperty("externalId")] public string? ExternalId { get; set; }

    /// <summary>The kind: an <see cref="OrvaneItemSearchResult"/>.</summary>
    [JsonProperty("itemId")] public string? ItemId { get; set; }

    [JsonProperty("itemName")] public string? ItemName { get; set; }
    [JsonProperty("displayName")] public string? DisplayName { get; set; }
    [JsonProperty("itemClass")] public string? ItemClass { get; set; }

    /// <summary>Whether the game has locked it.</summary>
    [JsonProperty("locked")] public bool Locked { get; set; }

    [JsonProperty("lockedByBlockchain")] public bool LockedByBlockchain { get; set; }
    [JsonProperty("lockedReason")] public string? LockedReason { get; set; }

    /// <summary>One of <see cref="QVX.Nft.BlockchainState"/>.</summary>
    [JsonProperty("blockchainState")] public string? BlockchainState { get; set; }

    [JsonProperty("customData")] public JObject? CustomData { get; set; }
    [JsonProperty("createdAt")] public DateTime CreatedAt { get; set; }

    /// <summary>Whether the token is not fully the player's, for example because it is not issued yet or is for sale.</summary>
    public bool IsLocked => !string.IsNullOrEmpty(BlockchainState)
        && BlockchainState is not (Nft.BlockchainState.Issued or Nft.BlockchainState.ListingClosed or Nft.BlockchainState.Transferred);

    public override string ToString() => JsonConvert.SerializeObject(this);
}

public sealed class OrvaneItemInfo : OrvaneItem
{
    [JsonProperty("blockchainMetadata")] public OrvaneTokenMetadata? TokenMetadata { get; set; }
}

/// <summary>A kind of token, as the marketplace's catalogue has it.</summary>
[Record]
public sealed class OrvaneItemSearchResult
{
    [JsonProperty("tokenMetadata")] public OrvaneTokenMetadata? TokenMetadata { get; set; }
    [JsonProperty("customData")] public CustomData? CustomData { get; set; }
    [JsonProperty("id")] public string? Id { get; set; }
    [JsonProperty("externalId")] public string? ExternalId { get; set; }
    [JsonProperty("itemName")] public string? ItemName { get; set; }
    [JsonProperty("displayName")] public string? DisplayName { get; set; }
    [JsonProperty("itemClassId")] public string? ItemClassId { get; set; }
    [JsonProperty("imageUrl")] public string? ImageUrl { get; set; }

    public override string ToString() => JsonConvert.SerializeObject(this);
}

[Record]
public sealed class CustomData
{
    [JsonProperty("chainMetadata")] public string? ChainMetadata { get; set; }
}
