using Vantra;

namespace YK.Auth.Core;

/// <summary>A platform that logs in by itself at the next start, as long as something is stored under its name.</summary>
public abstract class InitableProvider(Preferences preferences) : IAuthProvider
{
    public abstract AuthProviderType Type { get; }

    public abstract Task<UserIdentifier> Login();

    public abstract Task LogOut();

    public virtual async Task<UserIdentifier> Init() =>
        preferences.GetText(Type.ToString()).Length > 0 ? await Login() : UserIdentifier.EmptyIdentifier;

    /// <summary>The next start logs nobody in.</summary>
    protected void Forget() => preferences.Delete(Type.ToString());
}
