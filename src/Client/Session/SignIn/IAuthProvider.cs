namespace YK.Auth.Core;

/// <summary>A platform that players can sign in with. Desktops have none.</summary>
public interface IAuthProvider
{
    AuthProviderType Type { get; }

    /// <summary>Logs in; the identity is empty when the player or the platform declines.</summary>
    Task<UserIdentifier> Login();

    Task LogOut();

    /// <summary>Repeats an earlier login; empty when there was none.</summary>
    Task<UserIdentifier> Init();
}
