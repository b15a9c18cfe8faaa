using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Commands;
using static QVX.Tests.State.TestBalance;

namespace QVX.Tests.State;

public class GameContextTests
{
    private readonly TestGame _game = new();

    [Fact]
    public void ANewPlayerHasTheInitialItemsANameAndNoCar()
    {
        var player = NewPlayer.Create(TestGame.PlayerId, _game.Balance.Database, _game);

        Assert.Equal((100, 10, 3), (player.Inventory.GetAmount(Soft), player.Inventory.GetAmount(Hard), player.Inventory.GetAmount(Ticket)));
        Assert.Matches("^Player[0-9a-f]{6}$", player.PlayerState.Name);
        Assert.Null(player.CurrentCar);
        Assert.Equal((0, 1), (player.PlayerState.GetNextId(), player.PlayerState.GetNextId()));
    }

    [Fact]
    public void CarsAreLoadedBeforeThePlayerAndFoundById()
    {
        _game.AddCar("other", "swift");
        var context = _game.Context.PlayerContext;

        Assert.Equal([TestGame.CarId, "other", TestGame.PlayerId], context.GetObjects().Select(stored => stored.Id));
        Assert.Equal([TestGame.CarId, "other"], context.CarsIds);
        Assert.Equal((0, new Version(0, 0, 0, 0), "car"), (context.Cars[1].UpdateNumber, context.Cars[1].Version, context.Cars[1].Type));
        Assert.Null(context.GetObjectById("OTHER"));
        Assert.Throws<ArgumentException>(() => StateObject.CreateObject<PlayerStateObject>("id", "id", _game.Car));
        Assert.Throws<NotSupportedException>(() => StateObject.CreateObject<StateObject>("id", "id", _game.Car));
    }

    [Fact]
    public void TimersRunOnceStartingWithTheNewestEvenIfOthersFail()
    {
        var (time, ran) = (_game.Context.TimeManager, new List<string>());
        object a = new(), b = new(), c = new();
        time.AddTimer(a, _game.Now.AddMinutes(1), () => ran.Add("a"));
        time.AddTimer(b, _game.Now.AddMinutes(1), () => { ran.Add("b"); time.AddTimer(b, _game.Now, () => ran.Add("b again")); });
        time.AddTimer(c, _game.Now.AddMinutes(1), () => throw new InvalidOperationException("timer"));
        time.AddTimer(a, _game.Now.AddMinutes(2), () => ran.Add("a later"));
        time.AddTimer(a, _game.Now.AddMinutes(-1), () => ran.Add("a too late"));

        _game.Pass(TimeSpan.FromMinutes(1));
        Assert.Equal(["b"], ran);
        _game.Pass(TimeSpan.FromMinutes(1));
        Assert.Equal(["b", "b again", "a later"], ran);
        time.AddTimer(a, _game.Now.AddMinutes(1), () => ran.Add("never"));
        time.ClearTimer(a);
        _game.Pass(TimeSpan.FromMinutes(9));
        Assert.Equal(3, ran.Count);
    }

    [Fact]
    public void OnlyTheConfirmedCommandIsNoLongerPending()
    {
        PlayerResetTutorialCommand first = new(), equal = new();
        var before = _game.Context.LocalState.PendingCommands;
        _game.Context.AddPendingCommands(first, equal);
        _game.Context.RemovePendingCommands([first, new PlayerResetTutorialCommand()]);

        Assert.Same(equal, Assert.Single(_game.Context.LocalState.PendingCommands));
        Assert.Empty(before);
    }
}
