using System.Numerics;
using QVX.Presentation;
using Vantra;

namespace QVX;

/// <summary>Another driver's car on the strip. It is built in the background, and removed with the scene.</summary>
internal sealed class ParkedCar : Component
{
    private const string DefaultAsset = "brannock_thresher", OtherAsset = "duggan_maul";

    private SceneObject? _car;

    [Authored] public Vector3 Place { get; init; }

    protected override void OnEnable() => BuildCar().Forget();

    protected override void OnDisable()
    {
        if (_car.Exists()) _car.DestroyNow();
    }

    private async Task BuildCar()
    {
        var asset = Services.User.CurrentCar?.State.Balance.AssetName == DefaultAsset ? OtherAsset : DefaultAsset;
        await CarSource.Prepare(asset);
        if (!IsActiveAndEnabled || _car.Exists()) return;
        _car = new(asset);
        _car.Transform.SetPose(Place, Rotation.Euler(0, 90, 0));
        _car.Add(new ShownCar { Asset = asset });
        Object.Add(_car);
    }
}
