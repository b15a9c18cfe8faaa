using Newtonsoft.Json;
using QVX.Serialization;

namespace Server.Data.Orvane;

/// <summary>The result of an order.</summary>
[Record]
public sealed class FinalizeOrderResult
{
    [JsonProperty("id")] public string? ID { get; set; }
    [JsonProperty("transactionId")] public string? TransactionId { get; set; }
    [JsonProperty("total")] public int Total { get; set; }

    /// <summary>Before fees and tax.</summary>
    [JsonProperty("subTotal")] public int SubTotal { get; set; }

    [JsonProperty("gasFee")] public int GasFee { get; set; }
    [JsonProperty("serviceFee")] public int ServiceFee { get; set; }
    [JsonProperty("tax")] public int Tax { get; set; }
    [JsonProperty("orderState")] public string? OrderState { get; set; }
    [JsonProperty("issuedInventory")] public IssuedInventory? IssuedInventory { get; set; }

    /// <summary>Empty on success; otherwise nothing was issued.</summary>
    public string? Error { get; set; }
}
