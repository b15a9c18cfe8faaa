using System.Reflection;
using Balance;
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

/// <summary>A player's game, on a clock that is advanced by tests.</summary>
public class PlayedGame : IServerTimeProvider
{
    public const string PlayerId = "6f9619ff-8b86-d011-b42d-00c04fc964ff";

    public static readonly DateTime Start = new(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    private readonly BalanceDatabase _balance;

    /// <summary>Creates a new player, whose random rewards are the same in every run.</summary>
    public PlayedGame(BalanceDatabase balance)
    {
        _balance = balance;
        Aggregate.State = NewPlayer.Create(PlayerId, balance, this);
        Context.Rand.Reset(1);
    }

    /// <summary>Creates another copy of the game, as on another device.</summary>
    public PlayedGame(PlayedGame original)
    {
        (_balance, Now) = (original._balance, original.Now);
        Aggregate.State = new GameContext(Copy(original.Context.StateSnapshot), _balance, this);
    }

    public GameAggregate Aggregate { get; } = new() { Address = PlayerId };
    public DateTime Now { get; set; } = Start;
    public GameContext Context => Aggregate.State!;
    public PlayerState Player => Context.PlayerState;

    DateTime IServerTimeProvider.GetTime() => Now;

    /// <summary>Everything that is stored of the player, as lines of text.</summary>
    public string[] Describe() => StateChanges.Describe(Context.StateSnapshot);

    /// <summary>
    /// Takes the command through both steps in serialised form. Returns what it has changed, such as <c>"soft 90 | hard 9"</c>, or
    /// <c>"refused"</c>.
    /// </summary>
    public string Run(Command command, PlayedGame? otherCopy = null)
    {
        var before = Describe();
        try
        {
            var executed = Aggregate.Execute(Copy(command)).GetAwaiter().GetResult();
            Assert.Equal(before, Describe());
            Aggregate.Apply(Copy((GameCommandExecutedEvent)executed!));
        }
        catch (TargetInvocationException e) when (e.InnerException is InvalidOperationException)
        {
            Assert.Equal(before, Describe());
            return "refused";
        }
        otherCopy?.Aggregate.Apply(new GameCommandExecutedEvent { CommandExecuted = Copy(command) });
        Assert.All(Player.Inventory.Items, amount => Assert.True(amount.Amount >= 0));
        return string.Join(" | ", StateChanges.Between(before, Describe()));
    }

    public void Pass(TimeSpan time)
    {
        Now += time;
        Context.TimeManager.Update();
    }

    /// <summary>Ends the game and starts it again after some time.</summary>
    public void Reload(TimeSpan away = default)
    {
        Now += away;
        Aggregate.State = new GameContext(Copy(Context.StateSnapshot), _balance, this);
    }

    public void SetAmount(Item item, decimal amount) =>
        Context.Inventory.AddItem(new ItemAmount(item, amount - Context.Inventory.GetAmount(item)), ItemSourceType.Admin, "test");

    private static T Copy<T>(T record) where T : IBinarySerializable => Serializer.FromBinary<T>(Serializer.ToBinary(record))!;
}
