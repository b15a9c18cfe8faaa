using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.IAP;

namespace QVX.IAP;

/// <summary>The store of the platform that the game runs on.</summary>
public interface IStore
{
    /// <summary>Connects to the store and reports the result to the listener. Unconfirmed purchases are delivered again afterwards.</summary>
    void Initialize(IReadOnlyDictionary<string, IAPType> catalogue, IStoreListener listener);
}

public interface IStoreListener
{
    void OnInitialized(IStoreController controller);
    void OnInitializeFailed(string reason, string message);

    /// <summary>Called for a paid purchase, which stays pending until it is confirmed.</summary>
    void ProcessPurchase(StoreProduct product);
    void OnPurchaseFailed(StoreProduct product, string reason);
}

/// <summary>The store after it was initialized.</summary>
public interface IStoreController
{
    IReadOnlyList<StoreProduct> Products { get; }
    void InitiatePurchase(StoreProduct product);

    /// <summary>Closes a purchase, after the items were granted or the back end has refused them.</summary>
    void ConfirmPendingPurchase(StoreProduct product);

    /// <summary>Returns false when the store has nothing to restore.</summary>
    Task<bool> RestoreTransactions();
}

/// <param name="Id">The store's product id.</param>
/// <param name="Receipts">Proof of purchase; empty for a product that was not bought.</param>
public sealed record StoreProduct(string Id, bool IsEnabled, bool IsAvailable, decimal LocalizedPrice, string IsoCurrencyCode, ReceiptSign Receipts);
