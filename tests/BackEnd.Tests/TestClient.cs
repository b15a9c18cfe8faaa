using System.Text.RegularExpressions;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Remote.Calls;
using QVX.Cloud.Shared.Remote.Calls.Auth;
using QVX.Cloud.Shared.Remote.Serializer;
using QVX.Serialization;
using QVX.SerializationData.Calls;

namespace QVX.Tests;

/// <summary>A minimal client, which keeps its copy of the player in sync with the back end's.</summary>
internal sealed partial class TestClient : IServerTimeProvider
{
    private static readonly IMethodSerializer Wire = RemoteProtocol.CreateRemoteSerializer();

    private readonly TestBackEnd _city;
    private readonly HashSet<string> _ownCommands = [];
    private IMessageQueue _queue = null!;

    public TestClient(TestBackEnd city, string? internalId = null, string? connection = null)
    {
        _city = city;
        InternalId = internalId ?? Guid.NewGuid().ToString();
        Connection = connection ?? Guid.NewGuid().ToString();
    }

    public string InternalId { get; }

    /// <summary>The secret of the connection.</summary>
    public string Connection { get; }

    public string SessionId { get; } = Guid.NewGuid().ToString();
    public string Id { get; private set; } = "";
    public GameAggregate Copy { get; private set; } = new();
    public GameContext Game => Copy.State!;

    /// <summary>The sequence number of the last event applied to the copy.</summary>
    public long Version { get; private set; }

    /// <summary>Whether the call for an opponent's car gets through.</summary>
    public bool AsksForRivals { get; set; } = true;

    /// <summary>All events received from the back end, in order.</summary>
    public List<IAggregateEvent> ReceivedEvents { get; } = [];

    public static TestClient SignedIn(TestBackEnd city, string? internalId = null)
    {
        var client = new TestClient(city, internalId);
        client.SignIn();
        return client;
    }

    public void SignIn()
    {
        Call(new AuthCall(null), InternalId);
        Id = Call(new GetPlayerIdCall(InternalId), InternalId).PlayerId!;
        Call(new GetVersionCall());
        _queue = _city.Core.Events.Listen(Id);
        Assert.True(Send(new RevalidateOrvaneStateCommand()).IsSuccess);
        Load();
        if (Copy.State is null)
        {
            Assert.True(Send(new InitializeGameContextCommand("")).IsSuccess);
            Assert.True(Send(new UpdateVersionCommand("1.0.0")).IsSuccess);
            Load();
        }
    }

    /// <summary>Signs in again after the back end was restarted.</summary>
    public void ContinueSession()
    {
        Call(new GetPlayerIdCall(InternalId), InternalId);
        _queue = _city.Core.Events.Listen(Id);
        Load();
        ApplyEvents();
    }

    public TResult Call<TResult>(ICall<TResult> call, string? playerId = null)
    {
        var answer = Invoke(BackEndFunction.For(call), call, new CallContext { PlayerId = playerId ?? Id, Client = Connection });
        Assert.True(answer.FunctionError is null, System.Text.Encoding.UTF8.GetString(answer.Payload));
        if (Copy.State is not null) ApplyEvents();
        return Wire.Deserialize<TResult>(new MemoryStream(answer.Payload))!;
    }

    public FunctionAnswer Invoke(string function, object call, CallContext context) =>
        _city.Core.Call(function, context, Wire.SerializeAsArray(call));

    /// <summary>Executes a command on the copy first, and then on the back end.</summary>
    public CommandExecutionResult Execute(IAggregateCommand<GameAggregate> command)
    {
        Game.TimeManager.Update();
        var executed = Copy.Execute(command).GetAwaiter().GetResult()!;
        var envelope = new AggregateCommandEnvelop(Id, command);
        var written = Wire.SerializeAsArray(envelope);
        _ownCommands.Add(envelope.CommandId);
        Copy.Apply(executed);

        var result = Send(written);
        if (result.IsSuccess) ApplyEvents();
        else Load();
        return result;
    }

