using QVX.Cloud.Shared.Game;

namespace QVX.BackEnd;

/// <summary>The shop's tables have the coins of the lowest class. Whoever has come further pays, and gets, more of them.</summary>
internal sealed class Prices(GameContext game, CityContent city)
{
    private readonly string _coins = game.GameBalance.ItemMapping.SoftCurrencyItem.Name;

    private readonly double _factor = game.Cars.Select(car => city.PriceFactors.GetValueOrDefault(car.State.Balance.CarClass.Name, 1)).Append(1).Max();

    public int Scale(string item, int amount) => item == _coins ? (int)Math.Round(amount * _factor, MidpointRounding.AwayFromZero) : amount;

    public Gift[] Scale(IEnumerable<Gift> gifts) => [.. gifts.Select(gift => gift with { Amount = Scale(gift.Name, gift.Amount) })];
}
