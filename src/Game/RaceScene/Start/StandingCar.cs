using QVX.Presentation;
using Vantra;

namespace QVX.Race;

/// <summary>A place where one car after another is shown.</summary>
internal sealed class StandingCar : Component
{
    private SceneObject? _car;

    public void Show(string asset)
    {
        if (_car.Exists()) _car.DestroyNow();
        _car = new(asset) { new ShownCar { Asset = asset } };
        Object.Add(_car);
    }
}
