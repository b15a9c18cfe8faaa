/*
 * Holds the made-up shop's data and carries out its orders. CarDealer is derived from the balance
 * and Offers is written by hand, both in the shape of a shop with a single tab. Order looks an id
 * up in both, takes the price from the player's inventory, and then adds either a car or a
 * currency amount. What an offer gives travels as JSON in its CustomData, written by Offer and
 * read back by Order. Lists are filled at construction, so the player's context and balance must
 * be there by then.
 */
using Newtonsoft.Json;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Items;
using QVX.Cloud.Shared.Orvane;
using QVX.SerializationData.Items;
using Server.Data.Orvane;

namespace QVX;

/// <summary>The dealer's cars at their true prices, a small shop, and a few tokens.</summary>
internal sealed class DemoShop(DemoPlayer player)
{
    public const string Dealer = "Car Dealer";

    /// <summary>
    /// The offer's name serves as ShopEntityId, by which Order later finds the car in the balance
    /// again. These items get no CustomData.
    /// </summary>
    public OrvaneShopState CarDealer { get; } = Shop(Dealer,
    [
        .. player.Context.GameBalance.CarDealerCars.Select(offer => new ShopItem
        {
            Id = offer.Name, ShopEntityId = offer.Name, Type = ShopItemType.Item, DisplayName = offer.Car.Name,
            VirtualCurrencyCode = offer.Cost.ItemName, VirtualCurrencyPrice = (int)offer.Cost.Amount, EligibleQuantity = 1, ActualEligibleQuantity = 1,
        }),
    ]);

    /// <summary>
    /// Prices and gifts are written as "amount item", and the item must be a code the balance
    /// knows, since Order looks both up there.
    /// </summary>
    public OrvaneShopState Offers { get; } = Shop("demo",
    [
        Offer("first_night", ShopItemType.Bundle, "300 soft", "3 hard", 500, isFeatured: true),
        Offer("gems_small", ShopItemType.Item, "300 soft", "3 hard", 450),
        Offer("gems_large", ShopItemType.Item, "900 soft", "12 hard", 1400, isFeatured: true),
        Offer("tickets_division", ShopItemType.Item, "1 hard", "3 ticket_division", 2),
        Offer("tickets_duel", ShopItemType.Item, "2 hard", "5 ticket_duel", 3),
        Offer("box_glove", ShopItemType.Container, "300 soft", "1 hard", 400),
        Offer("box_trunk", ShopItemType.Container, "30 hard", "1 hard", 40),
        Offer("sold_out", ShopItemType.Item, "1 hard", "2 ticket_duel", 2, left: 0),
    ]);

    /// <summary>
    /// Describes what the shop and the inventory refer to by id: cars under their dealer offer's
    /// name, workshops and the plug under the kinds that Tokens use.
    /// </summary>
    public List<OrvaneItemSearchResult> Catalogue { get; } =
    [
        .. player.Context.GameBalance.CarDealerCars.Select(offer => new OrvaneItemSearchResult { Id = offer.Name, ExternalId = offer.Car.Id, DisplayName = offer.Car.Name }),
        Workshop("shed_1", "Tin shed", "Common", "6", "4"),
        Workshop("bay_1", "Two-car bay", "Rare", "12", "8"),
        Workshop("hall_1", "Race hall", "Epic", "20", "12"),
        new() { Id = "plug_rare", DisplayName = "Spark plug", TokenMetadata = new() { ItemClass = "Spark Plug", Name = "Spark plug", Rarity = "Rare" } },
    ];

    /// <summary>
    /// The second argument must be an Id in Catalogue, where the token's rarity and bonuses stand.
    /// bay_1 is described there but not owned.
    /// </summary>
    public List<OrvaneItem> Tokens { get; } =
    [
        Token("demo-own-shed", "shed_1", "Workshop"),
        Token("demo-own-hall", "hall_1", "Workshop"),
        Token("demo-own-plug", "plug_rare", "Spark Plug"),
    ];

    /// <summary>
    /// Answers each bundle request, whatever its id. Its drop table's id is that of DropTable
    /// below.
    /// </summary>
    public GetShopBundleByIdResponse Bundle { get; } = new()
    {
        IsValid = true, Bundle = new() { Id = "first_night", DisplayName = "First night" }, Items = [], DropTables = [new() { Id = "box_glove" }],
        VirtualCurrencyItems = [new() { CurrencyCode = "hard", Amount = 3 }, new() { CurrencyCode = "ticket_division", Amount = 3 }],
    };

