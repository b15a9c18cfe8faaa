using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.IAP;

namespace QVX.IAP;

/// <summary>The store of the platform that the game runs on.</summary>
public interface IStore
{
    /// <summary>The listener is told how it went. Purchases that were never confirmed come again after it.</summary>
    void Initialize(IReadOnlyDictionary<string, IAPType> catalogue, IStoreListener listener);
}

public interface IStoreListener
{
    void OnInitialized(IStoreController controller);
    void OnInitializeFailed(string reason, string message);

    /// <summary>Paid, and pending until it is confirmed.</summary>
    void ProcessPurchase(StoreProduct product);
    void OnPurchaseFailed(StoreProduct product, string reason);
}

/// <summary>The store once it has answered.</summary>
public interface IStoreController
{
    IReadOnlyList<StoreProduct> Products { get; }
    void InitiatePurchase(StoreProduct product);

    /// <summary>The goods were given, or the back end has refused: the store is done with the purchase.</summary>
    void ConfirmPendingPurchase(StoreProduct product);

    /// <summary>False where a store has nothing to bring back.</summary>
    Task<bool> RestoreTransactions();
}

/// <param name="Id">The store's.</param>
/// <param name="Receipts">What proves the purchase; without any for one that was not bought.</param>
public sealed record StoreProduct(string Id, bool IsEnabled, bool IsAvailable, decimal LocalizedPrice, string IsoCurrencyCode, ReceiptSign Receipts);
