using System.Numerics;
using QVX.Presentation;
using Vantra;

namespace QVX;

/// <summary>Somebody else's car on the strip. It is modelled beside the game, and goes with the scene.</summary>
internal sealed class Neighbour : Component
{
    private const string Usual = "brannock_thresher", Other = "duggan_maul";

    private SceneObject? _car;

    [Authored] public Vector3 Place { get; init; }

    protected override void OnEnable() => Come().Forget();

    protected override void OnDisable()
    {
        if (_car.Exists()) _car.DestroyNow();
    }

    private async Task Come()
    {
        var asset = Services.User.CurrentCar?.State.Balance.AssetName == Usual ? Other : Usual;
        await CarSource.Prepare(asset);
        if (!IsActiveAndEnabled || _car.Exists()) return;
        _car = new(asset);
        _car.Transform.SetPose(Place, Rotation.Euler(0, 90, 0));
        _car.Add(new ShownCar { Asset = asset });
        Object.Add(_car);
    }
}