    /// <summary>
    /// The weights add up to 100, so 250 soft has 60 parts of it and 5 hard has 40.
    /// </summary>
    public GetShopDropTableByIdResponse DropTable { get; } = new()
    {
        IsValid = true, DropTable = new() { Id = "box_glove", DisplayName = "Glove box" }, Items = [],
        VirtualCurrencyItems = [new() { CurrencyCode = "soft", Amount = 250, Weight = 60 }, new() { CurrencyCode = "hard", Amount = 5, Weight = 40 }],
    };

    /// <summary>Takes the price and gives the car or the currency.</summary>
    public FinalizeOrderResult Order(OrvaneShopOrder order)
    {
        // An order must name exactly one item; Single throws for none or for several.
        var id = order.GetItemsShopIds().Single();
        // The dealer's cars are searched before the offers, and the id must be in one of the two
        // lists.
        var (context, offer) = (player.Context, Array.Find([.. CarDealer.CurrentTab!.Items!, .. Offers.CurrentTab!.Items!], offer => offer.ShopEntityId == id)!);
        var price = new ItemAmount(context.GameBalance.GetItemByCode(offer.VirtualCurrencyCode!), offer.VirtualCurrencyPrice!.Value);
        // Checked before anything changes, so a refused order leaves the inventory as it was.
        if (!context.Inventory.ContainsItemAmount(price)) return new() { Error = "The price is not there." };

        // A purchase is booked as adding a negative amount: "gems_small" first adds -300 soft here
        // and then 3 hard below.
        context.Inventory.AddItem(price.Negate(), ItemSourceType.Shop, nameof(DemoShop));
        // Cars have to be dealt with before CustomData is read, because dealer items carry none.
        if (Array.Find(context.GameBalance.CarDealerCars, car => car.Name == id) is { } sold)
        {
            // The number after the id is one more than the cars owned so far: with two cars, the
            // new one gets 3.
            context.AddCar($"demo-{sold.Car.AssetName}", context.Cars.Count + 1, new CarState(sold.Car.Id, false, ""));
            return new() { IssuedInventory = new() { Items = [new() { ItemName = sold.Car.Name, ItemClass = "Car", ExternalId = sold.Car.Id }] } };
        }
        // Reads back the JSON that Offer wrote, so both sides must use ShopItemCustomData.
        var gives = JsonConvert.DeserializeObject<ShopItemCustomData>(offer.CustomData![0].DataField!)!;
        context.Inventory.AddItem(new(context.GameBalance.GetItemByCode(gives.CurrencyCode!), gives.ItemCount), ItemSourceType.Shop, nameof(DemoShop));
        return new() { IssuedInventory = new() { VirtualCurrencies = [new() { CurrencyCode = gives.CurrencyCode, Amount = gives.ItemCount }] } };
    }

    private static OrvaneShopState Shop(string name, ShopItem[] offers) => new() { Id = name, Name = name, CurrentTab = new() { Name = name, Items = offers } };

    /// <param name="price">An amount and its item, as in the balance.</param>
    private static ShopItem Offer(string id, ShopItemType type, string price, string gives, float was, bool isFeatured = false, int left = 5)
    {
        // "300 soft" becomes "300" and "soft". The amount must come first, be a whole number and
        // be followed by one space, or the parsing below fails.
        var (cost, given) = (price.Split(' '), gives.Split(' '));
        var data = new ShopItemCustomData { CurrencyCode = given[1], ItemCount = int.Parse(given[0]), OriginalPrice = was, IsFeatured = isFeatured };
        return new()
        {
            Id = id, ShopEntityId = id, Type = type, DisplayName = id, Description = id, VirtualCurrencyCode = cost[1], VirtualCurrencyPrice = int.Parse(cost[0]),
            EligibleQuantity = left, ActualEligibleQuantity = left, CustomData = [new() { DataField = JsonConvert.SerializeObject(data) }],
        };
    }

    /// <summary>
    /// One speed and one cost figure each serve for both upgrades and servicing.
    /// </summary>
    private static OrvaneItemSearchResult Workshop(string id, string name, string rarity, string speed, string cost) => new()
    {
        Id = id, ExternalId = id, DisplayName = name,
        TokenMetadata = new()
        {
            ItemClass = "Workshop", Name = name, Rarity = rarity, CarUpgradeLimit = 8, UpgradeSlotsCount = 1, ServicingSlotsCount = 1,
            UpgradeSpeedBonus = speed, UpgradeCostEfficiency = cost, ServicingSpeedBonus = speed, ServicingCostEfficiency = cost,
        },
    };

    /// <summary>
    /// The kind fills both ids and both names, so a token can be matched with its Catalogue entry
    /// by ItemId.
    /// </summary>
    private static OrvaneItem Token(string id, string kind, string itemClass) =>
        new() { InventoryItemId = id, ItemId = kind, ExternalId = kind, ItemName = kind, DisplayName = kind, ItemClass = itemClass, CreatedAt = DemoPlayer.Begin };
}
