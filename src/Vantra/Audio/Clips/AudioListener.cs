using System.Numerics;

namespace Vantra.Audio;

/// <summary>From where the scene is heard. Without an enabled one it is the last camera that sees anything.</summary>
public sealed class AudioListener : Component
{
    /// <summary>Where the ears are; null when nobody is there to hear.</summary>
    internal static Transform? Ears =>
        Playback.World.Listeners is [var first, ..] ? first.Transform
        : Graphics.World.Cameras.FindLast(camera => camera.CullingMask != 0)?.Transform;

    protected internal override void OnEnable() => Playback.World.Listeners.Add(this);
    protected internal override void OnDisable() => Playback.World.Listeners.Remove(this);

    /// <summary>Which side a place lies on, -1 left to 1 right, and how far away it is.</summary>
    internal static (float Pan, float Distance) Hear(Vector3 place)
    {
        if (Ears is not { } ears) return (0, 0);
        var way = place - ears.Position;
        var distance = way.Length();
        // Nothing sounds on one side alone: the head is small and the air is full of echoes.
        return distance < .01f ? (0, distance) : (.7f * Vector3.Dot(way, ears.Right) / distance, distance);
    }
}
