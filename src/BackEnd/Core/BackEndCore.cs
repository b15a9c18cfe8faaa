using System.Collections.Concurrent;
using Newtonsoft.Json;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Remote;
using QVX.Cloud.Shared.Remote.Serializer;
using QVX.SerializationData.Balance.Impl;

namespace QVX.BackEnd;

/// <summary>
/// The back end: stores the players, validates their requests and publishes events to them. It runs inside the game or in a
/// process of its own; both pass the same bytes to <see cref="Call"/>. Thread-safe.
/// </summary>
public sealed class BackEndCore : IDisposable
{
    private const int MaxPayload = 1 << 20;

    private static readonly IMethodSerializer Wire = RemoteProtocol.CreateRemoteSerializer();

    /// <summary>How long a command may take and still count for the day on which it was given. A client repeats a lost call after ten seconds.</summary>
    internal static readonly TimeSpan MaxTransitTime = TimeSpan.FromSeconds(15);

    internal static readonly TimeSpan TickInterval = TimeSpan.FromMilliseconds(250);

    private readonly StateArchive _archive;
    private readonly MonotonicClock _clock;
    private readonly PlayerStore _players;
    private readonly ITimer _tickTimer;

    public BackEndCore(BackEndSetup setup)
    {
        Setup = setup;
        _archive = new StateArchive(setup.Files, setup.Time);
        _clock = new MonotonicClock(setup.Time);
        _players = new PlayerStore(setup, _archive, _clock);
        Events = new EventLog(setup.Time);
        City = new City(_archive, city => ClockRepair.ClampFutureTimes(city, Now, setup.Balance.Get<GameBalance>().ClubSettings));
        ChatLog = new SharedFile<ChatFile>(_archive, "chat", chat => ClockRepair.ClampFutureTimes(chat, Now));
        UnsettledDuels = new SharedFile<DuelsFile>(_archive, "duels", _ => { });
        MigrateCityFile();
        RetryQueue = new RetryQueue(this);
        PublicCars = new PublicCars(this);
        Leaderboards = new Leaderboards(this);
        Clubs = new Clubs(this);
        Chat = new ChatRooms(this);
        Duels = new Duels(this);
        LocalPlayers = new LocalPlayers(this, _archive);
        _tickTimer = setup.Time.CreateTimer(_ => Tick(), null, TickInterval, TickInterval);
    }

    public EventLog Events { get; }

    /// <summary>Problems with stored files since the start.</summary>
    public IReadOnlyCollection<Notice> Notices => _archive.Notices;

    /// <summary>The client id of the process itself, which may act for any player.</summary>
    public string Owner => Clients.Owner;

    public LocalPlayers LocalPlayers { get; }

    public DateTime Now => _clock.Read();

    public Version AppVersion => Setup.AppVersion;

    /// <summary>Regions where races can run: only this machine.</summary>
    public static IReadOnlyList<string> RaceServerRegions { get; } = ["local"];

    internal BackEndSetup Setup { get; }
    internal City City { get; }
    internal SharedFile<ChatFile> ChatLog { get; }
    internal SharedFile<DuelsFile> UnsettledDuels { get; }
    internal RetryQueue RetryQueue { get; }
    internal PublicCars PublicCars { get; }
    internal Leaderboards Leaderboards { get; }
    internal Clubs Clubs { get; }
    internal ChatRooms Chat { get; }
    internal Duels Duels { get; }
    internal Clients Clients { get; } = new();

    /// <summary>The PKCE pairs of players who are linking an account, by player id. The verifiers are secret.</summary>
    internal ConcurrentDictionary<string, (string Challenge, string Verifier)> SignInCodes { get; } = [];

    public void Dispose()
    {
        _tickTimer.Dispose();
        RetryQueue.Tick(DateTime.MaxValue); // last attempt
        try
        {
            ChatLog.Flush();
            UnsettledDuels.Flush();
            City.Flush();
        }
        catch (IOException e)
        {
            Log.Error(e); // what was not saved yet can be rebuilt
        }
    }

    /// <summary>Answers a call. Never throws: errors are returned in the answer.</summary>
    public FunctionAnswer Call(string function, CallContext context, ReadOnlyMemory<byte> payload)
    {
        try
        {
            var (invoker, call) = Read(function, payload);
            return invoker.Invoke(this, context, call);
        }
        catch (RefusedException refusal)
        {
            return Fail(FunctionAnswer.Refused, refusal);
        }
        catch (Exception e)
        {
            Log.Error(e);
            // The message may name files of this machine, which only its owner may see.
            return Fail("Unhandled", context.Client == Owner ? e : new InvalidOperationException("Internal error; see the back end's log."));
        }
    }

