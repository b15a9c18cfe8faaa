using Vantra;

namespace QVX.Render;

/// <summary>Changes field of view and tilt of the virtual camera on the same object, within limits.</summary>
public sealed class VirtualCameraFovMultiplier : Component, ICameraExtension
{
    // Degrees.
    [Authored] public float AdditiveDutch { get; set; }
    [Authored] public float MinFOV { get; set; } = 3;
    [Authored] public float MultiplierFOV { get; set; } = 1;
    [Authored] public float AdditiveFOV { get; set; }
    [Authored] public float MaxFOV { get; set; } = 60;

    void ICameraExtension.AfterStage(VirtualCamera camera, CameraStage stage, ref CameraState state, float seconds)
    {
        if (stage != CameraStage.Body) return;
        state.Lens = state.Lens with
        {
            FieldOfView = Math.Clamp(state.Lens.FieldOfView * MultiplierFOV + AdditiveFOV, MinFOV, MaxFOV),
            Dutch = state.Lens.Dutch + AdditiveDutch,
        };
    }
}
