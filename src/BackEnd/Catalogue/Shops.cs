using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.Cloud.Shared.Orvane;
using QVX.SerializationData.Items;

namespace QVX.BackEnd;

/// <summary>Finds what is on sale for a player. A shop is found by its own name or by that of the tab that shows it.</summary>
internal sealed class Shops(PlayerRequest request)
{
    public const string CarDealer = "Car Dealer";

    /// <summary>High enough for the longest evening: the client counts down from it until it loads the shop again.</summary>
    private const int NoLimit = 1_000_000;

    private readonly Prices _prices = new(request.Game, request.Core.Setup.City);

    private CityContent City => request.Core.Setup.City;
    private ShopTab? DailyTab => City.ShopTabs.FirstOrDefault(tab => tab.Kind == ShopTabKind.DailyDeals);

    /// <summary>Returns a shop's offers; null if there is no such shop.</summary>
    public IReadOnlyList<OfferOnSale>? Find(string? shopName)
    {
        if (shopName == CarDealer) return [.. request.Balance.CarDealerCars.Select(Sell)];
        if (IsDaily(shopName)) return FindDailyDeals();

        var shops = City.ShopTabs.FirstOrDefault(tab => tab.Name == shopName)?.Shops ?? [shopName!];
        var offers = City.ShopOffers.Where(offer => shops.Contains(offer.Shop)).ToArray();
        return offers is [] ? null
            : [.. offers.Where(IsOpen).OrderBy(offer => offer.SortingOrder).Select(offer => Sell(offer))];
    }

    public bool IsDaily(string? shopName) => shopName is not null
        && (shopName == request.Balance.DailyDeals?.Name || DailyTab is { } tab && (tab.Name == shopName || tab.Shops.Contains(shopName)));

    /// <summary>Returns the offers of the list whose turn it is. Their ids include the day, so that they can be bought again on other days.</summary>
    private IReadOnlyList<OfferOnSale>? FindDailyDeals()
    {
        if (DailyTab is not { Shops.Length: > 0 } tab || request.Balance.DailyDeals is not { } deals) return null;

        var offset = request.Game.PlayerState.ShopState.DailyDealsShopOffset;
        var list = tab.Shops[ShopsHelper.GetCurrentDailyShopIndex(deals, tab.Shops.Length, offset, request.Now)];
        var day = ShopsHelper.GetCurrentDailyShopIndex(deals, int.MaxValue, offset, request.Now);
        return [.. City.ShopOffers.Where(offer => offer.Shop == list && IsOpen(offer)).OrderBy(offer => offer.SortingOrder).Select(offer => Sell(offer, day))];
    }

    private bool IsOpen(ShopOffer offer) => Unlocks.IsWon(request.Game, offer.After);

    private OfferOnSale Sell(SerializationData.Balance.Impl.CarDealerCarBalance offer) => new(offer.Name, ShopItemType.Item, offer.Cost, [])
    {
        Car = offer.Car,
        Left = request.Game.Cars.Exists(car => car.State.Balance == offer.Car)
            || request.Balance.GetRequiredRaceForSale(offer.Car.CarClass, request.Game.PlayerState.CampaignProgress) is not null ? 0 : 1,
    };

    private OfferOnSale Sell(ShopOffer offer, int? day = null)
    {
        var entityId = day is null ? offer.Name : $"{offer.Name}@{day}";
        var bought = day is null ? new LimitedPurchases(request).GetCount(offer.Name)
            : request.Game.PlayerState.ShopState.PurchasedItems.Count(purchased => purchased == entityId);
        return new(entityId, offer.Type, new ItemAmount(request.Balance.GetItem(offer.Currency), _prices.ScalePrice(offer, offer.Price)), _prices.Scale(offer.Gives))
        {
            Offer = offer,
            IsDaily = day is not null,
            OriginalPrice = _prices.ScalePrice(offer, offer.Was),
            Left = offer.Limit > 0 ? Math.Max(0, offer.Limit - bought) : NoLimit,
        };
    }
}
