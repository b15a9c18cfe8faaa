using System.Numerics;

namespace Vantra;

/// <summary>What a virtual camera does to the picture beside its place.</summary>
/// <param name="FieldOfView">Vertical, in degrees.</param>
/// <param name="Dutch">Degrees about the line of sight.</param>
public readonly record struct Lens(float FieldOfView, float Dutch = 0)
{
    /// <summary>Where in the picture it looks straight ahead, from the lower left.</summary>
    public Vector2 Center { get; init; } = new(.5f, .5f);
}

/// <summary>Where a camera stands and what it sees, while it is worked out.</summary>
public record struct CameraState(Vector3 Position, Quaternion Rotation, Lens Lens)
{
    public static CameraState Lerp(in CameraState a, in CameraState b, float share) => new(
        Vector3.Lerp(a.Position, b.Position, share),
        Quaternion.Slerp(a.Rotation, b.Rotation, share),
        new(Maths.Lerp(a.Lens.FieldOfView, b.Lens.FieldOfView, share), Maths.Lerp(a.Lens.Dutch, b.Lens.Dutch, share)) { Center = Vector2.Lerp(a.Lens.Center, b.Lens.Center, share) });
}

/// <summary>The steps in which a virtual camera finds its state.</summary>
public enum CameraStage
{
    /// <summary>Where it stands.</summary>
    Body = 0,

    /// <summary>Where it looks.</summary>
    Aim = 1,
    Noise = 2,
}

/// <summary>
/// A component beside a <see cref="VirtualCamera"/> that takes part in its work. It is called after each stage, in the
/// order of the components; one that places the camera does so after <see cref="CameraStage.Body"/>.
/// </summary>
public interface ICameraExtension
{
    /// <summary>The picture comes to the camera.</summary>
    /// <param name="seen">What was seen until now; none where nothing is to be taken over from it.</param>
    void Begin(VirtualCamera camera, CameraState? seen) { }

    void AfterStage(VirtualCamera camera, CameraStage stage, ref CameraState state, float seconds);
}
