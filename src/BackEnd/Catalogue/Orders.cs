using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Items;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Utilities;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using Server.Data.Orvane;

namespace QVX.BackEnd;

/// <summary>Fills shop orders. No command exists for this, so the state is changed directly; the client reloads it after an order.</summary>
internal sealed class Orders(PlayerRequest request)
{
    public const int MaxQuantity = 99;

    private const int KeptIds = 64;

    private readonly IssuedInventory _issued = new() { Items = [], Containers = [], VirtualCurrencies = [] };

    private PlayerRecord Record => request.Record;
    private CityContent City => request.Core.Setup.City;

    public FinalizeOrderResult Fill(OrvaneShopOrder? order)
    {
        if (order is null) return Refuse("The order is empty.");
        if (order.OrderId is { Length: 0 or > ClientCommandExecutor.MaxIdLength }) throw new RefusedException($"An order id must have 1 to {ClientCommandExecutor.MaxIdLength} characters.");
        if (order.OrderId is { } seen && Record.OrderIds.Contains(seen))
            return Record.LastOrder?.ID == seen ? Record.LastOrder : Refuse("The order has already been filled.");

        var entries = GetEntries(order).ToArray();
        if (entries is not [var (entityId, type, quantity)]) return Refuse("An order must contain exactly one offer.");
        if (entityId is null || quantity is < 1 or > MaxQuantity) return Refuse($"An order needs an offer id and a quantity from 1 to {MaxQuantity}, not {quantity}.");
        if (new Shops(request).Find(order.ShopName)?.FirstOrDefault(offer => offer.EntityId == entityId && offer.Type == type) is not { } offer)
            return Refuse($"{order.ShopName} does not sell {entityId} now.");
        if (request.Game.Cars is [] && offer.Car is null) return Refuse("Buy a car first: a player who spends its price on something else could never race.");
        if (quantity > offer.Left) return Refuse($"Only {offer.Left} of {entityId} are left.");

        var price = new ItemAmount(offer.Price.Item, offer.Price.Amount * quantity);
        if (order.Price is { } shown && shown != price.Amount) return Refuse($"{entityId} costs {price} now.");
        if (!request.Game.Inventory.ContainsItemAmount(price)) return Refuse($"The player cannot pay {price}.");

        request.Game.Inventory.AddItem(price.Negate(), ItemSourceType.Shop, entityId);
        for (var i = 0; i < quantity; i++) Give(offer);
        CountPurchase(offer, entityId, quantity);

        var result = new FinalizeOrderResult
        {
            ID = order.OrderId ?? RandomSource.NewId(),
            Total = (int)price.Amount,
            SubTotal = (int)price.Amount,
            OrderState = "Completed",
            IssuedInventory = _issued,
            Error = "",
        };
        if (order.OrderId is { } id)
        {
            Record.OrderIds.Add(id);
            if (Record.OrderIds.Count > KeptIds) Record.OrderIds.RemoveAt(0);
            Record.LastOrder = result;
        }
        request.Save();
        return result;
    }

    private static FinalizeOrderResult Refuse(string reason) => new() { Error = reason };

    private static IEnumerable<(string? Id, ShopItemType Type, int Quantity)> GetEntries(OrvaneShopOrder order) =>
    [
        .. order.Items.Select(entry => (entry?.ShopItemId, ShopItemType.Item, entry?.Quantity ?? 0)),
        .. order.Bundles.Select(entry => (entry?.ShopBundleId, ShopItemType.Bundle, entry?.Quantity ?? 0)),
        .. order.Containers.Select(entry => (entry?.ShopContainerId, ShopItemType.Container, entry?.Quantity ?? 0)),
        // No offer is of this kind, but such an entry counts towards the limit of one offer per order.
        .. order.VirtualCurrencies.Select(entry => ((string?)null, ShopItemType.Item, entry?.Quantity ?? 0)),
    ];

    private void Give(OfferOnSale offer)
    {
        if (offer.Car is { } car) Give(car, offer.EntityId);
        foreach (var gift in offer.Gives)
        {
            if (City.ShopBoxes.FirstOrDefault(box => box.Name == gift.Name) is not { } box) Give(gift);
            else for (var i = 0; i < gift.Amount; i++) Open(box);
        }
    }

    private void Open(ShopBox box)
    {
        var prices = new Prices(request.Game, City);
        foreach (var entry in Boxes.Draw(box, City.ShopBoxEntries, request.Core.Setup.Random))
            foreach (var gift in prices.Scale(entry.Gives)) Give(gift);
    }

    private void Give(Gift gift)
    {
        if (City.FindToken(gift.Name) is { } token)
        {
            for (var i = 0; i < gift.Amount; i++) Give(token);
            return;
        }
        // May exceed the storage limit: paid items are never cut off.
        request.Game.Inventory.AddItemWithOverflow(new ItemAmount(request.Balance.GetItem(gift.Name), gift.Amount), ItemSourceType.Shop, "shop");
        _issued.VirtualCurrencies!.Add(new VirtualCurrency { CurrencyCode = gift.Name, Amount = gift.Amount });
    }

    private void Give(Token token)
    {
        var owned = new OwnedToken(RandomSource.NewId(), token.Name, Issue(token.Name) ?? Record.Tokens.Count + 1, request.Now);
        Record.Tokens.Add(owned);
        _issued.Items!.Add(new Item
        {
            ID = owned.Id, InstanceId = owned.Id,
            ItemId = token.Name, ExternalId = token.Name, ItemName = token.Name,
            DisplayName = token.TitleId, ItemClass = token.ItemClass,
        });
    }

    private void Give(CarBalance car, string offerId)
    {
        var number = Issue(car.Id);
        var owned = request.Game.AddCar(RandomSource.NewId(), number ?? 0, new CarState(car.Id, number is not null, ""));
        _issued.Items!.Add(new Item { ID = owned.Id, InstanceId = owned.Id, ItemId = offerId, ExternalId = car.Id, ItemName = car.Name, DisplayName = car.Name, ItemClass = "Car" });
    }

    /// <returns>The serial number from the publisher; null for a player without an account.</returns>
    private int? Issue(string externalId) =>
        request.Game.OrvaneAccount is { IsVerified: true } account ? request.Core.Setup.Publisher?.Issue(account, externalId) : null;

    private void CountPurchase(OfferOnSale offer, string entityId, int quantity)
    {
        if (offer.Car is null) new Missions(request).Count(MissionTriggerType.BuyAnyItem); // missions ask for purchases in the shop, not at the dealer's
        // Purchases of other days' deals are no longer needed.
        if (offer.IsDaily) request.Game.PlayerState.ShopState.PurchasedItems.RemoveAll(old => old.Split('@')[^1] != entityId.Split('@')[^1]);
        for (var i = 0; i < quantity; i++)
        {
            if (offer.LimitKey is { } key) new LimitedPurchases(request).Add(key);
            if (offer.IsDaily) request.Game.PlayerState.ShopState.PurchasedItems.Add(entityId);
        }
    }
}
