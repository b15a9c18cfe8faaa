using System.Collections.Concurrent;
using Newtonsoft.Json;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Remote;
using QVX.Cloud.Shared.Remote.Serializer;
using QVX.SerializationData.Balance.Impl;

namespace QVX.BackEnd;

/// <summary>
/// The whole back end: keeps the players, checks what they ask for, and tells them what has happened. It runs inside the game
/// or behind a wire; both bring the same bytes to the same entry. Any thread may call it.
/// </summary>
public sealed class BackEndCore : IDisposable
{
    private const int MaxPayload = 1 << 20;

    private static readonly IMethodSerializer Wire = RemoteProtocol.CreateRemoteSerializer();
    internal static readonly TimeSpan LongestWay = TimeSpan.FromSeconds(5);
    internal static readonly TimeSpan Beat = TimeSpan.FromMilliseconds(250);

    private readonly StateArchive _archive;
    private readonly SteadyClock _clock;
    private readonly PlayerStore _players;
    private readonly ITimer _heart;

    public BackEndCore(BackEndSetup setup)
    {
        Setup = setup;
        _archive = new StateArchive(setup.Files, setup.Time);
        _clock = new SteadyClock(setup.Time);
        _players = new PlayerStore(setup, _archive, _clock);
        Events = new EventLog(setup.Time);
        City = new City(_archive, city => FutureTimes.PutRight(city, Now, setup.Balance.Get<GameBalance>().ClubSettings));
        Talk = new SharedFile<ChatFile>(_archive, "chat", chat => FutureTimes.PutRight(chat, Now));
        Settlements = new SharedFile<DuelsFile>(_archive, "duels", _ => { });
        MoveOut();
        Errands = new Errands(this);
        Garages = new Garages(this);
        Boards = new Boards(this);
        Clubs = new Clubs(this);
        Chat = new ChatRooms(this);
        Duels = new Duels(this);
        Household = new Household(this, _archive);
        _heart = setup.Time.CreateTimer(_ => Tick(), null, Beat, Beat);
    }

    public EventLog Events { get; }

    /// <summary>What happened to stored files since the start.</summary>
    public IReadOnlyCollection<Notice> Notices => _archive.Notices;

    /// <summary>The client that owns this process. Its context may name any player.</summary>
    public string Owner => Clients.Owner;

    public Household Household { get; }

    public DateTime Now => _clock.Read();

    public Version AppVersion => Setup.AppVersion;

    /// <summary>Where races can be run: on this machine.</summary>
    public static IReadOnlyList<string> RaceServerRegions { get; } = ["local"];

    internal BackEndSetup Setup { get; }
    internal City City { get; }
    internal SharedFile<ChatFile> Talk { get; }
    internal SharedFile<DuelsFile> Settlements { get; }
    internal Errands Errands { get; }
    internal Garages Garages { get; }
    internal Boards Boards { get; }
    internal Clubs Clubs { get; }
    internal ChatRooms Chat { get; }
    internal Duels Duels { get; }
    internal Clients Clients { get; } = new();

    /// <summary>Secrets of players who are linking an account, by player id.</summary>
    internal ConcurrentDictionary<string, string> CodeVerifiers { get; } = [];

    public void Dispose()
    {
        _heart.Dispose();
        Errands.Beat(DateTime.MaxValue); // the last try
        try
        {
            Talk.Flush();
            Settlements.Flush();
            City.Flush();
        }
        catch (IOException e)
        {
            Log.Error(e); // what waits to be saved can be made anew
        }
    }

    /// <summary>Never throws: what goes wrong is in the answer.</summary>
    public FunctionAnswer Call(string function, CallContext context, ReadOnlyMemory<byte> payload)
    {
        try
        {
            var (answerer, call) = Read(function, payload);
            return answerer.Answer(this, context, call);
        }
        catch (RefusedException refusal)
        {
            return Fail(FunctionAnswer.Refused, refusal);
        }
        catch (Exception e)
        {
            Log.Error(e);
            // It may name files of this machine, which are its owner's business alone.
            return Fail("Unhandled", context.Client == Owner ? e : new InvalidOperationException("The back end has failed."));
        }
    }

