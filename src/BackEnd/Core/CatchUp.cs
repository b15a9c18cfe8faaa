using QVX.Cloud.Shared.Game.Commands;
using QVX.NftCars;
using QVX.SerializationData.Items;

namespace QVX.BackEnd;

/// <summary>Does what became due while the player was away, and repairs what was interrupted when the back end stopped.</summary>
internal static class CatchUp
{
    public static void Run(PlayerRequest request)
    {
        request.Core.Duels.SettleInterrupted(request);
        new SeasonEnd(request).RunIfDue();
        new Missions(request).RenewIfDue();
    }

    /// <summary>Finishes what a stop between saving the player's file and the city's has cut off. Runs on every load, not only when the game starts.</summary>
    public static void Compare(PlayerRequest request)
    {
        request.Core.Clubs.ChargeMissingFee(request);
        PlayerCards.Update(request);
    }

    /// <summary>Repairs what a crash has interrupted. Runs when the player starts the game, before they see anything.</summary>
    public static void RepairInterrupted(PlayerRequest request)
    {
        new LimitedPurchases(request).CountMissing();
        new LocalRaces(request).FinishInterrupted();
        new LocalRaces(request).RefundUnstarted();
        new Missions(request).CountMissing();
        ClubWorkshop.FreeFinishedSlots(request);
        NewGame.SetCountry(request);
        GiveFirstCarPrice(request);
        request.Game.SelectCarIfNone(); // older versions selected a new car only after its purchase
        request.Core.Duels.ForgetSearch(request); // the restarted client no longer knows of it
        PlayerCards.Update(request);
    }

    /// <summary>Tops up a player without a car to the price of the first one. In older versions, it could be spent on other things first.</summary>
    private static void GiveFirstCarPrice(PlayerRequest request)
    {
        if (request.Game.Cars is not []) return;
        var price = request.Balance.CarDealerCars.First(offer => offer.Car.Id == CarData.CarDealerFirstCarExternalId).Cost;
        var missing = price.Amount - request.Game.Inventory.GetAmount(price.Item!);
        if (missing > 0) request.Run(new InboxAddItemsCommand([new ItemAmount(price.Item, missing)], null, "dealer"));
    }
}
