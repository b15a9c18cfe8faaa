using QVX.UI;

namespace QVX.Evenings;

internal static class Shop
{
    private static readonly string[] Shops = ["featured", "tab_2_daily", "boxes", "tickets", "gems", "club"];

    public static readonly Choice[] Choices = [new("buys from the dealer", 1, BuyCar)];

    private static async Task<bool?> BuyCar(Deed deed)
    {
        await Services.Dealer.AwaitInit();
        var cars = Services.Dealer.GetAllCarsForSale(Services.User).ToArray();
        if (cars is []) return false;
        var car = deed.Pick(cars);
        var price = Deal.Price("a car", [car.Cost]);
        deed.Deals.Add(price with { Entries = [.. price.Entries, new(car.Car.Id, 1, 1)] });
        return await Services.Dealer.PurchaseCar(car) ? true : null;
    }
}
