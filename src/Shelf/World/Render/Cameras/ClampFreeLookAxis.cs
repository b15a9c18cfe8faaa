using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>Limits the target angles of the orbit camera on the same object, whatever changes them.</summary>
[RunOrder(FrameStage.LateUpdate, 99)] // right before the camera moves
public sealed class ClampFreeLookAxis : Component
{
    private GarageCameraMover? _vcam;

    [Authored] public bool Clamp { get; set; } = true;

    // Minimum and maximum in degrees: around the car, and above the horizontal.
    [Authored] public Vector2 XAxisBounds { get; set; } = new(-180, 180);
    [Authored] public Vector2 YAxisBounds { get; set; } = new(0, 90);

    protected override void OnStart() => _vcam = Get<GarageCameraMover>();

    protected override void LateUpdate()
    {
        if (!Clamp || _vcam is not { } camera) return;
        var polar = Math.Clamp(camera.DesiredPolar, YAxisBounds.X, YAxisBounds.Y);
        var azimuth = Math.Clamp(camera.DesiredAzimuth, XAxisBounds.X, XAxisBounds.Y);
        if ((polar, azimuth) != (camera.DesiredPolar, camera.DesiredAzimuth))
            camera.UpdateDesired(camera.DesiredPoi, camera.DesiredDistance, polar, azimuth, camera.DesiredFov, camera.DesiredFovCenter);
    }
}
