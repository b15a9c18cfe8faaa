using Vantra;
using YK.Auth.Core;

namespace YK.Auth.Google;

/// <summary>Accounts at Google. A build for a phone that knows them puts it into the services before the game starts; a desktop has none.</summary>
public interface IGoogleSignIn
{
    /// <summary>Has each sign-in bring a code for the back end.</summary>
    bool RequestsAuthCode { set; }

    /// <param name="webClientId">By which Google knows the game.</param>
    void Configure(string webClientId, bool requestsIdToken);

    /// <returns>The code signs in once: a secret. The task fails when the player says no.</returns>
    Task<(string UserId, string AuthCode)> SignIn();

    /// <summary>The account no longer belongs to the game.</summary>
    void Disconnect();
}

public sealed class GoogleAuthProvider : InitableProvider
{
    private readonly IGoogleSignIn _google;

    public GoogleAuthProvider(IGoogleSignIn google, string googleWebId, Preferences preferences) : base(preferences)
    {
        _google = google;
        google.Configure(googleWebId, requestsIdToken: true);
    }

    public override AuthProviderType Type => AuthProviderType.Google;

    public override async Task<UserIdentifier> Login()
    {
        _google.RequestsAuthCode = true;
        var (userId, authCode) = await _google.SignIn();
        return new() { ProviderType = Type, Identifier = userId, AuthData = authCode };
    }

    public override Task LogOut()
    {
        _google.Disconnect();
        Forget();
        return Task.CompletedTask;
    }
}
