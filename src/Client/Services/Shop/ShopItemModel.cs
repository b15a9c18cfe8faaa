using Newtonsoft.Json;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Orvane;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Items;

namespace QVX.UI;

/// <summary>An offer of a shop, for display and purchase.</summary>
public sealed class ShopItemModel
{
    public string? Title { get; set; }
    public string? Description { get; set; }

    /// <summary>Id of the offer; orders use <see cref="ShopId"/>.</summary>
    public string? Id { get; set; }
    public string? ImageUrl { get; set; }

    /// <summary>Price in real money according to the store; 0 for an offer that is not sold for money.</summary>
    public decimal FiatLocalizedPrice { get; set; }
    public string? IsoCurrencyCode { get; set; }
    public ItemAmount Price { get; set; } = ItemAmount.None;

    /// <summary>Whether it is so expensive that its dialog preselects the close button, so that a quick press buys nothing.</summary>
    public bool IsCostly { get; set; }

    /// <summary>Only set when the store knows the product.</summary>
    public string? InAppPurchaseName { get; set; }
    public string? ShopId { get; set; }

    /// <summary>Amount of <see cref="CountItem"/> in the offer.</summary>
    public int Count { get; set; } = 1;
    public int ActualEligibleQuantity { get; set; }
    public Item? CountItem { get; set; }
    public bool IsPurchased { get; set; }
    public bool IsPurchaseLimitReached { get; set; }
    public bool IsSoldOut { get; set; }
    public ShopItemType ItemType { get; set; }
    public ShopItemCustomData? CustomData { get; set; }

    /// <summary>Localization key of a text about the contents; null or empty when none is needed.</summary>
    public string? ContentDescription => (CustomData as FeaturedShopItemCustomData)?.ContentDescription;

    private static PlayerShopState? ShopState => Services.User.GameContext?.PlayerState.ShopState;

    public static ShopItemModel FromItem(ShopItem shopItem)
    {
        var model = new ShopItemModel
        {
            Id = shopItem.Id,
            Title = shopItem.DisplayName,
            Description = shopItem.Description,
            ImageUrl = shopItem.ImageUrl,
            ShopId = shopItem.ShopEntityId,
            ItemType = shopItem.Type,
            IsPurchased = IsItemPurchased(shopItem.ShopEntityId),
            IsSoldOut = shopItem.ActualEligibleQuantity < 1,
            ActualEligibleQuantity = shopItem.ActualEligibleQuantity,
            Price = new(NftInventoryData.GetPriceItem(shopItem.VirtualCurrencyCode), shopItem.VirtualCurrencyPrice ?? 0),
        };
        SetupCustomData(model, shopItem.CustomData);
        return model;
    }

    public void CopyFrom(ShopItemModel other)
    {
        Title = other.Title;
        Description = other.Description;
        Id = other.Id;
        ImageUrl = other.ImageUrl;
        FiatLocalizedPrice = other.FiatLocalizedPrice;
        IsoCurrencyCode = other.IsoCurrencyCode;
        Price = other.Price;
        IsCostly = other.IsCostly;
        InAppPurchaseName = other.InAppPurchaseName;
        ShopId = other.ShopId;
        ItemType = other.ItemType;
        CustomData = other.CustomData;
        Count = other.Count;
        CountItem = other.CountItem;
        ActualEligibleQuantity = other.ActualEligibleQuantity;
        IsPurchased = other.IsPurchased;
        IsPurchaseLimitReached = other.IsPurchaseLimitReached;
        IsSoldOut = other.IsSoldOut;
    }

    /// <summary>Whether the offer was bought since the daily deals last changed.</summary>
    public static bool IsItemPurchased(string? shopEntityId) => shopEntityId is not null && ShopState?.PurchasedItems.Contains(shopEntityId) == true;

    /// <summary>Returns null for an offer without valid custom data.</summary>
    public static ShopItemCustomData? GetCustomData(ItemCustomData[]? data)
    {
        if (data is not [{ DataField: { Length: > 0 } text }, ..]) return null;
        try
        {
            return ItemCustomDataModel.Create(text).CustomData;
        }
        catch (JsonException e)
        {
            Log.Error(e); // one invalid offer must not break the shop
            return null;
        }
    }

    public static void SetupCustomData(ShopItemModel model, ItemCustomData[]? data)
    {
        if (GetCustomData(data) is not { } customData) return;
        model.CustomData = customData;
        model.CountItem = NftInventoryData.GetPriceItem(customData.CurrencyCode);
        model.Count = customData.ItemCount;
        model.IsPurchaseLimitReached = GetPurchaseLimitReached(customData);
        SetupInAppData(model, customData);
    }

    public static bool GetPurchaseLimitReached(ShopItemCustomData data) => data.PurchaseLimitCount >= 1
        && ShopState?.LimitedPurchases.Count(key => key == data.LimitedPurchaseKey) >= data.PurchaseLimitCount;

    public static void SetupInAppData(ShopItemModel model, ShopItemCustomData data)
    {
        if (data.InAppPurchaseName is not { Length: > 0 } name || !Services.Purchases.IapItemExist(name)) return;
        var product = Services.Purchases.GetIapItem(name)!;
        (model.InAppPurchaseName, model.FiatLocalizedPrice, model.IsoCurrencyCode) = (name, product.LocalizedPrice, product.IsoCurrencyCode);
    }

    public override string ToString() => $"ShopItemModel '{Title} {Id}': [ShopId: {ShopId}, ItemType: {ItemType}]";
}
