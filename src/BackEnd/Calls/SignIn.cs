using QVX.Cloud.Shared.Remote.Calls;
using QVX.Cloud.Shared.Remote.Calls.Auth;
using QVX.SerializationData.Calls;
using YK.Auth.Core;

namespace QVX.BackEnd;

/// <summary>Finds a user by internal id or by a linked platform identity; with both, links them.</summary>
internal sealed class AuthHandler : ICallHandler<AnonymousRequest, AuthCall, LocalUserId?>
{
    public LocalUserId? Handle(AnonymousRequest request, AuthCall call)
    {
        var (core, internalId, identity) = (request.Core, request.Context.PlayerId, call.PlatformUser);
        if (identity is { IsEmpty: false } && core.Setup.Identities?.IsGenuine(identity) != true) return null;

        if (string.IsNullOrEmpty(internalId))
        {
            if (identity is not { IsEmpty: false }) return null;
            internalId = core.City.Read(city => FindOwner(city, identity));
            if (internalId is null) return null;
        }
        if (core.FindPlayerId(internalId) is not { } playerId) return null;

        if (identity is { IsEmpty: false } && !Link(core, internalId, identity)) return null;
        core.Clients.Authorize(request.Context.Client, playerId, internalId);

        var user = new LocalUserId(internalId);
        user.PlatformUsers.AddRange(core.City.Read(city => city.Users.GetValueOrDefault(internalId)?.ToArray() ?? []));
        return user;
    }

    /// <returns>False when the identity is another user's.</returns>
    private static bool Link(BackEndCore core, string internalId, UserIdentifier identity)
    {
        if (core.City.Read(city => FindOwner(city, identity)) is { } owner) return owner == internalId;

        return core.City.Change(city =>
        {
            // Another client may have linked it meanwhile.
            if (FindOwner(city, identity) is { } first) return first == internalId;
            if (!city.Users.TryGetValue(internalId, out var identities)) city.Users.Add(internalId, identities = []);
            // The proof is useless once checked, so it is not stored.
            identities.Add(identity with { AuthData = "" });
            return true;
        });
    }

    internal static string? FindOwner(CityFile city, UserIdentifier identity) => city.Users.FirstOrDefault(user => user.Value.Contains(identity)).Key;
}

/// <summary>Unlinks an identity of one of this client's users.</summary>
internal sealed class ForgetSocialHandler : ICallHandler<AnonymousRequest, ForgetSocialCall, LocalUserId?>
{
    public LocalUserId? Handle(AnonymousRequest request, ForgetSocialCall call)
    {
        if (call.PlatformUser is not { IsEmpty: false } identity) return null;
        var (core, client) = (request.Core, request.Context.Client);
        var owner = core.City.Read(city => AuthHandler.FindOwner(city, identity));
        if (owner is null || !core.Clients.IsAuthorized(client, core.FindPlayerId(owner)!)) return null;

        var user = new LocalUserId(owner);
        user.PlatformUsers.AddRange(core.City.Change(city =>
        {
            city.Users[owner].Remove(identity);
            return city.Users[owner].ToArray();
        }));
        return user;
    }
}

/// <summary>Returns the player id for an internal id. From then on, the client may act for that player.</summary>
internal sealed class GetPlayerIdHandler : ICallHandler<AnonymousRequest, GetPlayerIdCall, GetPlayerIdCallResult>
{
    public GetPlayerIdCallResult Handle(AnonymousRequest request, GetPlayerIdCall call)
    {
        var (core, client) = (request.Core, request.Context.Client);
        var playerId = core.FindPlayerId(call.PlayerInternalId);
        if (playerId is not null) core.Clients.Authorize(client, playerId, call.PlayerInternalId!);
        if (playerId is not null && client == core.Owner) core.LocalPlayers.RememberLastUser(call.PlayerInternalId!);
        return new GetPlayerIdCallResult { PlayerId = playerId ?? "" };
    }
}

internal sealed class GetVersionHandler : ICallHandler<PlayerRequest, GetVersionCall, GetVersionCallResult>
{
    public GetVersionCallResult Handle(PlayerRequest request, GetVersionCall call) =>
        new(request.HasGame ? request.Game.PlayerState.Version ?? "" : "");
}
