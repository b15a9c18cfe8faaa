using QVX.BackEnd;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.Careers;

/// <summary>What a long evening brings, played one way or another.</summary>
internal sealed partial class Career
{
    /// <summary>By then all kinds of races are open.</summary>
    private const int ChapterOfTheEvening = 4;

    private static readonly TimeSpan Evening = TimeSpan.FromHours(2);

    /// <summary>Before a duel for stakes.</summary>
    private static readonly TimeSpan Betting = TimeSpan.FromSeconds(20);

    private Way _way;
    private decimal _earned;

    /// <returns>Coins an hour, in the last chapter of a class.</returns>
    public double PlayEvening(int carClass, Way way)
    {
        Begin();
        while (!With(request => GetNext(request).CampaignChapter is var chapter && chapter.CampaignClass.Order - 1 == carClass && chapter.Order == ChapterOfTheEvening)) PlayDay(_person.RacesADay);

        (_way, _earned) = (way, 0);
        var start = _diary.Played.Sum(time => time.TotalHours);
        // Tickets are spent by then: a new day brings them back.
        PlayDay(int.MaxValue, () => _diary.HasReachedTheEnd || _diary.Played.Sum(time => time.TotalHours) - start >= Evening.TotalHours);
        return (double)_earned / Evening.TotalHours;
    }

    private T Earn<T>(PlayerRequest request, Func<T> work)
    {
        var before = GetCoins(request);
        var result = work();
        _earned += GetCoins(request) - before;
        return result;
    }

    private decimal GetCoins(PlayerRequest request) => request.Game.Inventory.GetAmount(_balance.ItemMapping.SoftCurrencyItem);

    /// <returns>False when he cannot go his way now, and races like everybody.</returns>
    private bool GoOwnWay(PlayerRequest request, CarStateObject car)
    {
        if (_way == Way.OldRaces && FindOldRace(request, car.State.Balance.CarClass) is { } old) RaceInCampaign(request, car, old);
        else if (_way != Way.Stakes || !RaceForStakes(request, car)) return false;
        return true;
    }

    /// <summary>Betting and race run on servers, in real time; this one is settled like theirs.</summary>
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

    /// <summary>The dearest car that he can pay and is sold.</summary>
    private void BuyAhead(PlayerRequest request, Garage garage)
    {
        var best = request.Game.Cars.Max(car => car.State.Balance.CarClass.Order);
        if (new Shops(request).Find(Shops.CarDealer)!.Where(offer => offer.Left > 0 && offer.Car!.CarClass.Order > best && GetCoins(request) >= offer.Price.Amount)
            .MaxBy(offer => offer.Price.Amount) is { } offer)
            garage.BuyCar(offer);
    }
}