    /// <param name="underWay">How long the command was on its way.</param>
    public CommandExecutionResult Send(IAggregateCommand command, string? address = null, string? commandId = null, TimeSpan underWay = default) =>
        Send(Wire.SerializeAsArray(new AggregateCommandEnvelop(address ?? Id, command)
        {
            CommandId = commandId ?? Guid.NewGuid().ToString(),
            Timestamp = (_city.Time.GetUtcNow() - underWay).ToUnixTimeMilliseconds(),
        }));

    public void Load()
    {
        var answer = Invoke(BackEndFunction.Aggregate, new AggregateLoadQuery<GameAggregate> { AggregateAddress = Id }, Context());
        Assert.Null(answer.FunctionError);
        var snapshot = Wire.Deserialize<AggregateStateSnapshot>(new MemoryStream(answer.Payload))!;
        Version = snapshot.Version;
        Copy = new GameAggregate { Address = Id };
        if (snapshot.State is StateSnapshot state) Copy.State = new GameContext(state, TestBackEnd.Balance, this) { SuppressEvents = true };
    }

    /// <summary>Applies the events received since the last call.</summary>
    public void ApplyEvents()
    {
        Game.TimeManager.Update();
        while (_queue.Receive(new CancellationToken(canceled: true)) is { IsCompletedSuccessfully: true, Result: { Count: > 0 } messages })
            foreach (var message in messages)
            {
                ApplyEvents(Serializer.FromBinary<AggregateEventEnvelop>(Convert.FromBase64String(message.Body))!);
                _queue.Delete(message);
            }
    }

    private void ApplyEvents(AggregateEventEnvelop envelope)
    {
        var evt = Serializer.FromBinary<IAggregateEvent>(envelope.Payload)!;
        if (envelope.AggregateAddress != Id)
        {
            ReceivedEvents.Add(evt);
            if (AsksForRivals && evt is PvpInitializedEvent { Success: true } duel) Invoke(BackEndFunction.Server, new FetchCarStateCall(duel.MatchedPlayerIds!.First(other => other.PlayerId != Id).CarId!), Context());
            return;
        }
        if (envelope.SequenceNumber <= Version) return;

        Assert.Equal(Version + 1, envelope.SequenceNumber);
        Version = envelope.SequenceNumber;
        ReceivedEvents.Add(evt);
        if (_ownCommands.Remove(envelope.CommandId!)) return;
        if (evt is GameContextInitialized) Load();
        else Copy.Apply((IAggregateEvent<GameAggregate>)evt);
    }

    /// <summary>Asserts that this copy equals the back end's, apart from times.</summary>
    public void AssertInSync()
    {
        var answer = Invoke(BackEndFunction.Aggregate, new AggregateLoadQuery<GameAggregate> { AggregateAddress = Id }, Context());
        ApplyEvents(); // the query may have caused new events
        Assert.Equal(Comparable(Wire.Deserialize<AggregateStateSnapshot>(new MemoryStream(answer.Payload))!.State), Comparable(Game.StateSnapshot));
    }

    DateTime IServerTimeProvider.GetTime() => _city.Time.Now;

    private CallContext Context() => new() { SessionId = SessionId, Client = Connection };

    private CommandExecutionResult Send(byte[] envelope)
    {
        var answer = _city.Core.Call(BackEndFunction.Aggregate, Context(), envelope);
        Assert.True(answer.FunctionError is null, System.Text.Encoding.UTF8.GetString(answer.Payload));
        return Wire.Deserialize<CommandExecutionResult>(new MemoryStream(answer.Payload))!;
    }

    private static string Comparable(object? state) => Ticks.Replace(Serializer.SerializeToJson(state), "a time");

    [GeneratedRegex(@"\b[0-9]{17,19}\b")]
    private static partial Regex Ticks { get; }
}
