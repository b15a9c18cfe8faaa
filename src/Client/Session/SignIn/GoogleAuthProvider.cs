using Vantra;
using YK.Auth.Core;

namespace YK.Auth.Google;

/// <summary>Signs in with Google accounts. Builds for phones add an implementation to the services before the game starts; desktops have none.</summary>
public interface IGoogleSignIn
{
    /// <summary>Whether each sign-in also requests a code for the back end.</summary>
    bool RequestsAuthCode { set; }

    /// <param name="webClientId">By which Google knows the game.</param>
    void Configure(string webClientId, bool requestsIdToken);

    /// <returns>The code is a secret that signs in once. The task fails when the player declines.</returns>
    Task<(string UserId, string AuthCode)> SignIn();

    /// <summary>Disconnects the account from the game.</summary>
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
