using System.Numerics;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Items;
using QVX.Tests.Session;
using QVX.UI;
using Vantra;

namespace QVX.Tests;

/// <summary>A player with cars and money in the garage, with a real back end.</summary>
internal sealed class WorkshopVisit : IDisposable
{
    private readonly GameStage _stage = new();

    /// <param name="car">The selected car. The player also has others.</param>
    public WorkshopVisit(string car = "kettra_boxen")
    {
        Game = TestSession.With(cars: [car, "mizara_kado", "tessik_nimbo"], soft: 100_000);
        Services.MakeGameServices();
        Game.Run(Services.User.ReloadUser());
        Game.Run(Services.User.Execute(new AdminAdjustCurrencyCommand(new ItemAmount(NewPlayerGame.Item("hard"), 500), "")));
        Game.Run(1);
        Open(GarageScreen.Open());
    }

    public TestSession Game { get; }

    public void Dispose()
    {
        Game.Dispose();
        _stage.Dispose();
    }

    public void Open(Task opening)
    {
        Until(() => opening.IsCompleted);
        Until(() => Screens.CurrentScreen is { IsActive: true, Planimator.Playing: false } && Screens.IsInputEnabled);
        Game.Run(.2); // a quick second press on a button that pays does nothing
    }

    /// <summary>Waits until a question can be answered.</summary>
    public void WaitForQuestion()
    {
        Until(static () => Screens.CurrentScreen is ConfirmPopup { IsActive: true, Planimator.Playing: false } && Screens.IsInputEnabled);
        Game.Run(.3); // a quick second press confirms nothing
    }

    /// <summary>Leaves by the back key, and asserts that there were no errors and that client and back end agree.</summary>
    public void Escape()
    {
        Press(Key.Escape);
        Until(() => Screens.CurrentScreen is GarageScreen { IsActive: true });
        Assert.Empty(_stage.Errors);
        Game.AssertInSync();
    }

    public void Press(Key key)
    {
        Input.Feed(InputEvent.Press(key));
        Game.Step();
        Input.Feed(InputEvent.Release(key));
        Game.Step();
    }

    /// <summary>Clicks a place, whatever is there.</summary>
    public void Click(Vector2 place)
    {
        foreach (var part in (InputEvent[])[InputEvent.Move(place), InputEvent.Down(place), InputEvent.Up(place)])
        {
            Input.Feed(part);
            Game.Step();
        }
    }

    public void Until(Func<bool> condition) => TestWait.Until(condition, Game.Step, _stage.Errors);
}
