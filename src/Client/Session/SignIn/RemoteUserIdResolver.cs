using QVX;

namespace YK.Auth.Core;

/// <summary>Asks the back end.</summary>
public sealed class RemoteUserIdResolver(ServerData server) : IUserIdResolver
{
    public Task<LocalUserId?> Resolve(string userId) => server.Auth(userId, UserIdentifier.EmptyIdentifier);
    public Task<LocalUserId?> Resolve(UserIdentifier userIdentifier) => server.Auth("", userIdentifier);
    public Task<LocalUserId?> AddPlatform(string userId, UserIdentifier userIdentifier) => server.Auth(userId, userIdentifier);
    public Task<LocalUserId?> Forget(UserIdentifier userIdentifier) => server.ForgetSocial(userIdentifier);
}
