using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Utilities;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.BackEnd;

/// <summary>Takes duels from the match to the start of the race. Jobs run outside the lock, and use one player at a time.</summary>
internal sealed partial class Duels
{
    private const int KeptRivals = 5;

    /// <summary>What AI drivers can bet, in entry stakes and in gems. Without a limit, a good player could double their money in each duel.</summary>
    internal const int DriversStakes = 1, DriversGems = 3;

    private void Begin(string id, string[] playerIds, DuelSearch search, DuelSearch? other)
    {
        var duel = TryMake(id, search, other);
        lock (_lock)
        {
            _beginning.Remove(id);
            if (playerIds.Count(_leavers.Remove) > 0) duel = null;
            if (duel is not null)
            {
                _duels.Add(id, duel);
                foreach (var player in duel.HumanPlayers) TellBeginning(duel, player); // before a tick can advance the duel
                return;
            }
        }
        foreach (var playerId in playerIds)
        {
            core.RetryQueue.Run(() => RunForPlayer(playerId, request => DuelEntry.Refund(request, id)));
            TellFailed(playerId, "The duel could not be set up.");
        }
    }

    private void TellBeginning(Duel duel, DuelPlayer player) => Tell(duel, player, AddSearchNumber(player.Id, PvpInitializedEvent.Succeeded(
        [.. duel.Players.Select(each => each.Details)], duel.Id, BackEndCore.RaceServerRegions[0], ip: "", port: "", clientKey: "",
        duel.Strip, duel.Betting?.Show(player.Id))));

    /// <returns>Null if a player can no longer race, or the payment cannot be saved.</returns>
    private Duel? TryMake(string id, DuelSearch search, DuelSearch? other)
    {
        DuelPlayer? first = null, second = null;
        try
        {
            RunForPlayer(search.PlayerId, request =>
            {
                first = DuelEntry.Enter(request, id, search.Mode, search.CarId, other is not null);
                if (first is not null && other is null) second = InviteDriver(request, id, search);
            });
            if (first is not null && other is not null) RunForPlayer(other.PlayerId, request => second = DuelEntry.Enter(request, id, other.Mode, other.CarId, isAmongPlayers: true));
        }
        catch (Exception e)
        {
            Log.Error(e);
            return null;
        }
        if (first is null || second is null) return null;

        if (HashRandom.Of(id, "side") < .5) (first, second) = (second, first);
        return new Duel(id, search.Mode, ChooseStrip(id, search.Mode), first, second)
        {
            CreatedAt = core.Now,
            Betting = search.Mode.Mode == RaceMode.PvPAnte ? new Betting(first.Id, second.Id, GetPurse(first, second), Balance.Stakes!.EntryStake, core.Now) : null,
            DriverActsAt = core.Now + TimeSpan.FromSeconds(4),
        };
    }

    /// <summary>Returns the strip of the current rotation; for stakes always a dry quarter mile, as the game has announced.</summary>
    private TrackRotationBalance ChooseStrip(string id, RaceModeBalance mode)
    {
        var fit = mode.Mode == RaceMode.PvPAnte ? Array.FindAll(Balance.TrackRotations, static strip => strip.Track is { Distance: Distance.Distance14, IsWet: false }) : [];
        return fit is [] ? Balance.GetCurrentRotation(core.Now) : fit[(int)(fit.Length * HashRandom.Of(id, "strip"))];
    }

    private DuelPlayer? InviteDriver(PlayerRequest request, string matchId, DuelSearch search)
    {
        var record = request.Record;
        if (_opponents.FindNext(matchId, search.CarClass.Name, request.Game.PlayerState.EloRating, record.LastRivals) is not { } driver) return null;
        record.LastRivals = [.. record.LastRivals.TakeLast(KeptRivals - 1), driver.Name];

        var (car, seat) = _opponents.Prepare(matchId, driver, request.Game.PlayerContext.FindCarObjectById(search.CarId)!.State);
        lock (_lock) _driversCars[car.Id] = car;
        return new DuelPlayer
        {
            Driver = driver,
            Purse = FillPurse(),
            Seat = seat,
            Details = new OpponentMatchingDetails(driver.Name, matchId, car.Id, car.State.ExternalId, search.Mode.Name, Opponents.GetRating(driver), 0)
            {
                PlayerName = driver.FullName,
                CountryCode = driver.Country,
            },
        };
    }

