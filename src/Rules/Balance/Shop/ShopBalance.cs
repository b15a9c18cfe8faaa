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
    public decimal Price { get; set; }
    public string? GoogleProductId { get; set; }
    public string? AppleProductId { get; set; }

    /// <summary>The id that the store knows the product by.</summary>
    public string? ProductId => GoogleProductId;

    protected override void Import()
    {
        ProductType = this.ImportEnum<IAPType>(nameof(ProductType));
        Price = this.ImportDecimal(nameof(Price));
        GoogleProductId = this.ImportString(nameof(GoogleProductId));
        AppleProductId = this.ImportString(nameof(AppleProductId));
    }
}

/// <summary>What a product gives.</summary>
public sealed class Offer : BaseBalance
{
    public InAppPurchaseBalance Iap { get; set; } = null!;
    public string BundleId { get; set; } = null!;

    protected override void Import()
    {
        Iap = this.ImportBalance<InAppPurchaseBalance>(nameof(Iap));
        BundleId = this.ImportString(nameof(BundleId));
    }
}

/// <summary>Deals that change by themselves after every interval, or earlier for a price that falls with the time left.</summary>
public sealed class DailyDealsBalance : BaseBalance
{
    public TimeSpan RefreshInterval { get; set; }
    public ItemAmount RefreshCostMin { get; set; } = ItemAmount.None;
    public ItemAmount RefreshCostMax { get; set; } = ItemAmount.None;
    public bool IsShowWipeMessage { get; set; }

    protected override void Import()
    {
        RefreshInterval = this.ImportTimeSpan(nameof(RefreshInterval));
        RefreshCostMin = this.ImportItemAmount(nameof(RefreshCostMin));
        RefreshCostMax = this.ImportItemAmount(nameof(RefreshCostMax));
        IsShowWipeMessage = this.ImportBool(nameof(IsShowWipeMessage));
    }
}

/// <summary>What a new player starts with.</summary>
public sealed class PlayerInitialBalance : BaseBalance
{
    public ItemArray InitialItems { get; set; } = [];

    protected override void Import() => InitialItems = this.ImportItemArray(nameof(InitialItems));
}
