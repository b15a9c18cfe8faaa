/*
 * Buys shop offers and cars and refreshes the daily deals, and notes beforehand what each purchase
 * should cost and bring. Buy opens a tab, picks an offer and has ReadOffer turn it into a
 * transaction; RefreshDeals shares the same cached tabs. Contents that depend on chance become a
 * list of alternative outcomes, built box by box by Open and GetCombinations. Describe builds the
 * same kind of transaction from the game's content instead of from the shop's answers.
 */
using QVX.SerializationData.Balance.Impl;
using QVX.BackEnd;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.Cloud.Shared.Orvane;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Items;
using QVX.Tests.Session;
using QVX.UI;
using Vantra;

namespace QVX.Simulation;

internal static class Shop
{
    public static readonly ActionType[] Actions = [new("buys in the shop", 5, Buy), new("refreshes the daily deals", 1, RefreshDeals), new("buys a car", 1, BuyCar)];

    /// <summary>Shop tabs as the player has seen them. Their pages do not update until they are opened again.</summary>
    private sealed class SeenTabs : Dictionary<string, (OrvaneShopState Shop, DateTime Until, (int, CampaignRace) Standing)>;

    private static DailyDealsBalance Deals => Services.Balance.DailyDeals!;

    /// <summary>
    /// The dealer has to be initialised before its cars are listed. Beside the price, the car
    /// itself is expected exactly once, under its id.
    /// </summary>
    public static async Task<bool?> BuyCar(PlayerAction action)
    {
        await Services.Dealer.AwaitInit();
        var cars = Services.Dealer.GetAllCarsForSale(Services.User).Where(static car => car.CanBuyCar(Services.User.Game)).ToArray();
        if (cars is []) return false;
        var car = action.Pick(cars);
        var price = Transaction.Price("a car", [car.Cost]);
        action.Transactions.Add(price with { Entries = [.. price.Entries, new(car.Car.Id, 1, 1)] });
        return await Services.Dealer.PurchaseCar(car);
    }

    private static async Task<bool?> Buy(PlayerAction action)
    {
        var tab = action.Pick(TestContent.City.ShopTabs);
        if (await Open(action.Player, tab) is not { CurrentTab.Items: { Length: > 0 } items } shop) return false;
        var offer = ShopItemModel.FromItem(action.Pick(items));
        // An offer that was bought before is refused only among the daily deals; on other tabs it
        // can be bought again until it is sold out or its limit is reached.
        if (offer.IsSoldOut || offer.IsPurchaseLimitReached || offer.IsPurchased && tab.Kind == ShopTabKind.DailyDeals) return false;
        action.Transactions.Add(await ReadOffer(offer));
        // Only the success callback sets this; the awaited call ending does not mean that the
        // purchase went through.
        var isBought = false;
        await Services.ShopService.TryBuyItem(offer, tab.Name, _ => isBought = true, null);
        // After a failure the seen page may be out of date, so it is forgotten and fetched anew
        // next time. After a success the page is kept, and its remaining quantity is lowered by
        // hand.
        if (!isBought) action.Player.GetSessionState<SeenTabs>().Remove(tab.Name);
        else items.First(item => item.Id == offer.Id).ActualEligibleQuantity--;
        return isBought;
    }

    private static async Task<OrvaneShopState?> Open(Player player, ShopTab tab)
    {
        var pages = player.GetSessionState<SeenTabs>();
        // A seen page serves until its time is up or the player's progress differs from when it
        // was fetched.
        if (pages.TryGetValue(tab.Name, out var seen) && Services.GetTime() < seen.Until && seen.Standing == ShopService.PlayerProgress) return seen.Shop;
        var isDaily = tab.Kind == ShopTabKind.DailyDeals;
        var shop = await (isDaily ? Services.ShopService.GetDailyDealsShop(tab.Name) : Services.ShopService.GetRegularShop(tab.Name));
        // Daily deals expire when the next shop begins. Regular tabs have no end in time, so only
        // changed progress or a removal makes them load again. A failed load is not kept.
        if (shop is not null) pages[tab.Name] = (shop, isDaily ? Services.GetTime() + ShopsHelper.GetTimeToNextShop(Deals, Services.GetTime()) : DateTime.MaxValue, ShopService.PlayerProgress);
        return shop;
    }

