using Newtonsoft.Json;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.SerializationData.IAP;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>Reports a purchase for real money. The back end verifies it with the store and grants the items.</summary>
/// <param name="product">The product's id in the store.</param>
/// <param name="purchaseId">The name of the purchase's record.</param>
/// <param name="currency">An ISO code.</param>
/// <param name="amount">The price that the player saw.</param>
[ClientCommand]
public sealed class PurchaseProductCommand(
    ReceiptSign receipts, string product, string purchaseId, string currency, decimal amount, decimal amountInUsd) : Command
{
    [JsonProperty] public ReceiptSign Receipts { get; set; } = receipts;
    [JsonProperty] public string Product { get; set; } = product;
    [JsonProperty] public string PurchaseId { get; set; } = purchaseId;
    [JsonProperty] public string Currency { get; set; } = currency;
    [JsonProperty] public decimal Amount { get; set; } = amount;
    [JsonProperty] public decimal AmountInUsd { get; set; } = amountInUsd;

    protected override void Execute() => Log.Debug("PurchaseProductCommand.Execute");
}
