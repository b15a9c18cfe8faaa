using Vantra;
using YK.Auth.Core;

namespace YK.Auth.Google;

/// <summary>Signs in with the phone's own game account. Builds for such phones add it to the services before the game starts; desktops have none.</summary>
public interface IPlayGames
{
    /// <summary>The id of the signed-in user.</summary>
    string UserId { get; }

    /// <summary>A secret code that signs in once. Empty when none is available.</summary>
    string ServerAuthCode { get; }

    /// <summary>Makes this the platform for all further sign-ins.</summary>
    void Activate();

    /// <summary>Signs in; returns false when the player or the phone declines.</summary>
    Task<bool> Authenticate();

    /// <summary>Requests another code, and asks the player again if necessary.</summary>
    Task<string> RequestServerAuthCode();
}

public sealed class GooglePlayGamesAuthProvider : InitableProvider
{
    private readonly IPlayGames _games;

    public GooglePlayGamesAuthProvider(IPlayGames games, Preferences preferences) : base(preferences)
    {
        _games = games;
        games.Activate();
    }

    public override AuthProviderType Type => AuthProviderType.GooglePlayGames;

    public override async Task<UserIdentifier> Login()
    {
        if (!await _games.Authenticate())
        {
            Log.Debug("Google play games login failed");
            return UserIdentifier.EmptyIdentifier;
        }
        Log.Debug("Google play games login success");
        var code = _games.ServerAuthCode;
        if (code.Length == 0)
        {
            Log.Debug("Data is empty, trying get new one");
            code = await _games.RequestServerAuthCode();
        }
        return new() { ProviderType = Type, Identifier = _games.UserId, AuthData = code };
    }

    /// <summary>Ends the automatic login; the phone itself stays signed in.</summary>
    public override Task LogOut()
    {
        Forget();
        return Task.CompletedTask;
    }
}
