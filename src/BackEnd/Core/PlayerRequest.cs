using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Utilities;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;

namespace QVX.BackEnd;

/// <summary>A player's request, and the operations that its handler may perform on the player. Holds the player's lock until it ends.</summary>
public sealed class PlayerRequest
{
    private const string Sender = "back end";

    private readonly StoredPlayer _player;
    private readonly List<AggregateEventEnvelop> _events = [];
    private readonly List<Action> _afterwards = [];

    internal PlayerRequest(BackEndCore core, StoredPlayer player, CallContext context) => (Core, _player, Context) = (core, player, context);

    public BackEndCore Core { get; }
    public CallContext Context { get; }
    public string PlayerId => _player.Id;
    public DateTime Now => _player.Clock.Now;
    public PlayerRecord Record => _player.Record;
    public long Version => _player.Version;
    public bool HasGame => _player.Game!.State is not null;

    /// <exception cref="RefusedException">The player has no game yet.</exception>
    public GameContext Game => _player.Game!.State ?? throw new RefusedException("The player has no game yet.");

    public GameBalance Balance => Game.GameBalance;

    internal IServerTimeProvider Clock => _player.Clock;
    internal GameAggregate Aggregate => _player.Game!;
    internal bool IsChanged { get; private set; }

    /// <summary>Marks the player to be saved with the request. Call it after changing the <see cref="Record"/>.</summary>
    public void Save() => IsChanged = true;

    /// <summary>Checks the player id in calls that repeat their caller's id.</summary>
    public void RequireOwnId(string? playerId)
    {
        if (playerId != PlayerId) throw new RefusedException("The player id in the call is not the caller's.");
    }

    /// <summary>Adds an action that runs once the player is saved and unlocked.</summary>
    public void Afterwards(Action action) => _afterwards.Add(action);

    /// <summary>Executes a command of the back end here and, by its event, on the player's client.</summary>
    /// <returns>The command as it was executed; null when its check refuses it, and then nothing has changed.</returns>
    public TCommand? Run<TCommand>(TCommand command) where TCommand : Command
    {
        command.GameTime = Now;
        if (command is InboxCommand message)
        {
            message.Id ??= RandomSource.NewId();
            message.Sender ??= Sender;
            message.Time = Now;
        }

        // Executes the deserialized command here as well, so that no copy of the state depends on members that are not serialized.
        var payload = Serializer.ToBinary(new GameCommandExecutedEvent { CommandExecuted = command, AggregateAddress = PlayerId });
        var copy = Serializer.FromBinary<GameCommandExecutedEvent>(payload)!;
        if (!copy.CommandExecuted.Check(Game)) return null;

        Apply(copy, payload);
        return (TCommand)copy.CommandExecuted;
    }

    /// <summary>Checks a command without executing it. Returns it with the values that its check has computed; null when it is refused.</summary>
    public TCommand? Preview<TCommand>(TCommand command) where TCommand : Command
    {
        command.GameTime = Now;
        return command.Check(Game) ? command : null;
    }

    /// <summary>Applies an event here and on the player's client.</summary>
    public void Raise(IAggregateEvent<GameAggregate> evt) => Apply(evt, Serializer.ToBinary(evt));

    /// <summary>Makes the client reload the state after a direct change, for which no command or event exists.</summary>
    public void ReloadClient() => Raise(new GameContextInitialized(null, null));

    /// <summary>
    /// Tells an earlier client of the player that they have signed in elsewhere. It may have missed the event of that, for example while the
    /// back end was restarted.
    /// </summary>
    internal void AnnounceSession()
    {
        if (HasGame) Raise(new OrvaneStateUpdated(Game.OrvanePlayerState), null, Record.SessionId);
    }

    /// <param name="commandId">The id of the client's own command, which the client has already executed.</param>
    internal void Raise(IAggregateEvent<GameAggregate> evt, string? commandId, string? sessionId) => Apply(evt, Serializer.ToBinary(evt), commandId, sessionId);

    internal void Begin(GameContext game) => _player.Begin(game);

    /// <summary>Returns the events to publish after a save, and clears them.</summary>
    internal AggregateEventEnvelop[] TakeEvents()
    {
        IsChanged = false;
        AggregateEventEnvelop[] events = [.. _events];
        _events.Clear();
        return events;
    }

    internal void RunAfterwards()
    {
        foreach (var action in _afterwards)
        {
            try
            {
                action();
            }
            catch (Exception e)
            {
                Log.Error(e); // the request itself has succeeded
            }
        }
    }

    private void Apply(IAggregateEvent<GameAggregate> evt, byte[] payload, string? commandId = null, string? sessionId = null)
    {
        Save();
        Aggregate.Apply(evt);
        _events.Add(new AggregateEventEnvelop
        {
            Id = RandomSource.NewId(),
            AggregateAddress = PlayerId,
            SessionId = sessionId ?? "",
            SequenceNumber = ++_player.Version,
            Type = evt.GetType().FullName,
            Timestamp = new DateTimeOffset(Now).ToUnixTimeMilliseconds(),
            CommandId = commandId ?? "",
            Payload = payload,
        });
    }
}
