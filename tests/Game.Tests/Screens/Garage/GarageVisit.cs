using System.Numerics;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Items;
using QVX.UI;
using Vantra;

namespace QVX.Tests;

/// <summary>Somebody at home who has these cars, with a real back end behind him. He plays by keys and pointer.</summary>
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
        Stage.Finish(Services.Ways.CleanAndGoToGarage());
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

    /// <summary>So short that it begins and ends in one frame, as on a slow machine.</summary>
    /// <param name="x">As a share of the window, from the left.</param>
    /// <param name="y">From below.</param>
    public void Click(float x, float y)
    {
        var place = Window.Size * new Vector2(x, y);
        Input.Feed(InputEvent.Move(place));
        Input.Feed(InputEvent.Down(place));
        Input.Feed(InputEvent.Up(place));
        Stage.Step();
    }

    /// <summary>The screen stands still and can be used.</summary>
    public void Wait<T>() where T : BaseScreen =>
        Stage.Until(() => Screens.CurrentScreen is T { IsActive: true, Planimator: null or { Playing: false } } && Screens.IsInputEnabled && !Preloader.Exist());

    public void Dispose() => _game.Dispose();
}
