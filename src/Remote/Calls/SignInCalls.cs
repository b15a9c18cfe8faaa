using QVX.Cloud.Shared;
using QVX.Serialization;
using YK.Auth.Core;

// These calls and their answers contain what a player signs in with. They are not C# records: their text form must not reveal it.

namespace QVX.Cloud.Shared.Remote.Calls
{
    /// <summary>Asks for a user by id, or without one by platform identity; with both, links them. The answer is null if there is none.</summary>
    [Record]
    public sealed class AuthCall : ICall<LocalUserId?>, IAuthCall
    {
        public AuthCall() { }
        public AuthCall(UserIdentifier? platformUser) => PlatformUser = platformUser;

        public UserIdentifier? PlatformUser { get; set; }
    }

    [Record]
    public sealed record GetPlatformIdCall(AuthProviderType ProviderType);
}

namespace QVX.SerializationData.Calls
{
    /// <summary>Unlinks a platform from its user.</summary>
    [Record(RecordModule.Data)]
    public sealed class ForgetSocialCall(UserIdentifier? platformUser) : ICall<LocalUserId?>, IAuthCall
    {
        public UserIdentifier? PlatformUser { get; set; } = platformUser;
    }
}

namespace QVX.Cloud.Shared.Remote.Calls.Auth
{
    /// <summary>Asks for the user's public player id.</summary>
    [Record]
    public sealed class GetPlayerIdCall(string? playerInternalId) : ICall<GetPlayerIdCallResult>
    {
        public string? PlayerInternalId { get; set; } = playerInternalId;
    }

    [Record]
    public sealed class GetPlayerIdCallResult
    {
        public string? PlayerId { get; set; }
    }
}
