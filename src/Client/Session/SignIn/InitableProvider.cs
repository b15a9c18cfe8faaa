using Vantra;

namespace YK.Auth.Core;

/// <summary>A platform that logs in automatically at the next start, as long as the preferences have an entry under its name.</summary>
public abstract class InitableProvider(Preferences preferences) : IAuthProvider
{
    public abstract AuthProviderType Type { get; }

    public abstract Task<UserIdentifier> Login();

    public abstract Task LogOut();

    public virtual async Task<UserIdentifier> Init() =>
        preferences.GetText(Type.ToString()).Length > 0 ? await Login() : UserIdentifier.EmptyIdentifier;

    /// <summary>Ends the automatic login at the next start.</summary>
    protected void Forget() => preferences.Delete(Type.ToString());
}
