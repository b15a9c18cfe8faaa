namespace QVX.IAP;

/// <summary>For devices without a store, where nothing is sold for money.</summary>
public sealed class NoPurchases : IIapEntryPoint
{
    public bool IsReady => false;
    public Task<bool> Purchase(string name) => Task.FromResult(false);
    public InAppPurchaseItem? GetIapItem(string name) => null;
    public bool IapItemExist(string name) => false;
    public Task<bool> Restore() => Task.FromResult(false);
}
