using System.Numerics;

namespace Vantra;

/// <summary>Keeps a virtual camera at a distance from what it follows.</summary>
public sealed class CameraFollow : Component, ICameraExtension
{
    private Vector3? _position;

    /// <summary>The distance from the target, in its own directions or in the world's.</summary>
    [Authored] public Vector3 FollowOffset { get; set; } = new(0, 2, -6);
    /// <summary>Whether <see cref="FollowOffset"/> is in the target's own directions.</summary>
    [Authored] public bool TurnsWithTarget { get; set; } = true;

    /// <summary>Seconds in which the camera makes up for most of the distance to its goal; 0 follows without delay.</summary>
    [Authored] public float Damping { get; set; }

    void ICameraExtension.AfterStage(VirtualCamera camera, CameraStage stage, ref CameraState state, float seconds)
    {
        if (stage != CameraStage.Body || !camera.Follow.Exists()) return;
        var goal = camera.Follow.Position + (TurnsWithTarget ? camera.Follow.ToWorldDirection(FollowOffset) : FollowOffset);
        var share = Damping <= 0 || seconds <= 0 || _position is null ? 1 : 1 - MathF.Exp(-4 * seconds / Damping);
        _position = state.Position = Vector3.Lerp(_position ?? goal, goal, share);
    }

    protected internal override void OnDisable() => _position = null;
}

/// <summary>Shakes a virtual camera slightly, like an unsteady hand or a rough road.</summary>
public sealed class CameraNoise : Component, ICameraExtension
{
    private float _time;

    /// <summary>Strength of the movement in metres. The rotation has ten times as many degrees.</summary>
    [Authored] public float AmplitudeGain { get; set; } = .05f;

    /// <summary>Approximate number of changes of direction per second.</summary>
    [Authored] public float FrequencyGain { get; set; } = 1;

    void ICameraExtension.AfterStage(VirtualCamera camera, CameraStage stage, ref CameraState state, float seconds)
    {
        if (stage != CameraStage.Noise || AmplitudeGain == 0) return;
        _time = (_time + seconds * FrequencyGain) % 256;
        state.Position += new Vector3(At(0), At(1), At(2)) * AmplitudeGain;
        state.Rotation *= Rotation.Euler(new Vector3(At(3), At(4), At(5)) * AmplitudeGain * 10);
    }

    private float At(int channel) => Noise.Perlin(_time, channel * 7.3f) * 2 - 1;
}
