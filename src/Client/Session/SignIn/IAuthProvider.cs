namespace YK.Auth.Core;

/// <summary>A platform that players can sign in with. Where it has none, the desktop, nobody misses it.</summary>
public interface IAuthProvider
{
    AuthProviderType Type { get; }

    /// <summary>Empty when the player or the platform says no.</summary>
    Task<UserIdentifier> Login();

    Task LogOut();

    /// <summary>Repeats an earlier login; empty when there was none.</summary>
    Task<UserIdentifier> Init();
}
