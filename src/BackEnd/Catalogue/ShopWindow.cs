using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using QVX.Cloud.Shared.Orvane;

namespace QVX.BackEnd;

/// <summary>Converts offers to the marketplace's format.</summary>
internal static class ShopWindow
{
    public static OrvaneShopState Show(string? name, IEnumerable<OfferOnSale> offers) => new()
    {
        Id = name,
        Name = name,
        Tabs = [],
        CurrentTab = new OrvaneShopTab { Name = name, Items = [.. offers.Select(Show)], VirtualCurrencies = [] },
    };

    private static ShopItem Show(OfferOnSale offer) => new()
    {
        Id = offer.Offer?.Name ?? offer.EntityId,
        ShopEntityId = offer.EntityId,
        Type = offer.Type,
        Name = offer.Offer?.Name ?? offer.EntityId,
        DisplayName = offer.Offer?.TitleId ?? offer.Car?.Name,
        // Cards without a colour show it as their title; their real description is in the custom data.
        Description = (offer.Offer is { Color.Length: > 0 } ? offer.Offer.DescriptionId : offer.Offer?.TitleId) ?? "",
        ImageUrl = offer.Offer?.Picture ?? "",
        VirtualCurrencyCode = offer.Price.ItemName,
        VirtualCurrencyPrice = (int)offer.Price.Amount,
        CartLimit = Math.Min(offer.Left, Orders.MaxQuantity),
        EligibleQuantity = offer.Left,
        ActualEligibleQuantity = offer.Left,
        CustomData = offer.Offer is null ? [] : [new ItemCustomData { Id = offer.EntityId, DataKey = "game", DataField = Describe(offer, offer.Offer) }],
    };

    private static string Describe(OfferOnSale onSale, ShopOffer offer)
    {
        var data = new FeaturedShopItemCustomData
        {
            CurrencyCode = onSale.Gives.FirstOrDefault()?.Name,
            ItemCount = onSale.Gives.FirstOrDefault()?.Amount ?? 0,
            IsFeatured = offer.IsFeatured,
            OriginalPrice = onSale.OriginalPrice,
            SortingOrder = offer.SortingOrder,
            LimitedPurchaseKey = onSale.LimitKey ?? "",
            PurchaseLimitCount = onSale.LimitKey is null ? 0 : offer.Limit,
            ContentDescription = offer.DescriptionId,
            Color = offer.Color,
        };
        var document = JObject.FromObject(data);
        document.AddFirst(new JProperty("$type", nameof(FeaturedShopItemCustomData)));
        return document.ToString(Formatting.None);
    }
}
