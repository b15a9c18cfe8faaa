using QVX.Race;
using Vantra;
using Vyro;

namespace QVX.Presentation;

/// <summary>The physical side of every car: "Physics/mizara_kado".</summary>
internal static class PhysicsTemplates
{
    [AddressFamily("Physics/")]
    private static SceneObject? Make(string address) =>
        address.Split('/') is ["Physics", var asset] && CarSource.Of(asset) is { } source
            ? new(asset)
            {
                new VYROCar { Description = source.Physics.CarDesc },
                new CarRpmInterpolator(),
                new CarBurnoutSettings(),
            }
            : null;
}
