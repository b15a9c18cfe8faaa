using Newtonsoft.Json;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Serialization;
using static QVX.Tests.State.TestBalance;

namespace QVX.Tests.State;

public class CommandExecutorTests
{
    private readonly TestGame _game = new();

    public static TheoryData<IChecksumCalculator> Calculators => [new JsonChecksumCalculator(), new Md5ChecksumCalculator()];

    [Fact]
    public void CommandsRunStrictlyInTheirSequence()
    {
        var executor = new CommandExecutor(_game.Context, new JsonChecksumCalculator());
        _game.Player.LastSequenceNumber = 5;

        Assert.True(executor.ExecuteClientCommand(Step(5, "old")));
        Assert.Throws<FutureCommandException>(() => executor.ExecuteClientCommand(Step(7, "early")));
        Assert.True(executor.ExecuteClientCommand(Step(6, "next")));
        Assert.False(executor.ExecuteClientCommand(Step(7, "next")));
        Assert.Equal((6, "next"), (_game.Player.LastSequenceNumber, Assert.Single(_game.Player.TutorialSteps)));

        var batch = new[] { Step(6, "next"), Step(7, "a"), Step(8, "a"), Step(9, "b") };
        Assert.Contains("8 - ", Assert.Throws<CheckCommandException>(() => executor.ExecuteServerBatch(batch)).Message);
        Assert.Equal(["next", "a"], _game.Player.TutorialSteps);
        Assert.True(executor.ExecuteAdminCommand(Step(99, "admin")));
        Assert.Equal(7, _game.Player.LastSequenceNumber);
    }

    [Fact]
    public void AClientCannotGiveItselfMoney()
    {
        var executor = new CommandExecutor(_game.Context, new JsonChecksumCalculator());
        Assert.False(executor.ExecuteClientCommand(new InboxAddItemsCommand([Of(Soft, 1_000_000)], "id", "test") { SequenceNumber = 1 }));
        Assert.Equal((100, 0), (_game.Context.Inventory.GetAmount(Soft), _game.Player.LastSequenceNumber));
    }

    [Theory, MemberData(nameof(Calculators))]
    public void ACopyWithOtherChangesIsDetected(IChecksumCalculator calculator)
    {
        var client = new TestGame();
        client.Context.PlayerContext.Player = _game.Context.PlayerContext.Player;
        var (here, there) = (new CommandExecutor(_game.Context, calculator), new CommandExecutor(client.Context, calculator));

        var command = new PlayerSelectCarCommand(TestGame.CarId) { SequenceNumber = 1 };
        Assert.True(there.ExecuteClientCommand(command));
        Assert.NotEmpty(command.Checksum!);
        _game.Player.LastSequenceNumber = 0;
        command.DirtyObjects.Clear();
        Assert.True(here.ExecuteClientCommand(command));

        _game.Car.CarStatistics.Mileage = 3;
        (_game.Player.LastSequenceNumber, command.SequenceNumber) = (1, 2);
        command.DirtyObjects.Clear();
        var error = Assert.Throws<CheckCommandException>(() => here.ExecuteClientCommand(command));
        Assert.EndsWith(calculator is Md5ChecksumCalculator
            ? "Checksum: [car:State different]"
            : "Checksum: [CarStatistics.Mileage:differs expected=3, actual=0]", error.Message);
    }

    [Fact]
    public void ACommandCanChange25Objects()
    {
        var executor = new CommandExecutor(_game.Context, new Md5ChecksumCalculator());
        Assert.True(executor.ExecuteClientCommand(new Sweep(25) { SequenceNumber = 1 }));
        var error = Assert.Throws<CheckCommandException>(() => executor.ExecuteClientCommand(new Sweep(26) { SequenceNumber = 2 }));
        Assert.EndsWith("DirtyObjects: 26 > 25", error.Message);
    }

    [Fact]
    public void ChecksumsShowWhichObjectsAndMembersDiffer()
    {
        const string expected = """{"car":"{\"a\":[1],\"b\":2}","gone":"{}"}""", actual = """{"car":"{\"a\":[1,5]}","new":"{}"}""";
        Assert.Equal("[a[1]:extra key;b:key missing;gone:key missing;new:extra key]",
            new JsonChecksumCalculator().Check(expected, actual).ToPrettyString());
        Assert.Throws<FormatException>(() => new Md5ChecksumCalculator().Check(expected, actual));
    }

    private static Command Step(long number, string name) => new PlayerFinishTutorialCommand(name) { SequenceNumber = number };

    [ClientCommand]
    private sealed class Sweep(int count) : Command
    {
        [JsonProperty] private int _count = count;

        protected override void Execute()
        {
            for (var i = 0; i < _count; i++) MarkDirty(Context.Cars[0]);
        }
    }
}
