using System.Numerics;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Items;
using QVX.UI;
using Vantra;

namespace QVX.Tests;

/// <summary>A player at the home screen who owns certain cars, with a real back end. Tests use keys and the pointer.</summary>
internal sealed class GarageVisit : IDisposable
{
    private readonly StartedGame _game;

    public GarageVisit(decimal soft = 0, params string[] cars)
    {
        _game = StartedGame.AtTitlePage(cars);
        if (soft > 0)
        {
            var coins = Services.Balance.GetItem("soft")!;
            Stage.Finish(Services.User.Execute(new AdminAdjustCurrencyCommand(new ItemAmount(coins, soft), "")));
        }
        Stage.Finish(Services.Navigator.CleanAndGoToGarage());
    }

    public GameStage Stage => _game.Stage;

    public void Press(params ReadOnlySpan<Key> keys)
    {
        foreach (var key in keys)
        {
            Input.Feed(InputEvent.Press(key));
            Stage.Step();
            Input.Feed(InputEvent.Release(key));
            Stage.Step();
            Stage.Step();
        }
    }

    /// <summary>Clicks so quickly that press and release are in the same frame, as on a slow machine.</summary>
    /// <param name="x">From the left, as a fraction of the window.</param>
    /// <param name="y">From the bottom.</param>
    public void Click(float x, float y)
    {
        var place = Window.Size * new Vector2(x, y);
        Input.Feed(InputEvent.Move(place));
        Input.Feed(InputEvent.Down(place));
        Input.Feed(InputEvent.Up(place));
        Stage.Step();
    }

    /// <summary>Waits until the screen has settled and can be used.</summary>
    public void Wait<T>() where T : BaseScreen
    {
        Stage.Until(() => Screens.CurrentScreen is T { IsActive: true, Planimator: null or { Playing: false } } && Screens.IsInputEnabled && !Preloader.Exist());
        if (Screens.CurrentScreen is ShopConfirmPopup) Stage.Run(.3); // a quick second press buys nothing
    }

    public void Dispose() => _game.Dispose();
}
