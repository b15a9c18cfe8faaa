using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Orvane;
using QVX.SerializationData.Items;

namespace QVX;

/// <summary>The cars that the player can buy, in the order of the dealer's shop. His first one is always the same.</summary>
public sealed partial class DealerData
{
    public const string ShopName = "Car Dealer";

    /// <summary>The record's id of the car that everybody begins with.</summary>
    public const string FirstCarId = "BrorirToris.D2.2012.Season0";

    private readonly PlayerLoad _load;
    private ShopItem[] _offers = [];
    private List<DealerCar> _shopCars = [];

    public DealerData()
    {
        _load = new(Read);
        Services.User.OnInitialized += () =>
        {
            // What he owns is left out when the list is read, so that the first one lasts.
            if (!_load.IsDone) _load.Request(Services.User.Game.PlayerId);
        };
    }

    /// <summary>Completes when the list is there; fails when that fails, and may be called again then.</summary>
    public Task AwaitInit() => _load.AwaitInit();

    /// <summary>Without those that he owns; for somebody without the first car it alone.</summary>
    public IEnumerable<DealerCar> GetAllCarsForSale(UserData user)
    {
        var owned = user.GameContext?.Cars.Select(car => car.State.ExternalId).ToHashSet() ?? [];
        return owned.Contains(FirstCarId)
            ? _shopCars.Where(offer => !offer.Car.Hide && !owned.Contains(offer.Car.Id))
            : _shopCars.Where(offer => offer.Car.Id == FirstCarId).Take(1);
    }

    public bool HasCarsForSale(UserData user) => GetAllCarsForSale(user).Any();

    /// <summary>Buys a car and puts the player into it. False when it was not sold.</summary>
    public Task<bool> PurchaseCar(DealerCar car) => Services.User.PurchaseCar(
        car.Car, async () => await Services.ShopService.BuyForVirtualCurrency(ShopName, car.ShopId, ShopItemType.Item, car.Cost.Amount) is not null);

    /// <summary>What an order names; null for an item that the dealer does not have.</summary>
    public string? GetShopId(string itemId) => FindOffer(itemId)?.ShopEntityId;

    /// <inheritdoc cref="GetShopId"/>
    public ItemAmount GetCarPrice(string itemId) => FindOffer(itemId) is { } offer
        ? new(NftInventoryData.GetPriceItem(offer.VirtualCurrencyCode), offer.VirtualCurrencyPrice ?? 0)
        : ItemAmount.None;

    private ShopItem? FindOffer(string itemId) => Array.Find(_offers, offer => offer.Id == itemId);

    private async Task<Action> Read(string playerId)
    {
        Log.Debug("Load car dealer nft items...");
        var shop = await Services.ShopService.GetRegularShop(ShopName);
        if (shop?.CurrentTab?.Items is not { } offers) throw new InvalidOperationException("The car dealer does not answer.");
        await Services.NftInventory.AwaitInit();
        return () =>
        {
            _offers = offers;
            var balance = Services.Balance;
            _shopCars =
            [
                .. from offer in offers
                   let entry = Services.NftInventory.GetMetaData(offer.Id)
                   where entry is not null && balance.ExistCar(entry.ExternalId)
                   select new DealerCar(entry.ExternalId!, offer.ShopEntityId!, GetCarPrice(offer.Id!)),
            ];
            Log.Debug($"Dealer cars: {string.Join(',', _shopCars)}");
        };
    }
}

public static partial class Services
{
    public static DealerData Dealer => GetOrTwin<DealerData, DealerData>();
}
