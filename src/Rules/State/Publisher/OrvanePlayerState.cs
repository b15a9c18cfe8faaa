using Newtonsoft.Json;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Data;

/// <summary>The publisher's data about a player.</summary>
[Record]
public sealed class OrvanePlayerState
{
    [JsonProperty("id")] public string? Id { get; set; }
    [JsonProperty("displayName")] public string? Name { get; set; }
    [JsonProperty("currencies")] public OrvaneCurrency[]? Currencies { get; set; }

    /// <summary>Whether this is a placeholder for a player who is unknown to the publisher. It contains no balances.</summary>
    public bool IsDummy { get; set; }
}

[Record]
public sealed class OrvaneCurrency
{
    public OrvaneCurrency() { }
    public OrvaneCurrency(string currencyCode, int amount) => (CurrencyCode, Amount) = (currencyCode, amount);

    [JsonProperty("currencyCode")] public string CurrencyCode { get; set; } = "";
    [JsonProperty("amount")] public int Amount { get; set; }
}
