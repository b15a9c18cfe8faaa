using Vantra;
using YK.Auth.Core;

namespace YK.Auth.Google;

/// <summary>The games that a phone keeps for its owner. A build for such phones puts it into the services before the game starts; a desktop has none.</summary>
public interface IPlayGames
{
    /// <summary>Of the one who is signed in.</summary>
    string UserId { get; }

    /// <summary>Signs in once: a secret. Empty when there is none at hand.</summary>
    string ServerAuthCode { get; }

    /// <summary>Whoever signs in does so there from now on.</summary>
    void Activate();

    /// <summary>False when the player or the phone says no.</summary>
    Task<bool> Authenticate();

    /// <summary>Another code; the player is asked again if need be.</summary>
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

    /// <summary>The phone itself stays signed in.</summary>
    public override Task LogOut()
    {
        Forget();
        return Task.CompletedTask;
    }
}
