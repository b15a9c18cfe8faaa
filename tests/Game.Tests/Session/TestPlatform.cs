using QVX.BackEnd;
using YK.Auth.Core;
using YK.Auth.Google;

namespace QVX.Tests.Session;

/// <summary>A phone's platform, on which a player may be signed in.</summary>
internal sealed class TestPlatform : IIdentityCheck, IPlayGames
{
    public const string Proof = "proof of ";

    /// <summary>The player's name; null if the player declines.</summary>
    public string? Name { get; set; }

    public bool HasCodeAtHand { get; set; } = true;

    public string UserId => Name!;
    public string ServerAuthCode => HasCodeAtHand ? Proof + Name : "";

    public bool IsGenuine(UserIdentifier identity) => identity.AuthData == Proof + identity.Identifier;

    public void Activate() { }
    public Task<bool> Authenticate() => Task.FromResult(Name is not null);
    public Task<string> RequestServerAuthCode() => Task.FromResult(Proof + Name);
}
