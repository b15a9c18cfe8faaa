using System.Numerics;

namespace Vantra.Audio;

/// <summary>The point from which the scene is heard. Without an enabled listener, it is the last camera that sees anything.</summary>
public sealed class AudioListener : Component
{
    /// <summary>The position of the listener; null when there is none.</summary>
    internal static Transform? Ears =>
        Playback.World.Listeners is [var first, ..] ? first.Transform
        : Graphics.World.Cameras.FindLast(camera => camera.CullingMask != 0)?.Transform;

    protected internal override void OnEnable() => Playback.World.Listeners.Add(this);
    protected internal override void OnDisable() => Playback.World.Listeners.Remove(this);

    /// <summary>Returns the side of a position, from -1 (left) to 1 (right), and its distance.</summary>
    internal static (float Pan, float Distance) Hear(Vector3 position)
    {
        if (Ears is not { } ears) return (0, 0);
        var direction = position - ears.Position;
        var distance = direction.Length();
        // No sound is heard on one side alone: the head is small, and there are echoes everywhere.
        return distance < .01f ? (0, distance) : (.7f * Vector3.Dot(direction, ears.Right) / distance, distance);
    }
}
