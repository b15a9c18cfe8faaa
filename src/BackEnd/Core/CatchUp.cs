using QVX.Cloud.Shared.Game.Commands;
using QVX.NftCars;
using QVX.SerializationData.Items;

namespace QVX.BackEnd;

/// <summary>What has become due since the player was here last, or was cut off when the back end stopped.</summary>
internal static class CatchUp
{
    public static void Run(PlayerRequest request)
    {
        request.Core.Duels.Mend(request);
        new SeasonEnd(request).RunIfDue();
        new Missions(request).RenewIfDue();
    }

    /// <summary>The back end may have stopped between the player's file and the city's. His game goes on after that, and does not start.</summary>
    public static void Compare(PlayerRequest request)
    {
        request.Core.Clubs.TakeOpenFee(request);
        Cards.Update(request);
    }

    /// <summary>When the player starts the game: what a crash has cut off is mended before he looks.</summary>
    public static void Mend(PlayerRequest request)
    {
        new LimitedPurchases(request).CountMissing();
        ClubWorkshop.FreeEnded(request);
        NewGame.SetCountry(request);
        GiveFirstCarPrice(request);
        new LocalRaces(request).GiveBackUnbegun();
        request.Core.Duels.StopSearch(request); // his game no longer knows of it
        Cards.Update(request);
    }

    /// <summary>Older games sold other things first. Whoever has spent the price there could never race, so he gets what is missing.</summary>
    private static void GiveFirstCarPrice(PlayerRequest request)
    {
        if (request.Game.Cars is not []) return;
        var price = request.Balance.CarDealerCars.First(offer => offer.Car.Id == CarData.CarDealerFirstCarExternalId).Cost;
        var missing = price.Amount - request.Game.Inventory.GetAmount(price.Item!);
        if (missing > 0) request.Run(new InboxAddItemsCommand([new ItemAmount(price.Item, missing)], null, "dealer"));
    }
}
