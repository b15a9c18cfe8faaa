using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.BackEnd;

/// <summary>Charges players for entering a duel, and refunds them if it does not take place.</summary>
internal static class DuelEntry
{
    /// <summary>Returns the player's car; null if the player cannot enter such a duel with it now.</summary>
    public static CarStateObject? FindCar(PlayerRequest request, RaceModeBalance mode, string? carId)
    {
        if (request.Record.Match is not null || !Unlocks.IsUnlocked(request.Game, mode.UnlockRequired)) return null;
        var car = request.Game.PlayerContext.FindCarObjectById(carId);
        if (car is null || car.State.IsLocked || car.State.DurabilityState.DurabilityPercentage <= 0 || new WorkshopJobs(request).Find(carId) is not null) return null;
        return request.Game.Inventory.ContainsItemAmount(GetPrice(request, mode, car)) ? car : null;
    }

    /// <summary>Charges the price of the duel; returns null if the player can no longer enter or pay.</summary>
    public static DuelPlayer? Enter(PlayerRequest request, string matchId, RaceModeBalance mode, string carId, bool isAmongPlayers)
    {
        if (FindCar(request, mode, carId) is not { } car) return null;
        var price = GetPrice(request, mode, car);
        var isPaid = mode.Mode == RaceMode.PvPAnte ? request.Run(new InboxConfirmEntryStake(null, null)) is not null : new LocalRaces(request).Pay(mode, car);
        if (!isPaid) return null;

        request.Record.Match = new PlayerMatch(matchId, MatchPhase.Entered, mode.Mode == RaceMode.PvPAnte, price, isAmongPlayers);
        request.Save();

        var (game, mapping) = (request.Game, request.Balance.ItemMapping);
        var rating = request.Core.Setup.Cars.TryGetValue(car.State.Balance.AssetName, out var description)
            ? CarCalculator.CalculateUpgradeRating(car.State.UpgradesState, description.CarDesc) : 0;
        return new DuelPlayer
        {
            Details = new OpponentMatchingDetails(request.PlayerId, matchId, car.Id, car.State.ExternalId, mode.Name, game.PlayerState.EloRating, rating)
            {
                PlayerName = game.PlayerState.Name,
                CountryCode = game.PlayerState.CountryCode,
            },
            Seat = new DuelSeat(request.PlayerId, car.Id, car.State.Balance.AssetName, RaceCarUpgradeParams.Create(car.State, useNitro: false), IsDriver: false, 0),
            Purse = [game.Inventory.GetItemAmount(mapping.SoftCurrencyItem), game.Inventory.GetItemAmount(mapping.HardCurrencyItem)],
        };
    }

    /// <summary>Refunds everything that a player has paid for a duel that did not take place. Idempotent.</summary>
    public static void Refund(PlayerRequest request, string matchId)
    {
        if (request.Record.Match is not { } match || match.MatchId != matchId) return;
        if (!match.IsForStakes) new LocalRaces(request).Refund(match.Price, "duel");
        else
        {
            request.Run(new InboxReturnPlayerStakes(null, null));
            if (match.Phase != MatchPhase.Entered) RefundBankHalf(request);
        }
        request.Record.Match = null;
        request.Save();
    }

    /// <summary>Refunds a player's half of the bank if they have paid it, for a duel that is settled without a bank. Idempotent.</summary>
    public static void RefundBank(PlayerRequest request, string matchId)
    {
        if (request.Record.Match is not { Phase: not MatchPhase.Entered } match || match.MatchId != matchId) return;
        RefundBankHalf(request);
        request.Game.PlayerState.StakesState.CurrentBank = []; // or the winner would get it
        request.ReloadClient();
        request.Record.Match = match with { Phase = MatchPhase.Entered };
        request.Save();
    }

    private static void RefundBankHalf(PlayerRequest request)
    {
        var bank = request.Game.PlayerState.StakesState.CurrentBank;
        if (!bank.IsEmpty()) request.Run(new InboxAddItemsCommand([.. bank.Select(amount => new ItemAmount(amount.Item, amount.Amount / 2))], null, "duel"));
    }

    public static ItemAmount GetPrice(PlayerRequest request, RaceModeBalance mode, CarStateObject car) =>
        mode.Mode == RaceMode.PvPAnte ? request.Balance.Stakes?.EntryStake ?? throw new RefusedException("The balance has no stakes.") : RaceHelper.GetRaceCost(car.State.Balance, mode);
}
