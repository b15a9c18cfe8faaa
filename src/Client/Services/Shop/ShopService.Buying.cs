using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Remote;
using QVX.Cloud.Shared.Utilities;
using QVX.UI;
using Server.Data.Orvane;

namespace QVX;

// The back end takes the price and grants the items. Errors before its answer cancel the purchase at no cost; errors after it must
// not make the purchase count as failed.
public sealed partial class ShopService
{
    /// <summary>Buys one of an offer at the displayed price. Returns null when the order was refused.</summary>
    public Task<IssuedInventory?> BuyForVirtualCurrency(string shopName, ShopItemModel itemModel) =>
        BuyForVirtualCurrency(shopName, itemModel.ShopId!, itemModel.ItemType, itemModel.Price.Amount);

    /// <param name="price">The price that the player was shown; null accepts any.</param>
    /// <returns>Null when the order was refused.</returns>
    public Task<IssuedInventory?> BuyForVirtualCurrency(string shopName, string itemShopId, ShopItemType itemType, decimal? price = null)
    {
        // Each purchase gets its own order, so that two at once do not mix their entries.
        var order = new OrvaneShopOrder { OrderId = RandomSource.NewId(), Price = price };
        switch (itemType)
        {
            case ShopItemType.Container: order.PlaceContainerOrder(itemShopId, 1); break;
            case ShopItemType.Bundle: order.PlaceBundleOrder(itemShopId, 1); break;
            default: order.PlaceItemOrder(itemShopId, 1); break;
        }
        return CreateShopOrder(order, Services.User.Game.OrvaneAccount.OrvaneId, shopName);
    }

    /// <summary>Sends an order. Returns null when it was refused.</summary>
    public async Task<IssuedInventory?> CreateShopOrder(OrvaneShopOrder order, string? orvaneId, string shopName)
    {
        (order.OrvaneId, order.ShopName) = (orvaneId, shopName);
        var answer = await Calls.CreateShopOrder(PlayerId, order);
        if (string.IsNullOrEmpty(answer.Error)) return answer.IssuedInventory ?? new();
        Log.Error($"Shop order error {answer.Error}");
        return null;
    }

    /// <summary>Buys a product in the platform's store. Returns null when the purchase failed.</summary>
    public async Task<IssuedInventory?> BuyInAppItem(string purchaseName)
    {
        var offers = Services.Balance.Offers;
        if (Array.Find(offers, offer => offer.Iap.Name == purchaseName) is not { } offer) return null;
        var bundle = await GetShopBundleByExternalId(offer.BundleId);
        return bundle.IsValid && await Services.Purchases.Purchase(purchaseName) ? IssuedInventory.FromBundle(bundle) : null;
    }

    /// <summary>Buys an offer and raises the events for its result.</summary>
    /// <param name="onError">Not called when the player cannot afford the offer.</param>
    /// <returns>What was granted, or null.</returns>
    public async Task<IssuedInventory?> TryBuyItem(ShopItemModel item, string currentShopName, Action<ShopItemModel>? onSuccess, Action? onError)
    {
        var isForMoney = !string.IsNullOrEmpty(item.InAppPurchaseName);
        if (!isForMoney && !CanBuy(item))
        {
            _purchaseCompleted.TryInvoke(false, null);
            InfoPopup.Open("lbl_notenoughcurrency");
            return null;
        }
        var purchase = await (isForMoney ? BuyInAppItem(item.InAppPurchaseName!) : BuyForVirtualCurrency(currentShopName, item)).TryExecute();
        if (purchase.Result is not { } granted)
        {
            if (purchase.Exception is not null) Log.Error(purchase.Exception);
            if (!purchase.Exception.IsReported()) InfoPopup.Open(isForMoney ? "lbl_store_purchase_error" : "lbl_purchase_error"); // the store may have taken the money
            onError?.Invoke();
            _purchaseCompleted.TryInvoke(false, null);
            return null;
        }
        await UpdatePlayer(item);
        if (item.ItemType is ShopItemType.Bundle or ShopItemType.Container) _lootBoxPurchased.TryInvoke(granted);
        _purchaseCompleted.TryInvoke(true, granted);
        onSuccess?.Invoke(item);
        return granted;
    }

    /// <summary>Updates the player after a purchase. The purchase is complete by then, so errors are only logged.</summary>
    private static async Task UpdatePlayer(ShopItemModel item)
    {
        if (item.CustomData?.LimitedPurchaseKey is { Length: > 0 } key)
        {
            var counted = await Services.User.Execute(new IncrementLimitedPurchaseCommand(key)).TryExecute();
            if (!counted.IsSuccess) Log.Error(counted.Exception!);
        }
        await Services.User.ReloadAfterPurchase();
    }
}