    /// <inheritdoc cref="PlayerIds.FromInternal"/>
    internal string? FindPlayerId(string? internalId) =>
        internalId is not null && City.Read(city => city.Readmitted.GetValueOrDefault(internalId)) is { } readmitted ? readmitted : PlayerIds.FromInternal(internalId);

    /// <summary>Whether another player's client is online, that is, polling for events.</summary>
    internal bool IsAnotherPlayerOnline(string playerId) => Events.IsAnybodyListening(queue => ChatRooms.GetQueueOwner(queue) != playerId);

    /// <summary>Runs work on a player while holding their lock, then saves the changes and publishes their events.</summary>
    /// <param name="givenAt">When the player sent a command that is valid for one day only.</param>
    internal T RunForPlayer<T>(string playerId, CallContext context, Func<PlayerRequest, T> work, DateTime? givenAt = null)
    {
        PlayerRequest request = null!;
        var result = _players.Use(playerId, player =>
        {
            request = new PlayerRequest(this, player, context);
            try
            {
                if (request.HasGame)
                {
                    if (request.Game.TimeManager.Update()) request.Save(); // so that SavedAt is later than the end of every finished job
                    // The clock was set back, which has restarted running jobs. Unless this is saved, they restart on every load.
                    if (player.IsJustRead && player.SavedAt > request.Now) request.Save();
                    CatchUp.Run(request);
                    if (player.IsJustRead) CatchUp.Compare(request);
                    player.IsJustRead = false;
                }
                Commit(player, request);
                // A command sent just before midnight still counts, unless the player's next day has already begun. Only the work itself
                // runs at the earlier time, so that a season that has just ended is not settled twice.
                if (givenAt is { } given && given.Date == player.Record.MissionsDay && given.Date < request.Now.Date && request.Now - given < MaxTransitTime)
                    player.Clock.Now = given;
                var result = work(request);
                Commit(player, request);
                return result;
            }
            catch (Exception e) when (request.IsChanged || e is not RefusedException)
            {
                player.Drop();
                throw;
            }
        });
        request.RunAfterwards();
        return result;
    }

    /// <summary>Saves the player, then publishes the events: none is sent for a change that was not saved.</summary>
    private void Commit(StoredPlayer player, PlayerRequest request)
    {
        if (!request.IsChanged || !request.HasGame) return;
        _players.Save(player);
        foreach (var envelope in request.TakeEvents()) Events.Append(player.Id, envelope);
    }

    /// <summary>Moves what older versions kept in the city's file into separate files. The city is saved last, so that nothing is lost in between.</summary>
    private void MigrateCityFile()
    {
        var (rooms, outcomes) = City.Read(city => (city.Rooms, city.Outcomes));
        if (rooms is null && outcomes is null) return;
        ChatLog.ChangeAndSaveLater(Now, chat =>
        {
            foreach (var (room, messages) in rooms ?? []) chat.Rooms.TryAdd(room, messages);
        });
        UnsettledDuels.ChangeAndSaveLater(Now, duels =>
        {
            foreach (var (matchId, outcome) in outcomes ?? []) duels.Outcomes.TryAdd(matchId, outcome);
        });
        try
        {
            ChatLog.Flush();
            UnsettledDuels.Flush();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error(e); // the disk may be full: the city's file keeps everything until the next start
            return;
        }
        City.ChangeAndSaveLater(Now, city => { (city.Rooms, city.Outcomes) = (null, null); });
    }

    private static (CallInvoker Invoker, object Call) Read(string function, ReadOnlyMemory<byte> payload)
    {
        if (payload.Length > MaxPayload) throw new RefusedException($"The call has {payload.Length} bytes; the limit is {MaxPayload}.");
        object? call;
        try
        {
            call = Wire.Deserialize<object>(new MemoryStream(payload.ToArray(), writable: false));
        }
        catch (Exception e) when (e is JsonException or System.Runtime.Serialization.SerializationException or FormatException or ArgumentException or OverflowException)
        {
            throw new RefusedException($"The call cannot be read: {e.Message}");
        }
        return call is not null && CallInvoker.All.TryGetValue(call.GetType(), out var invoker) && BackEndFunction.Answers(function, call)
            ? (invoker, call)
            : throw new RefusedException($"The function {function} does not answer this type of call.");
    }

    /// <summary>Serializes an error with its type name. Otherwise a client that reads only the payload would take it for an empty, successful answer.</summary>
    private static FunctionAnswer Fail(string kind, Exception e) =>
        new(Wire.SerializeAsArray(new LambdaError((e as RefusedException)?.Reason ?? e.GetType().Name, e.Message)), kind);

    private void Tick()
    {
        try
        {
            _players.ForgetIdle();
            Duels.Tick(Now); // first, because the others throw when the disk is full
            RetryQueue.Tick(Now);
            ChatLog.Tick(Now);
            UnsettledDuels.Tick(Now);
            City.Tick(Now);
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
    }
}
