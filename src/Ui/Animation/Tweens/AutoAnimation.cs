using Q2Z.Animations;
using Vantra;

namespace QVX.UI;

/// <summary>
/// Base class of tweens, which animate one value of their object from start to end in a fixed time. It handles the clock,
/// delay, easing, sounds and the callback.
/// </summary>
public abstract class AutoAnimation : Component
{
    private const float Idle = -1;

    // Long frames slow the tween down instead of making it jump.
    private const float LongFrame = .2f, StepOfLongFrame = .03f;

    /// <summary>Linear. Extrapolates, so that easing may overshoot the start and end values.</summary>
    protected static readonly Curve Straight = new Curve().WithEnds(CurveEnds.Extrapolate);

    private Action? _callback;
    private List<AnimSound>? _expiredSoundCache;

    /// <summary>Distinguishes several tweens on one object.</summary>
    [Authored] public string AnimationName { get; set; } = "";

    /// <summary>Restarts at the end. The callback is only called after the first iteration.</summary>
    [Authored] public bool Loop { get; set; }
    [Authored] public bool RunOnStart { get; set; } = true;
    [Authored] public bool IgnoreTimeScale { get; set; }
    [Authored] public float TotalTime { get; set; } = .5f;

    /// <summary>Progress over normalized time. It may overshoot the range from 0 to 1.</summary>
    [Authored] public Curve ChangeCurve { get; set; } = new();

    /// <summary>The first of the object's tweens to play chooses a random part of the delay for all of them.</summary>
    [Authored] public bool SyncRandomDelay { get; set; }

    /// <summary>Seconds before the value first moves. They count from when the tween is enabled, and only once.</summary>
    [Authored] public float Delay { get; set; }
    [Authored(Optional = true)] public List<AnimSound>? Sounds { get; set; }

    /// <summary>Negative while the tween is idle.</summary>
    public float TimeSpent { get; set; } = Idle;

    public bool Playing => TimeSpent >= 0 && TimeSpent <= TotalTime;

    /// <summary>Starts again, and applies the start value at once. Discards the callback of a play that was still running.</summary>
    public void Play(Action? callback = null)
    {
        _callback = callback;
        if (SyncRandomDelay) ShareRandomDelay();
        TimeSpent = 0;
        SoundUtils.CacheExpired(Sounds, ref _expiredSoundCache);
        Sample(0);
    }

    /// <summary>Jumps to the end and calls the callback.</summary>
    public void Stop()
    {
        Cancel(finalize: true);
        DelegateExtensions.ClearAndCallCopy(ref _callback);
    }

    /// <summary>Stops without calling the callback.</summary>
    /// <param name="finalize">Whether to apply the end value.</param>
    public void Cancel(bool finalize)
    {
        if (finalize) Sample(1);
        TimeSpent = Idle;
    }

    /// <summary>Applies the value at a position from 0 to 1, without changing the time.</summary>
    public void Sample(float normalized) => Apply(ChangeCurve.Evaluate(normalized));

    /// <summary>Copies the timing of another tween.</summary>
    public void CopyProps(AutoAnimation from) =>
        (RunOnStart, TotalTime, ChangeCurve, SyncRandomDelay, Delay, Loop, IgnoreTimeScale) =
        (from.RunOnStart, from.TotalTime, from.ChangeCurve, from.SyncRandomDelay, from.Delay, from.Loop, from.IgnoreTimeScale);

    /// <param name="lerp01">0 applies the start value, 1 the end value.</param>
    protected abstract void Apply(float lerp01);

    protected override void OnStart()
    {
        if (RunOnStart) Play();
    }

    protected override void Update()
    {
        var seconds = GameTime.AnimationStep(IgnoreTimeScale, LongFrame, StepOfLongFrame);
        if (Delay > 0)
        {
            Delay -= seconds;
            return;
        }
        if (TimeSpent < 0) return;
        TimeSpent += seconds;
        Sample(TotalTime <= 0 ? 1 : Math.Clamp(TimeSpent / TotalTime, 0, 1));
        SoundUtils.Play(Sounds, _expiredSoundCache, TimeSpent);
        if (TimeSpent >= TotalTime) EndLap();
    }

    private void EndLap()
    {
        TimeSpent = Loop ? TimeSpent - TotalTime : Idle;
        if (Loop) SoundUtils.CacheExpired(Sounds, ref _expiredSoundCache);
        DelegateExtensions.ClearAndCallCopy(ref _callback);
    }

    private void ShareRandomDelay()
    {
        var delay = VisualRandom.Shared.Between(0, Delay);
        foreach (var tween in Object.GetAll<AutoAnimation>()) (tween.SyncRandomDelay, tween.Delay) = (false, delay);
    }
}

/// <summary>A tween that stores its start and end values.</summary>
public abstract class AutoAnimation<T> : AutoAnimation
{
    [Authored] public virtual T From { get; set; } = default!;
    [Authored] public virtual T To { get; set; } = default!;

    /// <summary>The current value of the animated property.</summary>
    public abstract T Current { get; set; }

    public void StartFromCurrentValue() => From = Current;
    public void EndFromCurrentValue() => To = Current;
    public void CurrentValueFromStart() => Current = From;
    public void CurrentValueFromEnd() => Current = To;
}
