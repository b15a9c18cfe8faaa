namespace Vantra;

/// <summary>A curve over seconds for one property of one object below the animated root.</summary>
/// <param name="Path">Names from the root's child downwards, joined by "/"; empty for the root itself.</param>
public sealed record ClipCurve(string Path, AnimatedProperty Property, Curve Curve);

/// <summary>Calls a method that the animated object registered, when a play passes its time.</summary>
public readonly record struct ClipEvent(float Time, string Method);

/// <summary>
/// Recorded movement of an object and what lies below it: plain data, shared by all objects that play it.
/// Its length is a whole number of frames, since the length times the rate can otherwise round to one frame too many.
/// </summary>
public sealed class AnimationClip
{
    public AnimationClip(string name, int frames, float frameRate, params ClipCurve[] curves)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(frames);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(frameRate);
        Name = name;
        Frames = frames;
        FrameRate = frameRate;
        Curves = curves;
    }

    public string Name { get; }
    public int Frames { get; }
    public float FrameRate { get; }
    public float Length => Frames / FrameRate;
    public IReadOnlyList<ClipCurve> Curves { get; }
    public IReadOnlyList<ClipEvent> Events { get; init; } = [];
}
