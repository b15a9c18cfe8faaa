using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Remote.Calls;
using QVX.SerializationData;
using Server.Remote.Calls;

namespace QVX.BackEnd;

internal sealed class GetServerTimeHandler : ICallHandler<AnonymousRequest, GetServerTimeCall, GetServerTimeCallResult>
{
    public GetServerTimeCallResult Handle(AnonymousRequest request, GetServerTimeCall call) => new(request.Core.Now);
}

/// <summary>Returns the player's state. Creates the game of a new player.</summary>
internal sealed class FetchStateHandler : ICallHandler<PlayerRequest, FetchStateCall, FetchStateCallResult>
{
    public FetchStateCallResult Handle(PlayerRequest request, FetchStateCall call)
    {
        if (!request.HasGame) NewGame.Begin(request);
        return new(request.Game.PlayerContext, request.Game.OrvanePlayerState);
    }
}

/// <summary>Returns any player's car: cars are public, since duels and leaderboards show them.</summary>
internal sealed class FetchCarStateHandler : ICallHandler<AnonymousRequest, FetchCarStateCall, FetchCarStateCallResult>
{
    public FetchCarStateCallResult Handle(AnonymousRequest request, FetchCarStateCall call)
    {
        request.Core.Duels.NoteCarRequest(request.Context.Client, call.CarObjectId);
        return new(request.Core.PublicCars.FindCar(request.Context, call.CarObjectId));
    }
}

internal sealed class GetPlayersCacheableDataHandler : ICallHandler<PlayerRequest, GetPlayersCacheableDataCall, GetPlayersCacheableDataCallResult>
{
    private const int MaxPlayers = 100;

    public GetPlayersCacheableDataCallResult Handle(PlayerRequest request, GetPlayersCacheableDataCall call)
    {
        var drivers = request.Core.Setup.City;
        return request.Core.City.Read(city => new GetPlayersCacheableDataCallResult
        {
            PlayersData =
            [
                .. (call.PlayersIds ?? []).Take(MaxPlayers)
                    .Select(id => (Id: id, Name: id is null ? null : city.Cards.GetValueOrDefault(id)?.Name ?? drivers.FindDriver(id)?.FullName))
                    .Where(player => player.Name is not null)
                    .Select(player => new PlayerCacheableData { Id = player.Id, Name = player.Name }),
            ],
        });
    }
}

internal sealed class FetchItemsHandler : ICallHandler<AnonymousRequest, FetchItemsCall, FetchItemsCallResult>
{
    public FetchItemsCallResult Handle(AnonymousRequest request, FetchItemsCall call) =>
        new([.. request.Core.Setup.City.Tokens.Select(token => new ItemType { Id = token.Name, Name = token.TitleId, Category = token.ItemClass })]);
}
