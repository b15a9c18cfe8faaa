using Balance;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Items;

namespace QVX.Tests.Session;

/// <summary>Two copies of a player, whose changes are exchanged in any order.</summary>
public sealed class PlayerCopyTests : IServerTimeProvider
{
    private const string Id = "0f1d8f3e-6a4b-4a55-9d5e-2f4f4b1b7c11";

    private static readonly string[] Steps = ["garage", "race", "shop"];
    private static readonly BalanceDatabase Balance = TestContent.Balance;

    DateTime IServerTimeProvider.GetTime() => new(2031, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    [Fact]
    public void BothCopiesEndUpEqualWhateverTheOrder()
    {
        for (var seed = 0; seed < 2_000; seed++)
        {
            var world = new World(new System.Random(seed), this);
            for (var i = 0; i < 16; i++) world.DoAnything();
            world.ComeToRest();
            Assert.True(world.IsSame, $"The copies differ after order {seed}.");
        }
    }

    /// <summary>A back end and a client, with a queue of calls and one of events between them.</summary>
    private sealed class World
    {
        private readonly System.Random _random;
        private readonly GameAggregate _core;
        private readonly PlayerCopy _client;
        private readonly Queue<Action> _calls = [];
        private readonly Queue<Action> _answers = [];
        private readonly Queue<AggregateEventEnvelop> _events = [];
        private long _version;
        private bool _isLoading;

        public World(System.Random random, IServerTimeProvider time)
        {
            _random = random;
            _core = new() { Address = Id, State = NewPlayer.Create(Id, Balance, time) };
            _core.State.SuppressEvents = true;
            _client = new(state => new GameContext(state, Balance, time));
            _client.BeginLoad();
            _client.Replace(Snapshot());
        }

        public bool IsSame => Text(_core) == Text(_client.Game!) && _client.Applied == _version && _client.PendingCommandIds.Count == 0;

        public void DoAnything()
        {
            switch (_random.Next(7))
            {
                case 0 or 1: Play(AnyCommand()); break;
                case 2: Run(AnyCommand(), ""); break;
                case 3: Run(new InboxAddItemsCommand([new ItemAmount(Coins, 1 + _random.Next(5))], "", ""), ""); break;
                case 4: Next(_calls); break;
                case 5: Next(_answers); break;
                default: Receive(isLost: _random.Next(8) == 0, isReadable: _random.Next(16) > 0); break;
            }
            if (_client.IsStale) Load();
        }

        public void ComeToRest()
        {
            while (_calls.Count + _answers.Count + _events.Count > 0 || _client.IsStale)
            {
                if (_client.IsStale) Load();
                Next(_calls);
                Next(_answers);
                Receive(isLost: false);
            }
            // A lost last event is noticed with the next response, which contains its number.
            if (_client.Applied == _version) return;
            Load();
            ComeToRest();
        }

        private static Item Coins { get; } = Balance.Get<GameBalance>().Items.First(item => item.Name == "soft");

        private Command AnyCommand() =>
            _random.Next(5) == 0 ? new PlayerResetTutorialCommand() : new PlayerFinishTutorialCommand(Steps[_random.Next(Steps.Length)]);

        private void Play(Command command)
        {
            if (!_client.Game!.Check(command)) return;
            var id = Guid.NewGuid().ToString();
            var evt = new GameCommandExecutedEvent { CommandExecuted = command };
            var sent = Serializer.ToBinary(evt);
            _client.AddPending(id, sent);
            _client.Game!.Apply(evt);
            _calls.Enqueue(() =>
            {
                if (!Run(Serializer.FromBinary<GameCommandExecutedEvent>(sent)!.CommandExecuted, id)) _answers.Enqueue(() => _client.Refuse(id));
            });
        }

        private void Load()
        {
            if (_isLoading) return;
            _isLoading = true;
            _client.BeginLoad();
            _calls.Enqueue(() =>
            {
                var snapshot = Snapshot();
                _answers.Enqueue(() =>
                {
                    _isLoading = false;
                    _client.Replace(snapshot);
                });
            });
        }

        private bool Run(Command command, string commandId)
        {
            if (!_core.Check(command)) return false;
            var evt = new GameCommandExecutedEvent { CommandExecuted = command };
            _events.Enqueue(new() { SequenceNumber = ++_version, CommandId = commandId, Payload = Serializer.ToBinary(evt) });
            _core.Apply(evt);
            return true;
        }

        private void Receive(bool isLost, bool isReadable = true)
        {
            if (!_events.TryDequeue(out var envelop) || isLost) return;
            if (!isReadable) envelop.Payload = [];
            _client.Take(envelop, isReadable ? Serializer.FromBinary<IAggregateEvent>(envelop.Payload) : null);
        }

        private static void Next(Queue<Action> line)
        {
            if (line.TryDequeue(out var action)) action();
        }

        private AggregateStateSnapshot Snapshot() => new()
        {
            AggregateAddress = Id,
            Version = _version,
            State = Serializer.DeserializeFromBson<StateSnapshot>(Serializer.SerializeToBson(_core.State!.StateSnapshot)),
        };

        private static string Text(GameAggregate game) => Serializer.SerializeToJson(game.State!.StateSnapshot);
    }
}
