using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Utilities;
using QVX.UI;
using Server.Data.Orvane;

namespace QVX;

// The back end takes the price and gives the goods. Everything before its answer may fail, and costs nothing then; nothing after
// it may make a purchase of it that failed.
public sealed partial class ShopService
{
    /// <summary>Orders one for the price that stands on it. Null when the order was refused.</summary>
    public Task<IssuedInventory?> BuyForVirtualCurrency(string shopName, ShopItemModel itemModel) =>
        BuyForVirtualCurrency(shopName, itemModel.ShopId!, itemModel.ItemType, itemModel.Price.Amount);

    /// <param name="price">That the player was shown; null for any.</param>
    /// <returns>Null when the order was refused.</returns>
    public Task<IssuedInventory?> BuyForVirtualCurrency(string shopName, string itemShopId, ShopItemType itemType, decimal? price = null)
    {
        // Each purchase has an order of its own: two at once must not find each other's entries.
        var order = new OrvaneShopOrder { OrderId = Dice.NewId(), Price = price };
        switch (itemType)
        {
            case ShopItemType.Container: order.PlaceContainerOrder(itemShopId, 1); break;
            case ShopItemType.Bundle: order.PlaceBundleOrder(itemShopId, 1); break;
            default: order.PlaceItemOrder(itemShopId, 1); break;
        }
        return CreateShopOrder(order, Services.User.Game.OrvaneAccount.OrvaneId, shopName);
    }

    /// <summary>Sends an order. Null when it was refused.</summary>
    public async Task<IssuedInventory?> CreateShopOrder(OrvaneShopOrder order, string? orvaneId, string shopName)
    {
        (order.OrvaneId, order.ShopName) = (orvaneId, shopName);
        var answer = await Calls.CreateShopOrder(PlayerId, order);
        if (string.IsNullOrEmpty(answer.Error)) return answer.IssuedInventory ?? new();
        Log.Error($"Shop order error {answer.Error}");
        return null;
    }

    /// <summary>Buys a product of the platform's store. Null when it was not bought.</summary>
    public async Task<IssuedInventory?> BuyInAppItem(string purchaseName)
    {
        var offers = Services.Balance.Offers;
        if (Array.Find(offers, offer => offer.Iap.Name == purchaseName) is not { } offer) return null;
        var bundle = await GetShopBundleByExternalId(offer.BundleId);
        return bundle.IsValid && await Services.Purchases.Purchase(purchaseName) ? IssuedInventory.FromBundle(bundle) : null;
    }

    /// <summary>Buys an offer and tells everybody how it went.</summary>
    /// <param name="onError">Not called for a player who cannot pay.</param>
    public async Task TryBuyItem(ShopItemModel item, string currentShopName, Action<ShopItemModel>? onSuccess, Action? onError)
    {
        var isForMoney = !string.IsNullOrEmpty(item.InAppPurchaseName);
        if (!isForMoney && !CanBuy(item))
        {
            _purchaseCompleted.TryInvoke(false, null);
            InfoPopup.Open("lbl_notenoughcurrency");
            return;
        }
        var purchase = await (isForMoney ? BuyInAppItem(item.InAppPurchaseName!) : BuyForVirtualCurrency(currentShopName, item)).TryExecute();
        if (purchase.Result is not { } granted)
        {
            if (purchase.Exception is not null) Log.Error(purchase.Exception);
            InfoPopup.Open("lbl_purchase_error");
            onError?.Invoke();
            _purchaseCompleted.TryInvoke(false, null);
            return;
        }
        await TakeOver(item);
        if (item.ItemType is ShopItemType.Bundle or ShopItemType.Container) _lootBoxPurchased.TryInvoke(granted);
        _purchaseCompleted.TryInvoke(true, granted);
        onSuccess?.Invoke(item);
    }

    /// <summary>It is bought already: what goes wrong here is for the log.</summary>
    private static async Task TakeOver(ShopItemModel item)
    {
        if (item.CustomData?.LimitedPurchaseKey is { Length: > 0 } key)
        {
            var counted = await Services.User.Execute(new IncrementLimitedPurchaseCommand(key)).TryExecute();
            if (!counted.IsSuccess) Log.Error(counted.Exception!);
        }
        await Services.User.ReloadAfterPurchase();
    }
}
