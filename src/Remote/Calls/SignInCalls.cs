using QVX.Cloud.Shared;
using QVX.Serialization;
using YK.Auth.Core;

// These calls and their answers hold what a player signs in with. They are no records, since those have a text form.

namespace QVX.Cloud.Shared.Remote.Calls
{
    /// <summary>Asks for a user by his id, or without one by his platform; with both, links them. Answered with null if there is none.</summary>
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
    /// <summary>Asks for the id that others know the user by.</summary>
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
