using QVX.Presentation;
using QVX.UI;
using Vantra;

namespace QVX;

/// <summary>Shows the car that the open screens are about; where none is about a car, the player's own.</summary>
internal sealed class CarPlatform : Component
{
    private SceneObject? _car;
    private string _wanted = "";
    private IPlayer? _player;

    protected override void OnEnable()
    {
        Screens.Changed += Refresh;
        _player = Services.Player;
        _player.Changed += Refresh;
        Refresh();
    }

    protected override void OnDisable()
    {
        Screens.Changed -= Refresh;
        _player!.Changed -= Refresh;
    }

    private void Refresh()
    {
        var shown = Screens.Stack.OfType<IShownCar>().LastOrDefault() is { } screen ? screen.ShownCar : Services.Player.Context?.CurrentCar?.State;
        Show(shown?.Balance.AssetName ?? "").Forget();
    }

    /// <summary>The car before stays until the new one is modelled.</summary>
    private async Task Show(string asset)
    {
        if (_wanted == asset) return;
        _wanted = asset;
        await CarSource.Prepare(asset);
        if (!this.Exists() || _wanted != asset) return; // somebody was faster
        if (_car.Exists()) _car.DestroyNow();
        if (asset.Length > 0) Object.Add(_car = new(asset) { new ShownCar { Asset = asset } });
    }
}
