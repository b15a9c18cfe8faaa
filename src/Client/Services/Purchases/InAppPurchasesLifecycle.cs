using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.IAP;

/// <summary>Connects to the store, loads its products, and passes purchases to the <see cref="InAppPurchasesProcessor"/>.</summary>
public sealed class InAppPurchasesLifecycle : IIapEntryPoint, IStoreListener
{
    private readonly InAppPurchasesTransactionHolder _transactionHolder;
    private readonly Dictionary<string, InAppPurchaseItem> _iapItems = [];
    private readonly Dictionary<string, IAPType> _catalogue;
    private readonly IStore _store;
    private readonly GameBalance _balance;
    private readonly CommitPurchase _commit;
    private int _initAttempts;
    private InAppPurchasesProcessor? _processor;

    /// <param name="playerId">Becomes part of a preference's name, so it must not be the id used for signing in.</param>
    /// <param name="commit">Confirms a paid purchase at the back end; null for the default.</param>
    public InAppPurchasesLifecycle(string playerId, GameBalance balance, int initAttempts, IStore store, Preferences preferences, CommitPurchase? commit = null)
    {
        (_balance, _initAttempts, _store, _commit) = (balance, initAttempts, store, commit ?? InAppPurchasesProcessor.CommitTransaction);
        _transactionHolder = new(playerId, balance, preferences);
        _catalogue = balance.Purchases.Where(purchase => purchase.ProductId is not null).ToDictionary(purchase => purchase.ProductId!, purchase => purchase.ProductType);
        _store.Initialize(_catalogue, this);
    }

    public bool IsReady => _processor is not null;

    public Task<bool> Purchase(string name)
    {
        if (_processor is null) throw NotReady("initiate purchase");
        if (GetIapItem(name) is not { } item) return Task.FromResult(false);
        Log.Debug($"IAP: Purchase process init for {name}");
        return _processor.Purchase(item);
    }

    public InAppPurchaseItem? GetIapItem(string name)
    {
        if (_iapItems.TryGetValue(name, out var item)) return item;
        Log.Error($"Can't get iap item for '{name}'");
        return null;
    }

    public bool IapItemExist(string name) => _iapItems.ContainsKey(name);
    public Task<bool> Restore() => _processor?.Restore() ?? Task.FromResult(false);

    void IStoreListener.OnInitializeFailed(string reason, string message)
    {
        Log.Debug($"API: Lifecycle init fail: {reason}, {message}");
        if (--_initAttempts < 1) Log.Debug("API: Lifecycle init attempts limit reached");
        else _store.Initialize(_catalogue, this);
    }

    void IStoreListener.OnInitialized(IStoreController controller)
    {
        Log.Debug("IAP: Lifecycle initialization successful!");
        if (IsReady) throw new InvalidOperationException("Multiple IAP initialization!");
        foreach (var product in controller.Products)
            if (Array.Find(_balance.Purchases, purchase => purchase.ProductId == product.Id) is { } record)
                _iapItems[record.Name] = new(record, product.IsEnabled, product.IsoCurrencyCode, product.LocalizedPrice);
        Log.Debug($"Store products: {_iapItems.Count}\n{string.Join('\n', controller.Products.Select(product => $"id: {product.Id}, enabled: {product.IsEnabled}"))}");
        foreach (var record in _balance.Purchases)
            if (!_iapItems.ContainsKey(record.Name)) Log.Error($"Can't find product for model {record.Name}");
        _processor = new(_transactionHolder, controller, _balance, _commit);
    }

    void IStoreListener.ProcessPurchase(StoreProduct product)
    {
        Log.Debug("IAP: Purchase process ready for completion!");
        (_processor ?? throw NotReady("process purchase")).ProcessPurchase(product).Forget();
    }

    void IStoreListener.OnPurchaseFailed(StoreProduct product, string reason) =>
        (_processor ?? throw NotReady("process purchase failure")).HandlePurchaseFail(product, reason);

    private static InvalidOperationException NotReady(string task)
    {
        Log.Debug($"IAP: Unable to {task} before initialization complete!");
        return new($"Unable to {task} before initialization complete!");
    }
}