    /// <inheritdoc cref="PlayerIds.FromInternal"/>
    internal string? FindPlayerId(string? internalId) =>
        internalId is not null && City.Read(city => city.Readmitted.GetValueOrDefault(internalId)) is { } readmitted ? readmitted : PlayerIds.FromInternal(internalId);

    /// <summary>Another player's game is open: it asks for events all the time, whatever he does.</summary>
    internal bool IsAnybodyElseHere(string playerId) => Events.IsAnybodyListening(queue => ChatRooms.GetListener(queue) != playerId);

    /// <summary>Does something with a player's game, and saves and tells what it has changed.</summary>
    /// <param name="givenAt">When he asked for something that he has for this day only.</param>
    internal T With<T>(string playerId, CallContext context, Func<PlayerRequest, T> work, DateTime? givenAt = null)
    {
        PlayerRequest request = null!;
        var result = _players.Use(playerId, player =>
        {
            request = new PlayerRequest(this, player, context);
            // What he has claimed in a day's last moment is his, as long as the next has not begun for him.
            if (givenAt is { } given && given.Date == player.Record.MissionsDay && given.Date < request.Now.Date && request.Now - given < LongestWay) player.Clock.Now = given;
            try
            {
                if (request.HasGame)
                {
                    if (request.Game.TimeManager.Update()) request.Save(); // the file tells when what has ended by then
                    if (player.IsJustRead && player.SavedAt > request.Now) request.Save(); // a clock was put right: his jobs have begun anew, and must not do so each time that he is read
                    CatchUp.Run(request);
                    if (player.IsJustRead) CatchUp.Compare(request);
                    player.IsJustRead = false;
                }
                Commit(player, request);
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

    /// <summary>Nobody hears of a change that is not saved.</summary>
    private void Commit(StoredPlayer player, PlayerRequest request)
    {
        if (!request.IsChanged || !request.HasGame) return;
        _players.Save(player);
        foreach (var envelope in request.TakeEvents()) Events.Append(player.Id, envelope);
    }

    /// <summary>Older games kept everything in the city's file. It is saved after the others, so nothing is ever in none.</summary>
    private void MoveOut()
    {
        var (rooms, outcomes) = City.Read(city => (city.Rooms, city.Outcomes));
        if (rooms is null && outcomes is null) return;
        Talk.ChangeSoon(Now, chat =>
        {
            foreach (var (room, messages) in rooms ?? []) chat.Rooms.TryAdd(room, messages);
        });
        Settlements.ChangeSoon(Now, duels =>
        {
            foreach (var (matchId, outcome) in outcomes ?? []) duels.Outcomes.TryAdd(matchId, outcome);
        });
        City.ChangeSoon(Now, city => { (city.Rooms, city.Outcomes) = (null, null); });
    }

    private static (Answerer Answerer, object Call) Read(string function, ReadOnlyMemory<byte> payload)
    {
        if (payload.Length > MaxPayload) throw new RefusedException($"The call has {payload.Length} bytes, more than any may have.");
        object? call;
        try
        {
            call = Wire.Deserialize<object>(new MemoryStream(payload.ToArray(), writable: false));
        }
        catch (Exception e) when (e is JsonException or System.Runtime.Serialization.SerializationException or FormatException or ArgumentException or OverflowException)
        {
            throw new RefusedException($"The call cannot be read: {e.Message}");
        }
        return call is not null && Answerer.All.TryGetValue(call.GetType(), out var answerer) && BackEndFunction.Answers(function, call)
            ? (answerer, call)
            : throw new RefusedException($"The function {function} has no such call.");
    }

    /// <summary>The document names its type: whoever reads nothing but the payload would take it for an empty answer, and so for a success.</summary>
    private static FunctionAnswer Fail(string kind, Exception e) =>
        new(Wire.SerializeAsArray(new LambdaError((e as RefusedException)?.Reason ?? e.GetType().Name, e.Message)), kind);

    private void Tick()
    {
        try
        {
            _players.ForgetIdle();
            Duels.Beat(Now); // first: a full disk stops the others
            Errands.Beat(Now);
            Talk.Beat(Now);
            Settlements.Beat(Now);
            City.Beat(Now);
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
    }
}
