using QVX.Cloud.Shared.Game;
using QVX.SerializationData.Balance.Impl;

namespace QVX.BackEnd;

/// <summary>Scales amounts of coins, which the shop's tables give for the lowest car class, to the highest class that the player owns.</summary>
internal sealed class Prices(GameContext game, CityContent city)
{
    private readonly string _coins = game.GameBalance.ItemMapping.SoftCurrencyItem.Name;

    private readonly double _factor = game.Cars.Select(car => GetFactor(city, car.State.Balance.CarClass)).Append(1).Max();

    public int Scale(string item, int amount) => Scale(item, amount, _factor);

    /// <summary>Scales a price. An offer that a race has unlocked keeps the price of that race's class, even if the player gets a better car.</summary>
    /// <param name="amount">Of the offer's currency.</param>
    public int ScalePrice(ShopOffer offer, int amount)
    {
        var opening = Array.Find(game.GameBalance.CampaignRaces, race => race.Name == offer.After);
        return Scale(offer.Currency, amount, opening is null ? _factor : GetFactor(city, opening.CampaignChapter.CampaignClass.AllowedCarClass));
    }

    public Gift[] Scale(IEnumerable<Gift> gifts) => [.. gifts.Select(gift => gift with { Amount = Scale(gift.Name, gift.Amount) })];

    private int Scale(string item, int amount, double factor) => item == _coins ? (int)Math.Round(amount * factor, MidpointRounding.AwayFromZero) : amount;

    private static double GetFactor(CityContent city, CarClassBalance carClass) => city.PriceFactors.GetValueOrDefault(carClass.Name, 1);
}
