using Q2Z.Animations;
using Vantra;

namespace QVX.UI;

/// <summary>
/// One movement that a <see cref="Planimator"/> can play: a clip, or a range of its frames, forwards or backwards, in
/// a time of its own.
/// </summary>
[Authored]
public sealed class PlanimatorState
{
    // A hitch slows an animation down instead of skipping it.
    private const float LongFrame = .1f, StepOfLongFrame = .01f;

    private AnimationClip? _clip;

    /// <summary>Without one the state is called like its clip.</summary>
    public string? Name { get; set; }

    /// <summary>A new clip is played as a whole.</summary>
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

    /// <summary>Seconds of the cross-fade into this state.</summary>
    public float BlendDuration { get; set; }

    /// <summary>Weight of the state over the share of the cross-fade that is over.</summary>
    public Curve BlendCurve { get; set; } = new();
    public List<AnimSound>? BlendSounds { get; set; }
    public bool Loop { get; set; }

    /// <summary>Goes on while the game stands still, as everything that opens and closes must.</summary>
    public bool IgnoreTimeScale { get; set; }

    public int RangeStart { get; set; }

    /// <summary>Below <see cref="RangeStart"/> the clip runs backwards.</summary>
    public int RangeEnd { get; set; }

    /// <summary>Seconds from the first frame of the range to the last.</summary>
    public float RangeDuration { get; set; }
    public List<AnimSound>? AnimSounds { get; set; }

    /// <summary>Any key or press ends the movement at once.</summary>
    public bool SkipAnimation { get; set; }

    public string? StateName => string.IsNullOrEmpty(Name) ? _clip?.Name : Name;
    public int FrameCount => _clip?.Frames ?? 0;

    /// <summary>It plays something else than the whole clip in the clip's own time.</summary>
    public bool CustomRange => _clip is not null && (RangeStart, RangeEnd, RangeDuration) != (0, FrameCount, _clip.Length);

    /// <summary>Step of the state's clock in this frame.</summary>
    public float DeltaTime => GameTime.StepOfMovement(IgnoreTimeScale, LongFrame, StepOfLongFrame);

    /// <summary>The same movement backwards, in another time: how a Hide is made of its Show.</summary>
    public PlanimatorState Reversed(string name, float seconds) => new()
    {
        Name = name, Animation = _clip, BlendCurve = BlendCurve, IgnoreTimeScale = IgnoreTimeScale,
        RangeStart = RangeEnd, RangeEnd = RangeStart, RangeDuration = seconds,
    };

    public void DefaultRange() => (RangeStart, RangeEnd, RangeDuration) = (0, FrameCount, _clip?.Length ?? 0);

    /// <summary>Keeps to frames that the clip has.</summary>
    public void ValidateRange()
    {
        if (_clip is not null) (RangeStart, RangeEnd) = (Math.Clamp(RangeStart, 0, FrameCount), Math.Clamp(RangeEnd, 0, FrameCount));
    }

    public float FromTime01(float time01) => Math.Clamp(time01, 0, 1) * RangeDuration;

    /// <summary>Where in the clip a moment of the play lies, in seconds.</summary>
    public float EvaluateFrame(float timeElapsed)
    {
        if (_clip is null || RangeDuration <= 0) return 0;
        return Maths.Lerp(RangeStart, RangeEnd, timeElapsed / RangeDuration) / _clip.FrameRate;
    }
}
