using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Items;
using QVX.Cloud.Shared.Orvane;
using QVX.SerializationData.Items;
using Server.Data.Orvane;

namespace QVX;

/// <summary>Sells the offers of the city's shops to the demo player.</summary>
internal sealed class DemoShop(DemoPlayer player, DemoCity city)
{
    public List<OrvaneItem> Tokens { get; } =
    [
        Token("demo-shed", "shed_1", "Workshop"), Token("demo-hall", "hall_1", "Workshop"),
        Token("demo-plug", "plug_common", "Spark Plug"), Token("demo-plug-2", "plug_epic", "Spark Plug"),
    ];

    public FinalizeOrderResult Order(OrvaneShopOrder order)
    {
        var (id, context) = (order.GetItemsShopIds().Single(), player.Game);
        var offer = city.Ask(new GetShopCall(order.ShopName)).Shop?.CurrentTab?.Items?.FirstOrDefault(offer => offer.ShopEntityId == id);
        if (offer is null) return new() { Error = "There is no such offer." };
        var price = new ItemAmount(context.GameBalance.GetItemByCode(offer.VirtualCurrencyCode!), offer.VirtualCurrencyPrice ?? 0);
        if (!context.Inventory.ContainsItemAmount(price)) return new() { Error = "The player cannot pay the price." };

        var bought = city.Ask(new CreateShopOrderCall(order));
        if (!string.IsNullOrEmpty(bought.Error)) return bought;
        context.Inventory.AddItem(price.Negate(), ItemSourceType.Shop, nameof(DemoShop));
        foreach (var currency in bought.IssuedInventory?.VirtualCurrencies ?? [])
            context.Inventory.AddItemWithOverflow(new(context.GameBalance.GetItemByCode(currency.CurrencyCode!), currency.Amount), ItemSourceType.Shop, nameof(DemoShop));
        foreach (var item in bought.IssuedInventory?.Items ?? [])
            if (context.GameBalance.Cars.FirstOrDefault(car => car.Id == item.ExternalId) is { } car)
                context.AddCar($"demo-{car.AssetName}", context.Cars.Count + 1, new CarState(car.Id, false, ""));
        return bought;
    }

    private static OrvaneItem Token(string id, string kind, string itemClass) =>
        new() { InventoryItemId = id, ItemId = kind, ExternalId = kind, ItemName = kind, DisplayName = "shop_token_" + kind, ItemClass = itemClass, CreatedAt = DemoPlayer.Begin };
}
