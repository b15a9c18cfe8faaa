using Balance;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Remote;
using QVX.Cloud.Shared.Remote.Calls;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Calls;
using QVX.Server;
using Vantra;
using YK.Auth.Core;
using AppContext = QVX.Cloud.Shared.AppContext;

namespace QVX;

/// <summary>The client's connection to the back end, one for the whole run of the game. For the game's thread only.</summary>
public sealed partial class ServerData
{
    private Func<Task<IBackEndLink>> _connect;
    private readonly Func<IBackEndLink, RemoteConnection> _open;
    private readonly UIActionInvoker _game = new();
    private Task<AppContext>? _appContext;

    /// <param name="connect">Finds the back end; after a failure it is called again.</param>
    /// <param name="queue">Null for one of its own.</param>
    /// <param name="sessionId">Null for that of this process.</param>
    /// <param name="preferences">Remember who signs in; null for those of the program.</param>
    public ServerData(
        Func<Task<IBackEndLink>> connect, TimeProvider time, RemoteMethodCallQueue? queue = null, string? sessionId = null,
        Preferences? preferences = null)
    {
        _connect = connect;
        _open = link => new(link.Functions)
        {
            Time = time,
            TimeLimit = link.TimeLimit,
            Queue = queue ?? new(),
            SessionId = sessionId ?? SessionInfo.SessionId,
            Failed = error => _game.InvokeAsync(() => OnCallFailed(error)),
        };
        AuthUser = new(this, preferences ?? AppData.Preferences);
    }

    public ServerData(IBackEndLink link, TimeProvider time) : this(() => Task.FromResult(link), time) { }

    /// <summary>Handles errors that the player must be told about.</summary>
    public Action<Exception> Report { get; set; } = ErrorHandleAgent.Error;

    /// <summary>Whether the player has signed in elsewhere. Until they return, this client's calls have no effect, and errors are not reported.</summary>
    public bool IsTakenOver { get; set; }

    /// <summary>The sign-in.</summary>
    public AuthUser AuthUser { get; }

    /// <summary>All kinds of tokens, fetched on first use.</summary>
    public AsyncValue<FetchItemsCallResult> Items { get; } = new();

    // Available once the context was built, which the start of the game waits for.
    public IBackEndLink Link => Context.Link!;
    public RemoteConnection Connection { get; private set; } = null!;
    public IMethodExecutor MethodExecutor => Context.MethodExecutor;
    public BalanceDatabase BalanceDatabase => Context.BalanceDatabase;
    public GameBalance GameBalance { get; private set; } = null!;
    public ClientServerTimeProvider Clock { get; private set; } = null!;

    private AppContext Context => _appContext is { IsCompletedSuccessfully: true } built
        ? built.Result
        : throw new InvalidOperationException("The game is not connected to the back end yet.");

    /// <summary>The back end's sign-in page; null if it has none, or is not connected yet.</summary>
    public Uri? SignInPage => _appContext is { IsCompletedSuccessfully: true } ? Link.SignInPage : null;

    /// <summary>Builds the context once for all callers. After a failure, the next call tries again.</summary>
    public Task AutoInitContext() => _appContext is null or { IsFaulted: true } ? _appContext = InitContext() : _appContext;

    /// <summary>Connects to another back end; <see cref="ReInitialization"/> then signs in there.</summary>
    public Task SetEntryPoint(Func<Task<IBackEndLink>> connect)
    {
        (_connect, _appContext) = (connect, null);
        return AutoInitContext();
    }

    /// <summary>Repeats the sign-in of the game's start, and refreshes all services.</summary>
    public async Task ReInitialization()
    {
        var isSignedIn = Services.User.IsReady;
        await AutoInitContext();
        await Link.CheckContent();
        await AuthUser.WaitAuthorization();
        if (isSignedIn) await AuthUser.UpdateUser();
        RetryRaceCalls(); // the connection is back, and a race is validated with the car as it is then
    }

    public Task<GetVersionCallResult> GetVersion() => Ask(server => server.GetVersion(PlayerId));

    public Task<LocalUserId?> Auth(string playerId, UserIdentifier identifier) => MethodExecutor.Auth(playerId, identifier);

    public Task<LocalUserId?> ForgetSocial(UserIdentifier identifier) => MethodExecutor.ForgetSocial(identifier);

    /// <returns>The name of the queue that brings the player's chat.</returns>
    public async Task<string> InitializeYkServicesConnection(string playerId) => (await MethodExecutor.ConnectToYkServices(playerId)).QueueUrl ?? "";

    private static string PlayerId => Services.User.GameContext?.PlayerId ?? "";

    private async Task<AppContext> InitContext()
    {
        try
        {
            var link = await _connect();
            Connection = _open(link);
            var context = await AppContextLoader.BuildAppContext(link, Connection);
            GameBalance = context.BalanceDatabase.Get<GameBalance>();
            Clock = new(context.MethodExecutor, Connection.Time);
            Items.From(context.MethodExecutor.FetchItems);
            return context;
        }
        catch (Exception e)
        {
            Report(e);
            throw;
        }
    }

    /// <summary>Reports a failed call, and reloads the state: the call may have been executed all the same.</summary>
    private void OnCallFailed(Exception error)
    {
        Services.User.Journal?.MarkStale();
        if (!IsTakenOver) Report(error);
    }

    private async Task<T> Ask<T>(Func<IMethodExecutor, Task<T>> question)
    {
        await AutoInitContext();
        return await question(MethodExecutor);
    }
}

public static partial class Services
{
    public static ServerData Server => Get<ServerData>();

    /// <inheritdoc cref="IBackEndLink.SignInPage"/>
    public static Uri? SignInPage => Find<ServerData>()?.SignInPage;
}
