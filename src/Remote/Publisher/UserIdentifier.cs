using QVX.Serialization;

namespace YK.Auth.Core;

/// <summary>A platform that players can sign in with.</summary>
[Record(RecordModule.Data)]
public enum AuthProviderType
{
    Apple = 0,
    Facebook = 1,

    /// <summary>No platform.</summary>
    Empty = 2,

    AppleGameCentre = 3,
    GooglePlayGames = 4,
    Google = 5,
}

/// <summary>A player's identity on a platform.</summary>
[Record(RecordModule.Data)]
public sealed record UserIdentifier
{
    /// <summary>Stands for no identity.</summary>
    public static UserIdentifier EmptyIdentifier { get; } = new();

    public AuthProviderType ProviderType { get; init; } = AuthProviderType.Empty;
    public string Identifier { get; init; } = "";

    /// <summary>Proves the identity to the back end, once. A secret, so it is left out of the text form.</summary>
    public string AuthData { get; init; } = "";

    public bool IsEmpty => string.IsNullOrEmpty(Identifier);

    /// <summary>Compares the identities, but not their proofs.</summary>
    public bool Equals(UserIdentifier? other) => other is not null && ProviderType == other.ProviderType && Identifier == other.Identifier;

    public override int GetHashCode() => HashCode.Combine(ProviderType, Identifier);

    public override string ToString() => $"Identifier: {Identifier}, Type: {ProviderType}";
}
