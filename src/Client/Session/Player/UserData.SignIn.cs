using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Remote;
using Vantra;

namespace QVX;

// The sign-in.
public partial class UserData
{
    /// <summary>False when the player has used a later version of the game: this one must be updated first.</summary>
    public bool IsSatisfiedMinVersion { get; private set; } = true;

    /// <summary>Loads a user's player, who replaces the one before.</summary>
    /// <param name="internalUserId">The secret id that signs the user in.</param>
    public async Task InitForUser(string internalUserId)
    {
        SessionInfo.Initialize();
        Log.Debug($"Initializing player: {Shorten(internalUserId)}...");
        var server = Services.Server;
        var playerId = (await server.MethodExecutor.GetPlayerId(internalUserId)).PlayerId;
        if (string.IsNullOrEmpty(playerId)) throw new InvalidOperationException($"Failed to initialize player {Shorten(internalUserId)}: the back end returned no player id.");
        Log.Info($"Player {playerId}");
        Leave();
        server.Connection.SignInAgain = () => server.SignInAgain(internalUserId, playerId);
        await server.Clock.GetServerTime(); // before the player is loaded: by a wrong device clock, missions and jobs would end too early

        var begin = _time.GetTimestamp();
        Connect(server, playerId);
        try
        {
            if (!await CheckVersion(server, playerId)) return;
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
        // Callers on other threads cannot access the player anyway.
        server.Connection.WaitForEvents = number => GameLoop.IsGameThread ? Journal!.AwaitEvents(number) : Task.CompletedTask;
        InitUnlocks();
        SelectCarIfNone();
        _isInitializing = false;
        OnInitialized?.Invoke();
    }

    /// <summary>Reloads the player's state from the back end.</summary>
    public Task ReloadState() => Journal!.Load(Aggregate!.Address!);

    /// <summary>
    /// Reloads the player and refreshes all services, unless another player has signed in meanwhile. Does nothing once the player has
    /// moved to another device.
    /// </summary>
    public async Task ReloadUser()
    {
        var journal = Journal;
        if (Services.Server.IsTakenOver || Aggregate?.Address is not { } address) return;
        await LoadJournal(address);
        if (journal != Journal) return;
        SelectCarIfNone();
        OnInitialized?.Invoke();
    }

    /// <summary>Resyncs after a restart of the back end: unsaved changes are lost, and its clock may have been corrected.</summary>
    internal async Task Resync()
    {
        if (IsReady) Server.Since = DateTime.MinValue; // it has kept no messages from before the restart
        await Services.Server.Clock.GetServerTime().TryExecute(); // first: by the old time, a loaded player would have tickets that have not regenerated yet
        Journal?.MarkStale();
        if (IsReady) OnInitialized?.Invoke();
    }

    /// <summary>Loads what was bought. The purchase itself has succeeded, so errors are only logged.</summary>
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
        // With a session, this command is a sign-in, which ends the game on the player's other devices. A reload must not do that.
        var client = _isInitializing ? journal.RemoteClient : new AggregateRemoteClient<GameAggregate>(Services.Server.Connection, namesSession: false);
        await client.Execute(new(address, new RevalidateOrvaneStateCommand()));
        await journal.Load(address);
        Log.Debug($"Load user version: {GameContext?.PlayerState.Version}");
    }

    /// <summary>Removes the current player's state, and stops everything that could still arrive for that player.</summary>
    private void Leave()
    {
        if (IsReady) AsyncExecutionQueue.Flush(); // they are the current player's
        _isInitializing = IsSatisfiedMinVersion = true;
        Services.Server.Connection.WaitForEvents = static _ => Task.CompletedTask;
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
        Server = new(server.Link, _time, server.Connection.SessionId, server.Connection.TrySignInAgain, server.ResyncIfDue);
        Server.SubscribeAggregate(playerId, Journal);
        Server.OnServerEvent += OnServerEvent;
        Server.OnAnotherSessionStarted += OnAnotherSessionStarted;
        Server.InitPoll(playerId); // before the load, so that no event is missed in between
    }

    /// <summary>Stores the game's version with the player.</summary>
    /// <returns>False when the player has used a later one.</returns>
    private async Task<bool> CheckVersion(ServerData server, string playerId)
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
        if (GameContext is { PlayerState.Version.Length: > 0 }) return;
        if (GameContext is null) await AggregateClient.Execute(new(playerId, new InitializeGameContextCommand(await new IpAddressProvider().GetIpAddress())));
        await UpdateVersion(server, playerId); // also missing if the first start was interrupted here
        await Journal!.Load(playerId);
        if (GameContext is null) throw new InvalidOperationException("The back end has not created a game for the player.");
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

    /// <summary>Grants the race modes that the player has already earned in the campaign, for example before a mode existed.</summary>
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

    /// <summary>Older back ends neither select a player's first car nor another one after a sale.</summary>
    private void SelectCarIfNone()
    {
        if (Game.FindCarToSelect() is { } car) SelectCar(car.Id);
    }

    private static void OnAnotherSessionStarted(object? sender, EventArgs e)
    {
        Services.Server.Report(new ApplicationException(SessionErrors.AnotherSession));
        Services.Server.IsTakenOver = true;
    }

    /// <summary>Shortens an id for the log: enough to tell users apart, too little to sign in as one.</summary>
    private static string Shorten(string internalUserId) => internalUserId.Length > 8 ? internalUserId[..8] : internalUserId;
}
