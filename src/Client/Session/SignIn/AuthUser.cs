using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared;
using QVX.UI;
using Vantra;
using YK.Auth;
using YK.Auth.Core;
using YK.Auth.Google;

namespace QVX.Server;

/// <summary>The result of signing in with a platform's identity.</summary>
public enum ResultLinkPlatform
{
    NewLink = 0,
    ExistLink = 1,

    /// <summary>The identity belongs to another user, who is now signed in.</summary>
    SwitchUser = 2,
}

/// <summary>Manages the sign-in: the user of this device, and the accounts linked to that user.</summary>
public sealed partial class AuthUser
{
    private readonly ServerData _server;
    private readonly AuthManager _manager;
    private LocalUserId? _user;
    private Task _update = Task.CompletedTask;

    internal AuthUser(ServerData server, Preferences preferences)
    {
        _server = server;
        _manager = new(new RemoteUserIdResolver(server), CreateProviders(preferences), preferences, stored => FindLocalUserId(stored));
        DeepLinkData.OnIdentityAuthCode += OnDeepLinkAuthUser;
    }

    /// <summary>Clears the screens and returns to the title page. Set at the start of the game.</summary>
    public Func<Task> GoToLogin { get; set; } = static () => Task.CompletedTask;

    /// <summary>Finds the local player when the stored id is missing, or belongs to a player of another back end. Null keeps the stored id.</summary>
    public Func<string, Task<string?>> FindLocalUserId { get; set; } = static _ => Task.FromResult<string?>(null);

    /// <summary>Null before the sign-in.</summary>
    public LocalUserId? User => _user;

    /// <summary>The secret id that signs the user in.</summary>
    public string? InternalUserId => _user?.ID;

    public IReadOnlyList<AuthProviderType> Providers => _manager.GetAvailablePlatforms();

    /// <summary>The publisher account. Null before the sign-in.</summary>
    public OrvaneAccount? OvAccount => Services.User.GameContext?.OrvaneAccount;

    /// <summary>By which Google knows the game.</summary>
    public static string GoogleWebId => AppConfig.Config.GoogleWebId;

    public bool CanSignInGooglePlayGames => Providers.Contains(GetDefaultPlatformProvider()) && !_manager.GetLoggedInPlatforms().Contains(GetDefaultPlatformProvider());

    private static AuthProviderType GetDefaultPlatformProvider() => AuthProviderType.GooglePlayGames;

    private static string PlayerId => Services.User.GameContext?.PlayerId ?? "";

    /// <summary>Creates the providers that this device supports: on a desktop none, and none is offered.</summary>
    private static IEnumerable<IAuthProvider> CreateProviders(Preferences preferences)
    {
        if (Services.Find<IPlayGames>() is { } games) yield return new GooglePlayGamesAuthProvider(games, preferences);
        if (Services.Find<IGoogleSignIn>() is { } google) yield return new GoogleAuthProvider(google, GoogleWebId, preferences);
    }

    /// <summary>Signs in, unless a player is already signed in.</summary>
    public async Task WaitAuthorization()
    {
        Log.Debug("Create authentication service...");
        await Init();
        if (Services.User.IsReady) return;
        _user = await _manager.GetUser();
        await UpdateUser();
    }

    public async Task Init()
    {
        await _server.AutoInitContext();
        await _manager.Init();
        if (_manager.CountLoggedInPlatforms > 0 || !Providers.Contains(GetDefaultPlatformProvider())) return;
        Log.Debug("Auto login initialization...");
        await AddLogin(GetDefaultPlatformProvider());
    }

    /// <summary>
    /// Loads the player of the user who is signed in by then. One load runs at a time: the game may be restarted after an error while a
    /// sign-in or sign-out is still on its way.
    /// </summary>
    public Task UpdateUser() => _update = LoadAfter(_update);

    private async Task LoadAfter(Task update)
    {
        await update.TryExecute();
        var user = _user ?? throw new InvalidOperationException("The back end does not know this user id.");
        Log.Debug($"Auth linked: {string.Join(',', user.PlatformUsers.Select(identity => identity.ProviderType))}");
        await Services.User.InitForUser(user.ID);
        await SyncOrvaneAccount();
    }

    /// <summary>Loads what has changed with the user's accounts. Meanwhile, the player can play on.</summary>
    private async Task ReloadUser()
    {
        await Services.User.ReloadUser();
        await SyncOrvaneAccount();
    }

    /// <summary>Signs in with a platform, and links it or switches to the user whom it belongs to.</summary>
    public async Task AddLogin(AuthProviderType platform)
    {
        var identity = await GetUserIdentifier(platform);
        if (identity.IsEmpty) return;
        if (await AddPlatform(identity) != ResultLinkPlatform.SwitchUser)
        {
            await ReloadUser();
            return;
        }
        await UpdateUser();
        await GoToLogin();
    }

    /// <summary>Logs in with a platform. Never throws: on an error, returns the empty identity.</summary>
    public async Task<UserIdentifier> GetUserIdentifier(AuthProviderType platform)
    {
        try
        {
            return await _manager.Login(platform);
        }
        catch (Exception e)
        {
            Log.Error($"Auth social login user for platform: {platform}!\n{e}");
            return UserIdentifier.EmptyIdentifier;
        }
    }

    public async Task<ResultLinkPlatform> AddPlatform(UserIdentifier identifier)
    {
        var owner = await _manager.GetUserByPlatform(identifier);
        if (owner is null)
        {
            _user = await _manager.ApplyPlatformToUser(identifier);
            Log.Debug($"Linked new platform for login: {identifier.ProviderType}: {identifier.Identifier}");
            return ResultLinkPlatform.NewLink;
        }
        if (owner.ID == await _manager.GetInternalUserId())
        {
            _user = await _manager.GetUser();
            Log.Debug($"Login for linked platform user: {identifier.ProviderType}: {identifier.Identifier}");
            return ResultLinkPlatform.ExistLink;
        }
        _user = await _manager.SwitchUser(owner.ID);
        Log.Debug($"Restore user data by platform login: {identifier.ProviderType}: {identifier.Identifier}");
        return ResultLinkPlatform.SwitchUser;
    }

    /// <summary>Switches to another user and links the platform's login to that user.</summary>
    /// <inheritdoc cref="AuthManager.SwitchUser"/>
    public async Task<LocalUserId?> SwitchAndPlatformResignUser(string internalUserId, bool keepsGuest = false)
    {
        await _manager.GetUser(internalUserId); // throws before anything is changed
        if (!SceneLoader.IsFirstScene && !Preloader.Exist()) await SplashScreen.Open(); // covers pages that show the current player
        var identity = Providers.Contains(GetDefaultPlatformProvider()) ? await GetUserIdentifier(GetDefaultPlatformProvider()) : UserIdentifier.EmptyIdentifier;
        // Not awaited: the queue keeps the order, so the identity is unlinked before it is linked again.
        if (!identity.IsEmpty && await _manager.GetUserByPlatform(identity) is not null) _manager.Logout(GetDefaultPlatformProvider()).Forget();
        _user = await _manager.SwitchUser(internalUserId, keepsGuest);
        if (!identity.IsEmpty) _user = await _manager.ApplyPlatformToUser(identity);
        await UpdateUser();
        await GoToLogin();
        return _user;
    }

    public async void Logout(AuthProviderType platform)
    {
        _manager.Logout(platform).Forget();
        if (_user?.PlatformUsers.Find(identity => identity.ProviderType == platform) is { } linked) _user.PlatformUsers.Remove(linked);
        Log.Debug($"Logout from platform: {platform}");
        await ReloadUser();
    }
}
