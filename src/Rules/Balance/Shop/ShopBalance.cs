using QVX.Serialization;

namespace QVX.SerializationData.Balance.Impl;

[Record(RecordModule.Data)]
public enum IAPType
{
    Consumable = 0,
    NonConsumable = 1,
    Subscription = 2,
}

/// <summary>A product sold for real money.</summary>
public sealed class InAppPurchaseBalance : BaseBalance
{
    public IAPType ProductType { get; set; }
    [Column(null)] public decimal Price { get; set; }
    public string? GoogleProductId { get; set; }
    public string? AppleProductId { get; set; }

    /// <summary>The product's id in the store.</summary>
    public string? ProductId => GoogleProductId;

    protected override void Import()
    {
        base.Import();
        // Here, a comma separates thousands.
        Price = this.ImportDecimal(nameof(Price));
    }
}

/// <summary>The contents of a product.</summary>
public sealed class Offer : BaseBalance
{
    public InAppPurchaseBalance Iap { get; set; } = null!;
    public string BundleId { get; set; } = null!;
}

/// <summary>The settings for daily deals. They change after every interval, or earlier for a price that falls with the remaining time.</summary>
public sealed class DailyDealsBalance : BaseBalance
{
    public TimeSpan RefreshInterval { get; set; }
    public ItemAmount RefreshCostMin { get; set; } = ItemAmount.None;
    public ItemAmount RefreshCostMax { get; set; } = ItemAmount.None;
    public bool IsShowWipeMessage { get; set; }
}

/// <summary>What a new player starts with.</summary>
public sealed class PlayerInitialBalance : BaseBalance
{
    public ItemArray InitialItems { get; set; } = [];
}
