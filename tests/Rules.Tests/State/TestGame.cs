using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl.Items;

namespace QVX.Tests.State;

/// <summary>A player with a car, in a configuration with round numbers.</summary>
public sealed class TestGame : PlayedGame
{
    public const string CarId = "car";

    public TestGame() : this(new TestBalance()) { }

    private TestGame(TestBalance balance) : base(balance.Database)
    {
        Balance = balance;
        AddCar(CarId, "boxer");
        Player.SelectedCarId = CarId;
    }

    public TestBalance Balance { get; }
    public CarState Car => Context.Cars[0].State;

    /// <summary>Checks a table row: a command for a certain state, and everything that it changes there.</summary>
    public static void Expect(string name, Func<TestGame, Command> command, string changes)
    {
        var game = new TestGame();
        var actual = game.Run(command(game));
        if (actual != changes) Assert.Fail($"{name}\nExpected: {changes}\n  Actual: {actual}");
    }

    public TestGame Hold(Item item, decimal amount)
    {
        SetAmount(item, amount);
        return this;
    }

    public CarStateObject AddCar(string id, string model, bool isTokenized = false) => Context.AddCar(id, 0, new CarState(model, isTokenized, ""));
}
