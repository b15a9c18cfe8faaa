using QVX.Cloud.Shared.Utilities;
using Vantra;
using YK.Auth.Core;

namespace YK.Auth;

/// <summary>Keeps the id that this device signs in with, and the platforms that are logged in. Ids are secrets: none is logged.</summary>
/// <param name="recall">Receives the id in the preferences, which may be empty. Returns the id of a local player to use instead, or null.</param>
public sealed class AuthManager(IUserIdResolver idResolver, IEnumerable<IAuthProvider> authProviders, Preferences preferences, Func<string, Task<string?>> recall)
{
    public const string UserIdPrefsKey = "yk.userId";

    private const string GuestPrefsKey = "yk.guestId";
    private const string Connected = "connected";

    private readonly IAuthProvider[] _authProviders = [.. authProviders];
    private readonly Dictionary<AuthProviderType, UserIdentifier> _currentIdentifiers = [];
    private string _internalUserId = "";

    /// <summary>The guest who played here before an account signed in, and continues when it signs out; null for none.</summary>
    public string? Guest => Guests.FirstOrDefault();

    /// <summary>The latest first. There are several when an account whose game was played here was deleted: that game is then a guest's, too.</summary>
    private string[] Guests
    {
        get => preferences.GetText(GuestPrefsKey).Split(',', StringSplitOptions.RemoveEmptyEntries);
        set => preferences.Set(GuestPrefsKey, string.Join(',', value));
    }

    public int CountLoggedInPlatforms => _currentIdentifiers.Count;

    public List<AuthProviderType> GetAvailablePlatforms() => [.. _authProviders.Select(provider => provider.Type)];

    public IEnumerable<AuthProviderType> GetLoggedInPlatforms() => _currentIdentifiers.Keys;

    /// <summary>Reads the id or makes one, and logs in with the platforms of its user again.</summary>
    public async Task Init()
    {
        await GetInternalUserId();
        foreach (var provider in _authProviders)
        {
            var identity = await Restore(provider);
            Log.Debug($"Auth provider: {provider.Type}, user: [{identity}]");
            if (identity.IsEmpty) continue;
            if ((await GetUserByPlatform(identity))?.ID == _internalUserId) _currentIdentifiers[identity.ProviderType] = identity;
            else await provider.LogOut(); // it belongs to another user, or to none
        }
    }

    /// <summary>Repeats an earlier login. A player who declines can play all the same, and is asked again at the next start.</summary>
    private static async Task<UserIdentifier> Restore(IAuthProvider provider)
    {
        try
        {
            return await provider.Init();
        }
        catch (Exception e)
        {
            Log.Error($"Auth provider: {provider.Type}, no login!\n{e}");
            return UserIdentifier.EmptyIdentifier;
        }
    }

    public async Task<string> GetInternalUserId()
    {
        var stored = preferences.GetText(UserIdPrefsKey);
        _internalUserId = await recall(stored) ?? (stored.Length > 0 ? stored : RandomSource.NewId());
        // The stored id stays even if another one is used here: on another back end, it belongs to another game.
        if (stored.Length > 0) return _internalUserId;
        await idResolver.Resolve(_internalUserId);
        Store(_internalUserId);
        return _internalUserId;
    }

    public Task<LocalUserId> GetUser() => GetUser(_internalUserId);

    /// <exception cref="InvalidOperationException">The back end refuses the id.</exception>
    public async Task<LocalUserId> GetUser(string internalUserId) =>
        await idResolver.Resolve(internalUserId) ?? throw new InvalidOperationException("The back end does not know this user id.");

    public Task<LocalUserId?> GetUserByPlatform(UserIdentifier userIdentifier) => idResolver.Resolve(userIdentifier);

    public async Task<UserIdentifier> Login(AuthProviderType authProviderType)
    {
        var provider = Find(authProviderType) ?? throw new InvalidOperationException("No such platform plugin");
        var identity = await provider.Login();
        if (!identity.IsEmpty) _currentIdentifiers[identity.ProviderType] = identity;
        return identity;
    }

    public async Task Logout(AuthProviderType authProviderType)
    {
        var provider = Find(authProviderType) ?? throw new InvalidOperationException("No such platform login");
        await provider.LogOut();
        if (!_currentIdentifiers.TryGetValue(authProviderType, out var identity)) return;
        Log.Debug($"Forget platform: {authProviderType}");
        await idResolver.Forget(identity);
        _currentIdentifiers.Remove(authProviderType);
    }

    /// <summary>Links the identity to the current user.</summary>
    public async Task<LocalUserId?> ApplyPlatformToUser(UserIdentifier userIdentifier)
    {
        var linked = await idResolver.AddPlatform(_internalUserId, userIdentifier);
        AddPlatformIdentifier(userIdentifier);
        return linked;
    }

    /// <summary>Switches to another user. If the back end does not know that user, nothing changes.</summary>
    /// <param name="keepsGuest">Whether the current user returns when the other one signs out. Needed for guests, whom no account can find.</param>
    public async Task<LocalUserId> SwitchUser(string internalUserId, bool keepsGuest = false)
    {
        var user = await GetUser(internalUserId);
        Guests = [.. (keepsGuest ? Guests.Prepend(_internalUserId) : Guests).Distinct().Where(guest => guest != internalUserId)];
        _internalUserId = internalUserId;
        ClearPlatformIdentifiers();
        foreach (var identity in user.PlatformUsers) AddPlatformIdentifier(identity);
        Store(internalUserId);
        return user;
    }

    public void AddPlatformIdentifier(UserIdentifier userIdentifier)
    {
        var type = userIdentifier.ProviderType;
        preferences.Set(type.ToString(), type is AuthProviderType.GooglePlayGames or AuthProviderType.Google ? Connected : userIdentifier.Identifier);
        _currentIdentifiers[type] = userIdentifier;
    }

    public void ClearPlatformIdentifiers()
    {
        _currentIdentifiers.Clear();
        foreach (var type in Enum.GetNames<AuthProviderType>()) preferences.Delete(type);
    }

    private IAuthProvider? Find(AuthProviderType type) => Array.Find(_authProviders, provider => provider.Type == type);

    private void Store(string internalUserId)
    {
        preferences.Set(UserIdPrefsKey, internalUserId);
        preferences.Flush(); // without this id, the player is lost
    }
}
