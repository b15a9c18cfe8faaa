using QVX.Presentation;
using QVX.Race;
using QVX.UI;
using Vantra;

namespace QVX.Tools;

/// <summary>A place where one car after another is shown.</summary>
internal sealed class StandingCar : Component
{
    private SceneObject? _car;
    private string? _wanted;

    /// <summary>Shows a car. The last one stays until the new one is built.</summary>
    public async Task Show(string asset)
    {
        _wanted = asset;
        await CarSource.Prepare(asset);
        if (!this.Exists() || _wanted != asset) return; // another car was chosen meanwhile
        if (_car.Exists()) _car.DestroyNow();
        _car = new(asset) { new ShownCar { Asset = asset } };
        Object.Add(_car);
    }
}
