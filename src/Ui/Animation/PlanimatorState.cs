using Q2Z.Animations;
using Vantra;

namespace QVX.UI;

/// <summary>
/// A state of a <see cref="Planimator"/>: a clip or a range of its frames, played forwards or backwards with
/// its own duration.
/// </summary>
[Authored]
public sealed class PlanimatorState
{
    // Long frames slow the animation down instead of skipping parts of it.
    private const float LongFrame = .1f, StepOfLongFrame = .01f;

    private AnimationClip? _clip;

    /// <summary>Null or empty uses the name of the clip.</summary>
    public string? Name { get; set; }

    /// <summary>Setting a new clip resets the range to the whole clip.</summary>
    public AnimationClip? Animation
    {
        get => _clip;
        set
        {
            if (_clip == value) return;
            _clip = value;
            DefaultRange();
        }
    }

    /// <summary>Duration of the cross-fade into this state, in seconds.</summary>
    public float BlendDuration { get; set; }

    /// <summary>Weight of the state during the cross-fade, over its progress.</summary>
    public Curve BlendCurve { get; set; } = new();
    public List<AnimSound>? BlendSounds { get; set; }
    public bool Loop { get; set; }

    /// <summary>Whether to play while game time is paused, as everything that opens and closes must.</summary>
    public bool IgnoreTimeScale { get; set; }

    public int RangeStart { get; set; }

    /// <summary>If lower than <see cref="RangeStart"/>, the clip plays backwards.</summary>
    public int RangeEnd { get; set; }

    /// <summary>Seconds from the first frame of the range to the last.</summary>
    public float RangeDuration { get; set; }
    public List<AnimSound>? AnimSounds { get; set; }

    /// <summary>Whether any key or press ends the animation at once.</summary>
    public bool SkipAnimation { get; set; }

    public string? StateName => string.IsNullOrEmpty(Name) ? _clip?.Name : Name;
    public int FrameCount => _clip?.Frames ?? 0;

    /// <summary>Whether the range or duration differs from that of the clip.</summary>
    public bool CustomRange => _clip is not null && (RangeStart, RangeEnd, RangeDuration) != (0, FrameCount, _clip.Length);

    /// <summary>Time step of the state in this frame.</summary>
    public float DeltaTime => GameTime.AnimationStep(IgnoreTimeScale, LongFrame, StepOfLongFrame);

    /// <summary>Returns the reversed state with another duration, for example to create "Hide" from "Show".</summary>
    public PlanimatorState Reversed(string name, float seconds) => new()
    {
        Name = name, Animation = _clip, BlendCurve = BlendCurve, IgnoreTimeScale = IgnoreTimeScale,
        RangeStart = RangeEnd, RangeEnd = RangeStart, RangeDuration = seconds,
    };

    public void DefaultRange() => (RangeStart, RangeEnd, RangeDuration) = (0, FrameCount, _clip?.Length ?? 0);

    /// <summary>Clamps the range to the frames of the clip.</summary>
    public void ValidateRange()
    {
        if (_clip is not null) (RangeStart, RangeEnd) = (Math.Clamp(RangeStart, 0, FrameCount), Math.Clamp(RangeEnd, 0, FrameCount));
    }

    public float FromTime01(float time01) => Math.Clamp(time01, 0, 1) * RangeDuration;

    /// <summary>Converts the time since the start of the state to a time in the clip, in seconds.</summary>
    public float EvaluateFrame(float timeElapsed)
    {
        if (_clip is null || RangeDuration <= 0) return 0;
        return Maths.Lerp(RangeStart, RangeEnd, timeElapsed / RangeDuration) / _clip.FrameRate;
    }
}
