using System.Numerics;

namespace Vantra;

/// <summary>The optical settings of a virtual camera.</summary>
/// <param name="FieldOfView">Vertical, in degrees.</param>
/// <param name="Dutch">Degrees about the line of sight.</param>
public readonly record struct Lens(float FieldOfView, float Dutch = 0)
{
    /// <summary>The point in the picture that lies straight ahead, as a share from the lower left.</summary>
    public Vector2 Center { get; init; } = new(.5f, .5f);
}

/// <summary>Pose and lens of a virtual camera, as its stages compute them.</summary>
public record struct CameraState(Vector3 Position, Quaternion Rotation, Lens Lens)
{
    public static CameraState Lerp(in CameraState a, in CameraState b, float share) => new(
        Vector3.Lerp(a.Position, b.Position, share),
        Quaternion.Slerp(a.Rotation, b.Rotation, share),
        new(Maths.Lerp(a.Lens.FieldOfView, b.Lens.FieldOfView, share), Maths.Lerp(a.Lens.Dutch, b.Lens.Dutch, share)) { Center = Vector2.Lerp(a.Lens.Center, b.Lens.Center, share) });
}

/// <summary>The stages in which a virtual camera computes its state.</summary>
public enum CameraStage
{
    /// <summary>The position.</summary>
    Body = 0,

    /// <summary>The direction of view.</summary>
    Aim = 1,
    Noise = 2,
}

/// <summary>
/// A component on the same object as a <see cref="VirtualCamera"/> that changes its state. It is called after each stage, in
/// the order of the components; one that sets the position does so after <see cref="CameraStage.Body"/>.
/// </summary>
public interface ICameraExtension
{
    /// <summary>Called when the camera becomes the active one.</summary>
    /// <param name="seen">The last view, if the camera may take over from it.</param>
    void Begin(VirtualCamera camera, CameraState? seen) { }

    void AfterStage(VirtualCamera camera, CameraStage stage, ref CameraState state, float seconds);
}
