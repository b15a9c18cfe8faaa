using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Orvane;
using QVX.NftCars;
using QVX.SerializationData.Balance.Impl;

namespace QVX.BackEnd;

/// <summary>Returns the player's tokens, tokenised cars included.</summary>
internal sealed class GetPlayerInventoryHandler : ICallHandler<PlayerRequest, GetPlayerInventoryCall, GetPlayerInventoryCallResult>
{
    public GetPlayerInventoryCallResult Handle(PlayerRequest request, GetPlayerInventoryCall call)
    {
        var installed = request.Core.Clubs.GetInstalledTokens(request.PlayerId);
        return new(
        [
            .. request.Record.Tokens.Select(owned => Show(owned, request.Core.Setup.City.FindToken(owned.Name), installed.Contains(owned.Id))),
            .. request.Game.Cars.Where(static car => car.State.IsTokenized).Select(car => Show(car, request.Balance)),
        ]);
    }

    private static OrvaneItem Show(CarStateObject car, GameBalance balance) => new()
    {
        InventoryItemId = car.Id,
        SerialNumber = car.SerialNumber,
        ExternalId = car.State.ExternalId,
        ItemId = Array.Find(balance.CarDealerCars, offer => offer.Car.Id == car.State.ExternalId)?.Name,
        ItemName = car.State.Balance.Name,
        DisplayName = car.State.Balance.Name,
        ItemClass = CarData.CarItemClass,
    };

    private static OrvaneItem Show(OwnedToken owned, Token? token, bool isInstalled) => new()
    {
        InventoryItemId = owned.Id,
        SerialNumber = owned.SerialNumber,
        ExternalId = owned.Name,
        ItemId = owned.Name,
        ItemName = owned.Name,
        DisplayName = token?.TitleId,
        ItemClass = token?.ItemClass,
        Locked = isInstalled,
        LockedReason = isInstalled ? OrvaneItem.InstalledInClub : null,
        CreatedAt = owned.CreatedAt,
    };
}

/// <summary>Returns all kinds of tokens, and the dealer's cars under the ids of their offers.</summary>
internal sealed class GetOrvaneItemsMetadataHandler : ICallHandler<PlayerRequest, GetOrvaneItemsMetadataCall, GetOrvaneItemsMetadataCallResult>
{
    public GetOrvaneItemsMetadataCallResult Handle(PlayerRequest request, GetOrvaneItemsMetadataCall call) => new(
    [
        .. request.Balance.CarDealerCars.Select(offer => new OrvaneItemSearchResult
        {
            Id = offer.Name,
            ExternalId = offer.Car.Id,
            ItemName = offer.Car.Name,
            DisplayName = offer.Car.Name,
            TokenMetadata = new OrvaneTokenMetadata { InventoryItemId = offer.Name, ExternalId = offer.Car.Id, ItemClass = "Car", Name = offer.Car.Name },
        }),
        .. request.Core.Setup.City.Tokens.Select(token => new OrvaneItemSearchResult
        {
            Id = token.Name,
            ExternalId = token.Name,
            ItemName = token.Name,
            DisplayName = token.TitleId,
            TokenMetadata = TokenMetadata.Of(token),
        }),
    ]);
}
