using QVX.BackEnd;
using Vantra;
using YK.Auth.Core;

namespace QVX.Tests.Session;

/// <summary>A platform where somebody is signed in, or nobody.</summary>
internal sealed class TestPlatform : IIdentityCheck
{
    /// <summary>Null for a player who says no.</summary>
    public string? Name { get; set; }

    public bool IsGenuine(UserIdentifier identity) => identity.AuthData == "proof of " + identity.Identifier;

    public IEnumerable<IAuthProvider> On(Preferences preferences) => [new Provider(this, preferences)];

    private sealed class Provider(TestPlatform platform, Preferences preferences) : InitableProvider(preferences)
    {
        private readonly Preferences _preferences = preferences;

        public override AuthProviderType Type => AuthProviderType.GooglePlayGames;

        public override Task<UserIdentifier> Login() => Task.FromResult(platform.Name is not { } name
            ? UserIdentifier.EmptyIdentifier
            : new() { ProviderType = Type, Identifier = name, AuthData = "proof of " + name });

        public override Task LogOut()
        {
            _preferences.Delete(Type.ToString());
            return Task.CompletedTask;
        }
    }
}
