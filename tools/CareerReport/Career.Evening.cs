using QVX.BackEnd;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.Careers;

/// <summary>Measures what a long session earns with different strategies.</summary>
internal sealed partial class Career
{
    /// <summary>The first chapter in which all race modes are unlocked.</summary>
    private const int SessionChapter = 4;

    private static readonly TimeSpan SessionLength = TimeSpan.FromHours(2);

    /// <summary>Before a duel for stakes.</summary>
    private static readonly TimeSpan Betting = TimeSpan.FromSeconds(20);

    private Strategy _strategy;
    private decimal _earned;

    /// <returns>Coins per hour, in the last chapter of a class.</returns>
    public double MeasureEarnings(int carClass, Strategy strategy)
    {
        Begin();
        while (!With(request => GetNext(request).CampaignChapter is var chapter && chapter.CampaignClass.Order - 1 == carClass && chapter.Order == SessionChapter)) PlayDay(_player.RacesADay);

        (_strategy, _earned) = (strategy, 0);
        var start = _statistics.Played.Sum(time => time.TotalHours);
        PlayDay(int.MaxValue, () => _statistics.HasReachedTheEnd || GetHours() >= SessionLength.TotalHours);
        return (double)_earned / GetHours();

        double GetHours() => _statistics.Played.Sum(time => time.TotalHours) - start;
    }

    private T Earn<T>(PlayerRequest request, Func<T> work)
    {
        var before = GetCoins(request);
        var result = work();
        _earned += GetCoins(request) - before;
        return result;
    }

    private decimal GetCoins(PlayerRequest request) => request.Game.Inventory.GetAmount(_balance.ItemMapping.SoftCurrencyItem);

    /// <returns>False when the strategy cannot be followed now, and the player races as usual.</returns>
    private bool FollowStrategy(PlayerRequest request, CarStateObject car)
    {
        if (_strategy == Strategy.OldRaces && FindOldRace(request, car.State.Balance.CarClass) is { } old) RaceInCampaign(request, car, old);
        else if (_strategy != Strategy.Stakes || !RaceForStakes(request, car)) return false;
        return true;
    }

    /// <summary>Settles a duel for stakes as a server would, where betting and race take place in real time.</summary>
    private bool RaceForStakes(PlayerRequest request, CarStateObject car)
    {
        var entry = _balance.Stakes!.EntryStake;
        if (request.Run(new InboxConfirmEntryStake(null, null)) is null) return false;
        var raise = Math.Min(Duels.DriversStakes * entry.Amount, request.Game.Inventory.GetAmount(entry.Item!));
        if (raise > 0) request.Run(new InboxConfirmPlayerStakes([new ItemAmount(entry.Item, 2 * raise)], null, null));

        var isWon = RaceDriver(request, car, _balance.GetRaceByMode(RaceMode.PvPAnte), Distance.Distance14);
        request.Run(new InboxAllocateStakes(isWon, null, null));
        Spend(GetClass(GetNext(request)), Betting);
        return true;
    }

    /// <summary>Buys the most expensive car on sale that the player can afford.</summary>
    private void BuyBestCar(PlayerRequest request, Garage garage)
    {
        var best = request.Game.Cars.Max(car => car.State.Balance.CarClass.Order);
        if (new Shops(request).Find(Shops.CarDealer)!.Where(offer => offer.Left > 0 && offer.Car!.CarClass.Order > best && GetCoins(request) >= offer.Price.Amount)
            .MaxBy(offer => offer.Price.Amount) is { } offer)
            garage.BuyCar(offer);
    }
}
