using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Orvane;
using QVX.SerializationData.Items;

namespace QVX;

/// <summary>The cars for sale, in the order of the dealer's shop. A player's first car is always the same.</summary>
public sealed partial class DealerData
{
    public const string ShopName = "Car Dealer";

    /// <summary>Record id of every player's first car.</summary>
    public const string FirstCarId = "BrorirToris.D2.2012.Season0";

    private readonly PlayerDataLoader _load;
    private ShopItem[] _offers = [];
    private List<DealerCar> _shopCars = [];

    public DealerData()
    {
        _load = new(Read);
        Services.User.OnInitialized += () =>
        {
            // One load is enough: owned cars are filtered out whenever the list is read.
            if (!_load.IsDone) _load.Request(Services.User.Game.PlayerId);
        };
    }

    /// <summary>Completes when the list is loaded, and fails if that fails; call it again to wait for the next attempt.</summary>
    public Task AwaitInit() => _load.AwaitInit();

    /// <summary>Returns the cars that the player does not own, or only the first car if they do not have it yet.</summary>
    public IEnumerable<DealerCar> GetAllCarsForSale(UserData user)
    {
        var owned = user.GameContext?.Cars.Select(car => car.State.ExternalId).ToHashSet() ?? [];
        return owned.Contains(FirstCarId)
            ? _shopCars.Where(offer => !offer.Car.Hide && !owned.Contains(offer.Car.Id))
            : _shopCars.Where(offer => offer.Car.Id == FirstCarId).Take(1);
    }

    public bool HasCarsForSale(UserData user) => GetAllCarsForSale(user).Any();

    /// <summary>Buys a car and makes it the player's current one. Returns false when the purchase failed.</summary>
    public Task<bool> PurchaseCar(DealerCar car) => Services.User.PurchaseCar(
        car.Car, async () => await Services.ShopService.BuyForVirtualCurrency(ShopName, car.ShopId, ShopItemType.Item, car.Cost.Amount) is not null);

    /// <summary>Returns the id to use in an order, or null for an item that the dealer does not sell.</summary>
    public string? GetShopId(string itemId) => FindOffer(itemId)?.ShopEntityId;

    /// <summary>Returns the price, or none for an item that the dealer does not sell.</summary>
    public ItemAmount GetCarPrice(string itemId) => FindOffer(itemId) is { } offer
        ? new(NftInventoryData.GetPriceItem(offer.VirtualCurrencyCode), offer.VirtualCurrencyPrice ?? 0)
        : ItemAmount.None;

    private ShopItem? FindOffer(string itemId) => Array.Find(_offers, offer => offer.Id == itemId);

    private async Task<Action> Read(string playerId)
    {
        Log.Debug("Load car dealer nft items...");
        var shop = await Services.ShopService.GetRegularShop(ShopName);
        if (shop?.CurrentTab?.Items is not { } offers) throw new InvalidOperationException("The offers of the car dealer could not be loaded.");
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
    public static DealerData Dealer => GetOrCreate<DealerData, DealerData>();
}
