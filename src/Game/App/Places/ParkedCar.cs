using System.Numerics;
using QVX.Presentation;
using Vantra;

namespace QVX;

/// <summary>Another driver's car on the strip. It is built in the background, and removed with the scene.</summary>
internal sealed class ParkedCar : Component, IBackgroundContent
{
    private const string DefaultAsset = "brannock_thresher", OtherAsset = "duggan_maul";

    private SceneObject? _car;
    private Task _building = Task.CompletedTask;

    [Authored] public Vector3 Place { get; init; }

    public bool IsComplete => _building.IsCompleted;

    private static string Asset => Services.User.CurrentCar?.State.Balance.AssetName == DefaultAsset ? OtherAsset : DefaultAsset;

    /// <summary>Models the car in advance, so that the scene opens without delay.</summary>
    public static Task Prepare() => CarSource.Prepare(Asset);

    protected override void OnEnable() => (_building = BuildCar()).Forget();

    protected override void OnDisable()
    {
        if (_car.Exists()) _car.DestroyNow();
    }

    private async Task BuildCar()
    {
        var asset = Asset;
        await CarSource.Prepare(asset);
        if (!IsActiveAndEnabled || _car.Exists()) return;
        _car = new(asset);
        _car.Transform.SetPose(Place, Rotation.Euler(0, 90, 0));
        _car.Add(new ShownCar { Asset = asset });
        Object.Add(_car);
    }
}