    private ItemArray FillPurse() =>
        [new ItemAmount(Balance.ItemMapping.SoftCurrencyItem, DriversStakes * (Balance.Stakes?.EntryStake.Amount ?? 0)), new ItemAmount(Balance.ItemMapping.HardCurrencyItem, DriversGems)];

    /// <summary>Returns the amounts that both participants can pay.</summary>
    private static ItemArray GetPurse(DuelPlayer first, DuelPlayer second) =>
        [.. first.Purse.Select(amount => new ItemAmount(amount.Item, Math.Min(amount.Amount, second.Purse.GetAmount(amount.Item))))];

    /// <summary>Starts the race after the betting: charges both players half of the bank, and starts a race server.</summary>
    private void Start(Duel duel)
    {
        try
        {
            if (duel.HumanPlayers.Where(player => !CanPay(duel, player)).ToArray() is [var debtor])
            {
                Forfeit(duel, debtor);
                Tell(duel, debtor, PvpStakesStatusEvent.Fail("The player can no longer pay the stake."));
                return;
            }
            if (!duel.HumanPlayers.All(player => ConfirmBank(duel, player))) throw new InvalidOperationException("A player can no longer pay the stake.");
            var track = duel.Strip.Track;
            var race = new DuelRace(duel.Id, [.. duel.Players.Select(player => player.Seat)], track.Distance.ToValue(), track.IsWet, duel.Mode.HasBurnout);
            var address = (core.Setup.RaceHost ?? throw new InvalidOperationException("No race server is configured.")).Start(race, Finish);
            lock (_lock) (duel.Address, duel.SendAddressAt, duel.ServerStartTimestamp) = (address, core.Now + ServerStartTime, core.Setup.Time.GetTimestamp());
        }
        catch (Exception e)
        {
            Log.Error($"Cancelled the duel {duel.Id}: {e.Message}");
            CallOff(duel);
            return;
        }
        // The race takes place even if the disk is full now.
        foreach (var player in duel.HumanPlayers) core.RetryQueue.Run(() => RunForPlayer(player.Id, request =>
        {
            if (request.Record.Match?.MatchId == duel.Id) Advance(request, MatchPhase.Racing);
        }));
    }

    /// <summary>Whether a player can pay their half of the bank. Checked before anyone pays: a player who has spent the money forfeits the duel.</summary>
    private bool CanPay(Duel duel, DuelPlayer player)
    {
        var canPay = true;
        if (duel.Betting is { Bank.Amount: > 0 } betting) RunForPlayer(player.Id, request => canPay = request.Record.Match is { } match && match.MatchId == duel.Id
            && (match.Phase != MatchPhase.Entered || request.Preview(new InboxConfirmPlayerStakes([betting.Bank], null, null)) is not null));
        return canPay;
    }

    /// <summary>Charges a player half of the bank, once.</summary>
    /// <returns>False when the player has spent it meanwhile, or is out of the duel already.</returns>
    private bool ConfirmBank(Duel duel, DuelPlayer player)
    {
        if (duel.Betting is not { Bank.Amount: > 0 } betting) return true;

        var isPaid = false;
        RunForPlayer(player.Id, request =>
        {
            // On a retry, the player may have paid already, or even be in another duel.
            if (request.Record.Match is not { } match || match.MatchId != duel.Id) return;
            isPaid = match.Phase != MatchPhase.Entered || request.Run(new InboxConfirmPlayerStakes([betting.Bank], null, null)) is not null;
            if (isPaid) Advance(request, MatchPhase.Confirmed);
        });
        return isPaid;
    }

    private static void Advance(PlayerRequest request, MatchPhase phase)
    {
        if (request.Record.Match is { } match) request.Record.Match = match with { Phase = phase };
        request.Save();
    }
}
