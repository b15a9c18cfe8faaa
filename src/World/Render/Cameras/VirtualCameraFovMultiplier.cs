using Vantra;

namespace QVX.Render;

/// <summary>Widens and tilts the lens of the virtual camera beside it, within bounds.</summary>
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
