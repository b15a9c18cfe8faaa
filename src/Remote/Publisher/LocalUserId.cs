using QVX.Serialization;

namespace YK.Auth.Core;

/// <summary>A user of the game, with linked platforms. The id is a secret: it is all that is needed to sign in.</summary>
[Record(RecordModule.Data)]
public sealed class LocalUserId(string id)
{
    public string ID { get; } = id;

    public List<UserIdentifier> PlatformUsers { get; } = [];

    public void AddPlatform(UserIdentifier userIdentifier) => PlatformUsers.Add(userIdentifier);

    public string GetPlatformId(AuthProviderType type) =>
        PlatformUsers.Find(user => user.ProviderType == type)?.Identifier
        ?? throw new KeyNotFoundException($"Can't find id of platform {type}");
}
