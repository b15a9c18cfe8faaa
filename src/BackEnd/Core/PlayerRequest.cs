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

/// <summary>One player's request: what he asks with, and all that an answer may do to his game. Nobody else has the player until it ends.</summary>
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

    /// <exception cref="RefusedException">The player has not begun yet.</exception>
    public GameContext Game => _player.Game!.State ?? throw new RefusedException("The player has no game yet.");

    public GameBalance Balance => Game.GameBalance;

    internal IServerTimeProvider Clock => _player.Clock;
    internal GameAggregate Aggregate => _player.Game!;
    internal bool IsChanged { get; private set; }

    /// <summary>Call it after a change of the <see cref="Record"/>.</summary>
    public void Save() => IsChanged = true;

    /// <summary>Some calls name their caller once more.</summary>
    public void RequireOwnId(string? playerId)
    {
        if (playerId != PlayerId) throw new RefusedException("The call names another player than its caller.");
    }

    /// <summary>Runs after the player is saved, and free for others.</summary>
    public void Afterwards(Action action) => _afterwards.Add(action);

    /// <summary>Executes a command of the back end here and, by its event, on the player's client.</summary>
    /// <returns>The command as it was executed; null when its check refuses it, and then nothing has changed.</returns>
    public TCommand? Run<TCommand>(TCommand command) where TCommand : Command
    {
        command.GameTime = Now;
        if (command is InboxCommand message)
        {
            message.Id ??= Dice.NewId();
            message.Sender ??= Sender;
            message.Time = Now;
        }

        // Every copy reads the same bytes, this one too: what a command does not store, no copy may go by.
        var payload = Serializer.ToBinary(new GameCommandExecutedEvent { CommandExecuted = command, AggregateAddress = PlayerId });
        var copy = Serializer.FromBinary<GameCommandExecutedEvent>(payload)!;
        if (!copy.CommandExecuted.Check(Game)) return null;

        Apply(copy, payload);
        return (TCommand)copy.CommandExecuted;
    }

    /// <summary>What a command would do now, with all that its check finds out; null when it refuses. Nothing changes.</summary>
    public TCommand? Preview<TCommand>(TCommand command) where TCommand : Command
    {
        command.GameTime = Now;
        return command.Check(Game) ? command : null;
    }

    /// <summary>Changes the game by an event, here and on the player's client.</summary>
    public void Raise(IAggregateEvent<GameAggregate> evt) => Apply(evt, Serializer.ToBinary(evt));

    /// <summary>Where no command or event exists for a change: the copy was changed directly, and the client must load it.</summary>
    public void TellToReload() => Raise(new GameContextInitialized(null, null));

    /// <param name="commandId">Of the client's own command, which has executed it already.</param>
    internal void Raise(IAggregateEvent<GameAggregate> evt, string? commandId, string? sessionId) => Apply(evt, Serializer.ToBinary(evt), commandId, sessionId);

    internal void Begin(GameContext game) => _player.Begin(game);

    /// <summary>The change is saved.</summary>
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
                Log.Error(e); // the player has what he asked for
            }
        }
    }

    private void Apply(IAggregateEvent<GameAggregate> evt, byte[] payload, string? commandId = null, string? sessionId = null)
    {
        Save();
        Aggregate.Apply(evt);
        _events.Add(new AggregateEventEnvelop
        {
            Id = Dice.NewId(),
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
