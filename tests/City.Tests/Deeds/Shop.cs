/*
 * Lets a simulated player buy from the shop and the dealer and pay for other daily deals. Before
 * each purchase the deed notes a Deal: what may leave his inventory and what may arrive, as ranges
 * and, for boxes, as a list of possible draws. Shop pages are remembered for each player, so he
 * may act on an offer that is no longer current; Open decides when a page is fetched again, and a
 * failed purchase or a refresh removes it.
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

namespace QVX.Evenings;

internal static class Shop
{
    public static readonly Choice[] Choices = [new("buys in the shop", 5, Buy), new("wants other deals", 1, ChangeDeals), new("buys from the dealer", 1, BuyCar)];

    /// <summary>What he has seen of the shop stays on its pages until he comes back.</summary>
    private sealed class Pages : Dictionary<string, (OrvaneShopState Shop, DateTime Until, (int, CampaignRace) Standing)>;

    private static DailyDealsBalance Deals => Services.Balance.DailyDeals!;

    public static async Task<bool?> BuyCar(Deed deed)
    {
        // The list of cars is read only once the dealer is ready.
        await Services.Dealer.AwaitInit();
        var cars = Services.Dealer.GetAllCarsForSale(Services.User).Where(static car => car.CanBuyCar(Services.User.Game)).ToArray();
        if (cars is []) return false;
        var car = deed.Pick(cars);
        var price = Deal.Price("a car", [car.Cost]);
        // Beside the price stands the car itself, with 1 as both bounds: exactly one must arrive.
        deed.Deals.Add(price with { Entries = [.. price.Entries, new(car.Car.Id, 1, 1)] });
        return await Services.Dealer.PurchaseCar(car);
    }

    private static async Task<bool?> Buy(Deed deed)
    {
        var tab = deed.Pick(TestContent.City.ShopTabs);
        if (await Open(deed.Player, tab) is not { CurrentTab.Items: { Length: > 0 } items } shop) return false;
        var offer = ShopItemModel.FromItem(deed.Pick(items));
        // The && binds first: having bought an offer already rules it out only among the daily
        // deals. Elsewhere the limit and the stock decide.
        if (offer.IsSoldOut || offer.IsPurchaseLimitReached || offer.IsPurchased && tab.Kind == ShopTabKind.DailyDeals) return false;
        // Noted before buying, from the page as he sees it, so the purchase is measured against
        // what was promised.
        deed.Deals.Add(await LookAt(offer));
        var isBought = false;
        // The callback is the only sign of success; if it is not called, isBought stays false.
        await Services.ShopService.TryBuyItem(offer, tab.Name, _ => isBought = true, null);
        // After a failure the page is dropped and fetched anew next time. After a success it
        // stays, so its remaining quantity is lowered by hand, or he would see one too many.
        if (!isBought) deed.Player.Recall<Pages>().Remove(tab.Name);
        else items.First(item => item.Id == offer.Id).ActualEligibleQuantity--;
        return isBought;
    }

    private static async Task<OrvaneShopState?> Open(Player player, ShopTab tab)
    {
        var pages = player.Recall<Pages>();
        // A page is reused only while its time has not run out and his standing is the one it was
        // fetched with.
        if (pages.TryGetValue(tab.Name, out var known) && Services.GetTime() < known.Until && known.Standing == ShopService.Standing) return known.Shop;
        var isDaily = tab.Kind == ShopTabKind.DailyDeals;
        var shop = await (isDaily ? Services.ShopService.GetDailyDealsShop(tab.Name) : Services.ShopService.GetRegularShop(tab.Name));
        // Daily deals last until the next shop begins, other pages until his standing changes. A
        // null shop is not kept, so the next visit asks again.
        if (shop is not null) pages[tab.Name] = (shop, isDaily ? Services.GetTime() + ShopsHelper.GetTimeToNextShop(Deals, Services.GetTime()) : DateTime.MaxValue, ShopService.Standing);
        return shop;
    }

    /// <summary>Reads the price and what is inside, as it stands on the page.</summary>
    private static async Task<Deal> LookAt(ShopItemModel offer)
    {
        var price = Deal.Price(offer.Id!, [offer.Price]);
        var inside = await Services.ShopService.GetShopBundleById(offer.Id!);
        // Without the contents no Deal can be stated, so this throws rather than returning false.
        if (!inside.IsValid) throw new InvalidOperationException($"Nobody knows what is in {offer.Id}.");
        var certain = (inside.VirtualCurrencyItems ?? []).Select(static item => Some(item.CurrencyCode!, item.Amount)).Concat((inside.Items ?? []).Select(static item => Some(item.ExternalId!, item.Count)));
        // Starts with one empty draw, not with none: the loop combines each box with what is
        // already there, and an empty list would stay empty. Without boxes this single empty draw
        // remains.
        var draws = new List<Entry[]> { Array.Empty<Entry>() };
        foreach (var box in await Services.ShopService.GetShopDropTables(inside.DropTables ?? []))
        {
            Entry[] chances = [.. (box.VirtualCurrencyItems ?? []).Select(static item => Some(item.CurrencyCode!, item.Amount)), .. (box.Items ?? []).Select(static item => Some(item.ExternalId!, item.Count))];
            // Pairs every draw so far with every outcome of this box. Three chances of which two
            // are drawn give 3 outcomes (ab, ac, bc); a second box with two chances and one draw
            // gives 2, together 6 draws. A box needs at least as many chances as it draws, or no
            // outcome is left.
            draws = [.. draws.SelectMany(drawn => Draw(chances, box.DropTable!.Count).Select(more => (Entry[])[.. drawn, .. more]))];
        }
        return price with { Entries = [.. price.Entries, .. certain], OneOf = draws };

        static Entry Some(string thing, int amount) => new(thing, amount, amount);
    }

    /// <summary>All that can come out: nothing comes twice.</summary>
    private static IEnumerable<Entry[]> Draw(Entry[] chances, int count) => count == 0 ? [[]]
        : chances.SelectMany((chance, i) => Draw(chances[(i + 1)..], count - 1).Select(others => (Entry[])[chance, .. others]));

    private static async Task<bool?> ChangeDeals(Deed deed)
    {
        var tab = TestContent.City.ShopTabs.First(static tab => tab.Kind == ShopTabKind.DailyDeals);
        if (await Open(deed.Player, tab) is null) return false;
        var price = ShopsHelper.GetDailyDealsRefreshCost(Deals, Services.GetTime());
        if (!Services.User.Game.Inventory.ContainsItemAmount(price)) return false;
        // The bounds run from today's price to the lowest possible one: with a price of 50 and a
        // minimum of 20, anything from -50 to -20 fits.
        deed.Deals.Add(new("other deals", new Entry(price.ItemName, -price.Amount, -Deals.RefreshCostMin.Amount))); // it falls with the day
        var other = await Services.ShopService.RefreshDailyDealsShop(tab.Name);
        // The old page goes even if the refresh returned null, so the next visit fetches the
        // deals. Reloading the user then brings his own state up to date before the deed ends.
        deed.Player.Recall<Pages>().Remove(tab.Name);
        await Services.User.ReloadUser();
        return other is not null;
    }
}