    /// <summary>Reads an offer's price and contents, as its page shows them.</summary>
    private static async Task<Transaction> ReadOffer(ShopItemModel offer)
    {
        var price = Transaction.Price(offer.Id!, [offer.Price]);
        var contents = await Services.ShopService.GetShopBundleById(offer.Id!);
        // Without the contents no expected transaction can be built, so this stops the action
        // before anything is bought.
        if (!contents.IsValid) throw new InvalidOperationException($"The contents of {offer.Id} are unknown.");
        var certain = (contents.VirtualCurrencyItems ?? []).Select(static item => Some(item.CurrencyCode!, item.Amount)).Concat((contents.Items ?? []).Select(static item => Some(item.ExternalId!, item.Count)));
        // Starts with one empty outcome, not with none: Open extends the outcomes it is given, and
        // from an empty list it could make nothing.
        var outcomes = new List<Entry[]> { Array.Empty<Entry>() };
        foreach (var box in await Services.ShopService.GetShopDropTables(contents.DropTables ?? []))
        {
            Entry[] boxItems = [.. (box.VirtualCurrencyItems ?? []).Select(static item => Some(item.CurrencyCode!, item.Amount)), .. (box.Items ?? []).Select(static item => Some(item.ExternalId!, item.Count))];
            outcomes = Open(outcomes, boxItems, box.DropTable!.Count);
        }
        return price with { Entries = [.. price.Entries, .. certain, .. Transaction.Count(MissionTriggerType.BuyAnyItem).Entries], Alternatives = outcomes };
    }

    /// <summary>Returns what gifts bring by the game's content, whether they were shown or not.</summary>
    public static Transaction Describe(string reason, Gift[] gifts, Prices prices)
    {
        // A gift of three equal boxes is opened three times. Gifts that are no boxes give null,
        // which OfType drops, and are added below as certain entries.
        var outcomes = new List<Entry[]> { Array.Empty<Entry>() };
        foreach (var box in gifts.SelectMany(static gift => Enumerable.Repeat(FindBox(gift), gift.Amount)).OfType<ShopBox>())
            outcomes = Open(outcomes, [.. TestContent.City.ShopBoxEntries.Where(entry => entry.Box == box.Name).Select(entry => prices.Scale(entry.Gives)[0]).Select(static gift => Some(gift.Name, gift.Amount))], box.Count);
        return new(reason, [.. gifts.Where(static gift => FindBox(gift) is null).Select(static gift => Some(gift.Name, gift.Amount))]) { Alternatives = outcomes };

        static ShopBox? FindBox(Gift gift) => TestContent.City.ShopBoxes.FirstOrDefault(box => box.Name == gift.Name);
    }

    /// <summary>
    /// Joins each outcome so far with each possible draw. A box with A, B and C that gives two has
    /// the draws AB, AC and BC; a second such box makes 3 x 3 = 9 outcomes. A count above the
    /// number of entries has no draws and leaves no outcomes.
    /// </summary>
    private static List<Entry[]> Open(List<Entry[]> outcomes, Entry[] boxItems, int count) => [.. outcomes.SelectMany(drawn => GetCombinations(boxItems, count).Select(draw => (Entry[])[.. drawn, .. draw]))];

    /// <summary>
    /// The least and the most are the same, so exactly this amount is expected.
    /// </summary>
    private static Entry Some(string item, int amount) => new(item, amount, amount);

    /// <summary>Returns all combinations that a box can contain. No item comes twice.</summary>
    private static IEnumerable<Entry[]> GetCombinations(Entry[] boxItems, int count) => count == 0 ? [[]]
        : boxItems.SelectMany((item, i) => GetCombinations(boxItems[(i + 1)..], count - 1).Select(others => (Entry[])[item, .. others]));

    private static async Task<bool?> RefreshDeals(PlayerAction action)
    {
        var tab = TestContent.City.ShopTabs.First(static tab => tab.Kind == ShopTabKind.DailyDeals);
        if (await Open(action.Player, tab) is null) return false;
        var price = ShopsHelper.GetDailyDealsRefreshCost(Deals, Services.GetTime());
        if (!Services.User.Game.Inventory.ContainsItemAmount(price)) return false;
        // The range runs from the price just computed to the lowest one: with a price of 50 and a
        // minimum of 10, a change from -50 to -10 is accepted.
        action.Transactions.Add(new("new daily deals", new Entry(price.ItemName, -price.Amount, -Deals.RefreshCostMin.Amount))); // the price falls during the day
        var deals = await Services.ShopService.RefreshDailyDealsShop(tab.Name, price.Amount);
        // The seen page still shows the old deals, so it has to be opened again.
        action.Player.GetSessionState<SeenTabs>().Remove(tab.Name);
        await Services.User.ReloadUser();
        return deals is not null;
    }
}
