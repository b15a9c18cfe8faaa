using System.Reflection;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Items;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Items;

namespace QVX.Tests.State;

/// <summary>A new player with a car, on a clock that only tests move.</summary>
public sealed class TestGame : IServerTimeProvider
{
    public const string PlayerId = "6f9619ff-8b86-d011-b42d-00c04fc964ff";
    public const string CarId = "car";

    public static readonly DateTime Start = new(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    private readonly GameAggregate _aggregate = new() { Address = PlayerId };

    public TestGame()
    {
        _aggregate.State = NewPlayer.Create(PlayerId, Balance.Database, this);
        Context.Rand.Reset(1);
        AddCar(CarId, "boxer");
        Player.SelectedCarId = CarId;
    }

    public TestBalance Balance { get; } = new();
    public DateTime Now { get; private set; } = Start;
    public GameAggregate Aggregate => _aggregate;
    public GameContext Context => _aggregate.State!;
    public PlayerState Player => Context.PlayerState;
    public CarState Car => Context.Cars[0].State;

    DateTime IServerTimeProvider.GetTime() => Now;

    /// <summary>One row of a table: a state with a command for it, and everything that the command changes there.</summary>
    public static void Expect(string name, Func<TestGame, Command> command, string changes)
    {
        var game = new TestGame();
        var actual = game.Run(command(game));
        if (actual != changes) Assert.Fail($"{name}\nExpected: {changes}\n  Actual: {actual}");
    }

    /// <summary>Sends the command through both steps, as bytes, and tells what it changed: <c>"soft 90 | hard 9"</c>, or <c>"refused"</c>.</summary>
    public string Run(Command command)
    {
        var before = StateChanges.Describe(Context.StateSnapshot);
        try
        {
            var evt = _aggregate.Execute(Copy(command));
            Assert.True(evt.IsCompletedSuccessfully || evt.IsFaulted);
            Assert.Equal(before, StateChanges.Describe(Context.StateSnapshot));
            _aggregate.Apply(Copy((GameCommandExecutedEvent)evt.GetAwaiter().GetResult()!));
        }
        catch (TargetInvocationException e) when (e.InnerException is InvalidOperationException)
        {
            Assert.Equal(before, StateChanges.Describe(Context.StateSnapshot));
            return "refused";
        }
        Assert.All(Player.Inventory.Items, amount => Assert.True(amount.Amount >= 0));
        return string.Join(" | ", StateChanges.Between(before, StateChanges.Describe(Context.StateSnapshot)));
    }

    public void Pass(TimeSpan time)
    {
        Now += time;
        Context.TimeManager.Update();
    }

    /// <summary>Ends the game and starts it again some time later.</summary>
    public void Reload(TimeSpan away = default)
    {
        Now += away;
        _aggregate.State = new GameContext(Copy(Context.StateSnapshot), Balance.Database, this);
    }

    public TestGame Hold(Item item, decimal amount)
    {
        Context.Inventory.AddItem(new ItemAmount(item, amount - Context.Inventory.GetAmount(item)), ItemSourceType.Admin, "test");
        return this;
    }

    public CarStateObject AddCar(string id, string model, bool isTokenized = false) => Context.AddCar(id, 0, new CarState(model, isTokenized, ""));

    private static T Copy<T>(T record) where T : IBinarySerializable => Serializer.FromBinary<T>(Serializer.ToBinary(record))!;
}
