using Q2Z.Animations;
using Vantra;

namespace QVX.UI;

/// <summary>
/// Moves one value of its object from a start to an end in a fixed time. What a subclass does not say: the clock, the
/// delay, the easing, sound cues and the action at the end.
/// </summary>
public abstract class AutoAnimation : Component
{
    private const float Idle = -1;

    // A hitch slows a tween down instead of making it jump.
    private const float LongFrame = .2f, StepOfLongFrame = .03f;

    /// <summary>Easing beyond 0 and 1 moves beyond start and end.</summary>
    protected static readonly Curve Straight = new Curve().WithEnds(CurveEnds.Extrapolate);

    private Action? _callback;
    private List<AnimSound>? _expiredSoundCache;

    /// <summary>Tells several tweens of one object apart.</summary>
    [Authored] public string AnimationName { get; set; } = "";

    /// <summary>Begins anew at its end; the action comes after the first lap only.</summary>
    [Authored] public bool Loop { get; set; }
    [Authored] public bool RunOnStart { get; set; } = true;
    [Authored] public bool IgnoreTimeScale { get; set; }
    [Authored] public float TotalTime { get; set; } = .5f;

    /// <summary>Progress over the share of the time; it may leave 0..1 and come back.</summary>
    [Authored] public Curve ChangeCurve { get; set; } = new();

    /// <summary>The first tween of an object that plays draws a random part of the delay for all of them.</summary>
    [Authored] public bool SyncRandomDelay { get; set; }

    /// <summary>Seconds before the first movement. They run from the moment in which the tween is enabled, once.</summary>
    [Authored] public float Delay { get; set; }
    [Authored(Optional = true)] public List<AnimSound>? Sounds { get; set; }

    /// <summary>Below 0 while the tween rests.</summary>
    public float TimeSpent { get; set; } = Idle;

    public bool Playing => TimeSpent >= 0 && TimeSpent <= TotalTime;

    /// <summary>Shows the start value at once. The action of a play that still ran is dropped.</summary>
    public void Play(Action? callback = null)
    {
        _callback = callback;
        if (SyncRandomDelay) ShareRandomDelay();
        TimeSpent = 0;
        SoundUtils.CacheExpired(Sounds, ref _expiredSoundCache);
        Sample(0);
    }

    /// <summary>Jumps to the end and calls the action.</summary>
    public void Stop()
    {
        Cancel(finalize: true);
        DelegateExtensions.ClearAndCallCopy(ref _callback);
    }

    /// <summary>Ends without calling the action.</summary>
    /// <param name="finalize">Shows the end value.</param>
    public void Cancel(bool finalize)
    {
        if (finalize) Sample(1);
        TimeSpent = Idle;
    }

    /// <summary>Shows a moment, 0 to 1, and leaves the clock alone.</summary>
    public void Sample(float normalized) => Apply(ChangeCurve.Evaluate(normalized));

    /// <summary>Takes over the timing of another tween.</summary>
    public void CopyProps(AutoAnimation from) =>
        (RunOnStart, TotalTime, ChangeCurve, SyncRandomDelay, Delay, Loop, IgnoreTimeScale) =
        (from.RunOnStart, from.TotalTime, from.ChangeCurve, from.SyncRandomDelay, from.Delay, from.Loop, from.IgnoreTimeScale);

    /// <param name="lerp01">0 shows the start value, 1 the end value.</param>
    protected abstract void Apply(float lerp01);

    protected override void OnStart()
    {
        if (RunOnStart) Play();
    }

    protected override void Update()
    {
        var seconds = GameTime.StepOfMovement(IgnoreTimeScale, LongFrame, StepOfLongFrame);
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
        var delay = Chance.Shared.Between(0, Delay);
        foreach (var tween in Object.GetAll<AutoAnimation>()) (tween.SyncRandomDelay, tween.Delay) = (false, delay);
    }
}

/// <summary>A tween between two values that are kept with it.</summary>
public abstract class AutoAnimation<T> : AutoAnimation
{
    [Authored] public virtual T From { get; set; } = default!;
    [Authored] public virtual T To { get; set; } = default!;

    /// <summary>What the tween moves, as it is now.</summary>
    public abstract T Current { get; set; }

    public void StartFromCurrentValue() => From = Current;
    public void EndFromCurrentValue() => To = Current;
    public void CurrentValueFromStart() => Current = From;
    public void CurrentValueFromEnd() => Current = To;
}
