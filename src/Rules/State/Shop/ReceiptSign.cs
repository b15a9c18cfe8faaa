using QVX.Serialization;

namespace QVX.SerializationData.IAP;

/// <summary>The proof of a purchase, issued by a store.</summary>
[Record(RecordModule.Data)]
public sealed class ReceiptSign
{
    public List<AndroidReceipt> AndroidReceipts { get; set; } = [];

    /// <summary>Transaction ids; <see cref="IosReceipt"/> covers them all.</summary>
    public List<string> IosTransactions { get; set; } = [];

    public string? IosReceipt { get; set; }

    public void AddAndroidReceipt(string package, string product, string token, string transactionId) =>
        AndroidReceipts.Add(new AndroidReceipt(package, product, token, transactionId));

    public void AddIosTransaction(string transaction) => IosTransactions.Add(transaction);
    public void SetIosReceipt(string receiptData) => IosReceipt = receiptData;

    public bool IsValid() => AndroidReceipts.Count > 0 || (IosTransactions.Count > 0 && IosReceipt is not null);
}

[Record(RecordModule.Data)]
public sealed record AndroidReceipt(string? Package, string? Product, string? Token, string? TransactionId)
{
    public override string ToString() => $"AndroidReceipt({Package}, {Product}, {Token})";
}
