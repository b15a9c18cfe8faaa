using Vantra.Ui;

namespace Vantra;

/// <summary>A curve over seconds for one property of one object below the animated root.</summary>
/// <param name="Path">Names from the root's child downwards, joined by "/"; empty for the root itself.</param>
public sealed record ClipCurve(string Path, AnimatedProperty Property, Curve Curve)
{
    /// <summary>A movement from one value to another. The first value holds before it, the second one after it.</summary>
    /// <param name="delay">Seconds before the movement begins.</param>
    public ClipCurve(string path, AnimatedProperty property, float from, float to, float seconds, Ease ease, float delay = 0)
        : this(path, property, ease.Over(delay, from, delay + seconds, to)) { }

    /// <summary>A curve whose values hold until the next one, for flags.</summary>
    public static ClipCurve Steps(string path, AnimatedProperty property, params ReadOnlySpan<(float Time, float Value)> steps)
    {
        var keys = new CurveKey[steps.Length];
        for (var i = 0; i < keys.Length; i++) keys[i] = CurveKey.Step(steps[i].Time, steps[i].Value);
        return new(path, property, new Curve(keys));
    }
}

/// <summary>Invokes a method of the animated object's <see cref="ClipCalls"/> when playback passes its time.</summary>
public readonly record struct ClipEvent(float Time, string Method);

/// <summary>
/// Recorded movement of an object and what lies below it: plain data, shared by all objects that play it.
/// Its length is a whole number of frames, since the length times the rate can otherwise round to one frame too many.
/// </summary>
public sealed class AnimationClip
{
    public const float UsualFrameRate = 60;

    public AnimationClip(string name, int frames, float frameRate, params ClipCurve[] curves)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(frames);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(frameRate);
        Name = name;
        Frames = frames;
        FrameRate = frameRate;
        Curves = curves;
    }

    /// <summary>As long as its longest curve.</summary>
    public AnimationClip(string name, params ClipCurve[] curves)
        : this(name, FramesOf(curves), UsualFrameRate, curves) { }

    public string Name { get; }
    public int Frames { get; }
    public float FrameRate { get; }
    public float Length => Frames / FrameRate;
    public IReadOnlyList<ClipCurve> Curves { get; }
    public IReadOnlyList<ClipEvent> Events { get; init; } = [];

    private static int FramesOf(ClipCurve[] curves)
    {
        var end = 0f;
        foreach (var curve in curves) end = MathF.Max(end, curve.Curve.EndTime);
        return (int)MathF.Ceiling(end * UsualFrameRate - .001f);
    }
}
