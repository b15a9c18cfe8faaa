using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Remote;
using Vantra;

namespace QVX;

// How the player comes in.
public partial class UserData
{
    /// <summary>False when a later version of the game has played with him: this one must be updated first.</summary>
    public bool IsSatisfiedMinVersion { get; private set; } = true;

    /// <summary>Puts a user's player in the place of the one before.</summary>
    /// <param name="internalUserId">Signs him in: a secret.</param>
    public async Task InitForUser(string internalUserId)
    {
        SessionInfo.Initialize();
        Log.Debug($"Initializing player: {Shorten(internalUserId)}...");
        var server = Services.Server;
        var playerId = (await server.MethodExecutor.GetPlayerId(internalUserId)).PlayerId;
        if (string.IsNullOrEmpty(playerId)) throw new InvalidOperationException($"Failed to initialize player {Shorten(internalUserId)}: nobody knows him.");
        Log.Info($"Player {playerId}");
        Leave();
        server.Connection.SignInAgain = () => server.SignInAgain(internalUserId, playerId);
        await server.Clock.GetServerTime(); // before the player: by a device's wrong clock his missions and jobs would end too early

        var begin = _time.GetTimestamp();
        Connect(server, playerId);
        try
        {
            if (!await SettleVersion(server, playerId)) return;
            await LoadOrBegin(server, playerId);
        }
        catch (Exception e)
        {
            Log.Error(e);
            Log.Debug("User initialization failed, reloading");
            await LoadAgain(internalUserId, playerId);
        }

        Server.Since = server.Clock.GetTime() - _time.GetElapsedTime(begin);
        await Server.StartListening(playerId);
        // Whoever asks on another thread cannot look at the player anyway.
        server.Connection.EventsTaken = number => GameLoop.IsGameThread ? Journal!.AwaitEvents(number) : Task.CompletedTask;
        InitUnlocks();
        _isInitializing = false;
        OnInitialized?.Invoke();
    }

    /// <summary>Reads him anew from the back end.</summary>
    public Task ReloadState() => Journal!.Load(Aggregate!.Address!);

    /// <summary>The same, and all services look at him again. Whoever signs in meanwhile is read anyway.</summary>
    public async Task ReloadUser()
    {
        var journal = Journal;
        if (Aggregate?.Address is not { } address) return;
        await LoadJournal(address);
        if (journal == Journal) OnInitialized?.Invoke();
    }

    /// <summary>The back end has begun anew: what it had not saved is gone, and its clock may have been put right.</summary>
    internal async Task LookAgain()
    {
        if (IsReady) Server.Since = DateTime.MinValue; // it has kept no message from before
        await Services.Server.Clock.GetServerTime().TryExecute(); // first: in a player who is read by the old time, tickets are back that are not
        Journal?.Doubt();
        if (IsReady) OnInitialized?.Invoke();
    }

    /// <summary>Brings what was bought. It is the player's already: what goes wrong here is for the log.</summary>
    public async Task ReloadAfterPurchase()
    {
        for (var attempt = 0; attempt < 2; attempt++)
        {
            var reloaded = await ReloadUser().TryExecute();
            if (reloaded.IsSuccess) return;
            Log.Error(reloaded.Exception!);
        }
    }

    public virtual async Task LoadJournal(string address)
    {
        var journal = Journal!;
        await journal.RemoteClient.Execute(new(address, new RevalidateOrvaneStateCommand()));
        await journal.Load(address);
        Log.Debug($"Load user version: {GameContext?.PlayerState.Version}");
    }

    /// <summary>Nothing of him may be seen any more, and nothing more may come for him.</summary>
    private void Leave()
    {
        if (IsReady) AsyncExecutionQueue.Flush(); // they are his
        _isInitializing = IsSatisfiedMinVersion = true;
        Services.Server.Connection.EventsTaken = static _ => Task.CompletedTask;
        Services.Server.Connection.SignInAgain = null;
        Services.Server.IsTakenOver = false;
        Server?.Dispose();
        Journal?.End();
        (Journal, JournalRegistry) = (null, new());
        OnLoaded();
    }

    private void Connect(ServerData server, string playerId)
    {
        AggregateClient = new AggregateRemoteClient<GameAggregate>(server.Connection);
        Journal = new(AggregateClient, server.BalanceDatabase, server.Clock, _time);
        Journal.Loaded += OnLoaded;
        JournalRegistry.Register(playerId, Journal);
        Executor = new CommandsExecutor(JournalRegistry);
        Server = new(server.Link, _time, server.Connection.SessionId, server.Connection.TrySignInAgain, server.LookIfDue);
        Server.SubscribeAggregate(playerId, Journal);
        Server.OnServerEvent += OnServerEvent;
        Server.OnAnotherSessionStarted += OnAnotherSessionStarted;
        Server.InitPoll(playerId); // before the load, so that nothing falls between them
    }

    /// <summary>Notes the game's version with the player.</summary>
    /// <returns>False when he has played with a later one.</returns>
    private async Task<bool> SettleVersion(ServerData server, string playerId)
    {
        var answer = await server.MethodExecutor.GetVersion(playerId);
        if (!Version.TryParse(answer.Version, out var stored) || stored == server.Link.AppVersion) return true;
        if (stored > server.Link.AppVersion)
        {
            IsSatisfiedMinVersion = false;
            server.Report(new ApplicationException(SessionErrors.LowClientVersion));
            return false;
        }
        await UpdateVersion(server, playerId);
        return true;
    }

    private async Task LoadOrBegin(ServerData server, string playerId)
    {
        await LoadJournal(playerId);
        if (GameContext is not null) return;
        await AggregateClient.Execute(new(playerId, new InitializeGameContextCommand(await new IpAddressProvider().GetIpAddress())));
        await UpdateVersion(server, playerId);
        await Journal!.Load(playerId);
        if (GameContext is null) throw new InvalidOperationException("The back end has begun no game.");
    }

    private Task UpdateVersion(ServerData server, string playerId) =>
        AggregateClient.Execute(new(playerId, new UpdateVersionCommand(server.Link.AppVersion.ToString())));

    private async Task LoadAgain(string internalUserId, string playerId)
    {
        Exception? cause = null;
        try
        {
            await LoadJournal(playerId);
        }
        catch (Exception e)
        {
            cause = e;
        }
        if (GameContext is null) throw new InvalidOperationException($"Failed to initialize player {Shorten(internalUserId)}", cause);
    }

    /// <summary>Gives what the player has earned in the campaign while the game did not know it yet.</summary>
    private void InitUnlocks()
    {
        var context = Game;
        foreach (var mode in context.GameBalance.RaceModes)
        {
            if (string.IsNullOrEmpty(mode.UnlockRequired) || context.GrantedUnlocks.Contains(mode.UnlockRequired)) continue;
            if (!context.GameBalance.HasUnlockFromCampaignRace(context.PlayerState.CampaignProgress, mode.UnlockRequired)) continue;
            Execute(new GrantUnlockCommand(mode.UnlockRequired)).Forget();
            Log.Debug($"Auto grant unlock: {mode.UnlockRequired}");
        }
    }

    private static void OnAnotherSessionStarted(object? sender, EventArgs e)
    {
        Services.Server.Report(new ApplicationException(SessionErrors.AnotherSession));
        Services.Server.IsTakenOver = true;
    }

    /// <summary>Enough to tell users apart, too little to sign in as one.</summary>
    private static string Shorten(string internalUserId) => internalUserId.Length > 8 ? internalUserId[..8] : internalUserId;
}
