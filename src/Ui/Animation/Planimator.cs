using Q2Z.Animations;
using Vantra;

namespace QVX.UI;

/// <summary>
/// Plays the named states of an object and its children, one at a time, cross-fading between them:
/// <code>
/// new Planimator { States = { Motion.State("Select", …), Motion.State("Deselect", …) } }
/// planimator.Play("Select", () => …);
/// </code>
/// Each callback is called once, after the state has ended and its last pose was drawn. Another play discards the callback of
/// the previous one; <see cref="Stop"/> calls it.
/// </summary>
public sealed class Planimator : Component
{
    // A state with at least this weight is shown alone.
    private const float FullWeight = .99f;

    public enum AnimAction { Idle = 0, PlayAnimation = 1, Blend = 2 }

    private ClipMixer? _mixer;
    private AnimAction _currentAnimAction;
    private Action? _callback;
    private List<AnimSound>? _currentSounds, _expiredSoundsCache;
    private int _currentState = -1, _animIndex, _play;
    private float _currentTime;

    /// <summary>Whether to play the first state when the object starts.</summary>
    [Authored] public bool PlayOnStart { get; set; }
    [Authored] public List<PlanimatorState> States { get; } = [];

    /// <summary>True from a play to the end of the frame in which the state ends, and forever for a looping state.</summary>
    public bool Playing => _currentAnimAction != AnimAction.Idle;

    /// <summary>The state that was last played or sampled; null before the first.</summary>
    public string? CurrentStateName => _currentState < 0 ? null : Current.StateName;

    private PlanimatorState Current => States[_currentState];

    public bool IsCurrentState(string stateName) => _currentState >= 0 && Current.StateName == stateName;
    public bool ContainsState(string stateName) => GetStateIndex(stateName) >= 0;
    public float GetDuration(string stateName) => GetStateIndex(stateName) is >= 0 and var index ? States[index].RangeDuration : 0;
    public int GetStateIndex(string stateName) => States.FindIndex(state => state.StateName == stateName);

    public void Play(string stateName) => Play(stateName, null);

    /// <param name="onFinish">Called at once when the state does not exist, and never for a looping state.</param>
    public void Play(string stateName, Action? onFinish)
    {
        if (_mixer is null)
        {
            Log.Error($"planimator {Name} is not yet enabled, play of the state {stateName} is not available");
            return;
        }
        var index = GetStateIndex(stateName);
        if (index < 0)
        {
            Log.Error($"Planimator. state {stateName} not found in object {Name}");
            onFinish.Fire();
            return;
        }
        Begin(index, onFinish);
        _mixer.SetTime(index, Current.EvaluateFrame(0));
        var weight = _mixer.GetWeight(index);
        if (weight >= FullWeight)
        {
            BeginRange(0);
            UpdatePlay();
            return;
        }
        _currentAnimAction = AnimAction.Blend;
        _currentTime = weight * Current.BlendDuration;
        _currentSounds = Current.BlendSounds;
        SoundUtils.CacheExpired(_currentSounds, ref _expiredSoundsCache, _currentTime);
        UpdateBlend();
    }

    /// <summary>Plays a state from a given time, without a cross-fade.</summary>
    public void Play(string stateName, float startSec, Action? onFinish)
    {
        SampleSec(stateName, startSec);
        if (_mixer is null) return;
        var index = GetStateIndex(stateName);
        if (index < 0)
        {
            onFinish.Fire();
            return;
        }
        Begin(index, onFinish);
        BeginRange(Math.Clamp(startSec, 0, Current.RangeDuration));
    }

    /// <summary>Plays a state unless it is the current one; in that case only calls the callback.</summary>
    public void PlayNoRepeat(string stateName, Action? onFinish = null)
    {
        if (IsCurrentState(stateName)) onFinish.Fire();
        else Play(stateName, onFinish);
    }

    /// <summary>Plays the first state.</summary>
    public void PlayDefault(Action? onFinish = null)
    {
        if (States.Count > 0) Play(States[0].StateName!, onFinish);
    }

    /// <summary>Stops at the current pose.</summary>
    public void Stop()
    {
        if (_mixer is null) return;
        Rest();
        DelegateExtensions.ClearAndCallCopy(ref _callback);
    }

    /// <summary>Shows the pose at a position of a state, from 0 to 1. The next play of that state starts without a cross-fade.</summary>
    public void Sample01(string stateName, float time01)
    {
        var index = GetStateIndex(stateName);
        if (index < 0) Log.Error($"State not found: {stateName}");
        else SampleSec(stateName, States[index].FromTime01(time01));
    }

    public void Sample01(float time01)
    {
        if (States.Count > 0) Sample01(States[0].StateName!, time01);
    }

    public void SampleSec(string stateName, float timeSec)
    {
        if (_mixer is null)
        {
            Log.Error($"planimator {Name} is not yet enabled, sample of the state {stateName} is not available");
            return;
        }
        var index = GetStateIndex(stateName);
        if (index < 0)
        {
            Log.Error($"State not found: {stateName}");
            return;
        }
        (_currentState, _currentAnimAction) = (index, AnimAction.Idle);
        for (var i = 0; i < _mixer.InputCount; i++) _mixer.SetWeight(i, i == index ? 1 : 0);
        _mixer.SetTime(index, Current.EvaluateFrame(timeSec));
        _mixer.PoseOnce();
    }

    public void SampleSec(float timeSec)
    {
        if (States.Count > 0) SampleSec(States[0].StateName!, timeSec);
    }

    /// <summary>Selects the state for <see cref="PlayByScroll"/>.</summary>
    public void SetAnimation(string stateName)
    {
        if (GetStateIndex(stateName) is >= 0 and var index) _animIndex = index;
    }

    /// <summary>Shows the pose for a scroll position or slider value, from 0 to 1.</summary>
    public void PlayByScroll(float time01)
    {
        if (_animIndex < States.Count) Sample01(States[_animIndex].StateName!, time01);
        else Log.Error($"{Name} has no animation state");
    }

    protected override void OnWake()
    {
        Enabled = true; // a copy of an idle planimator is disabled
        _mixer = new(Object, States.ConvertAll(state => state.Animation ?? new AnimationClip(state.StateName ?? "")));
    }

    protected override void OnStart()
    {
        if (PlayOnStart) PlayDefault();
    }

    protected override void Update()
    {
        switch (_currentAnimAction)
        {
            case AnimAction.Blend:
                _currentTime += Current.DeltaTime;
                UpdateBlend();
                break;
            case AnimAction.PlayAnimation:
                _currentTime += Current.DeltaTime;
                UpdatePlay();
                break;
            default:
                Enabled = false; // saves updates, since hundreds of tiles can be idle at once
                break;
        }
    }

    private void Begin(int index, Action? onFinish)
    {
        _play++;
        (_currentState, _callback) = (index, onFinish);
        _mixer!.Running = Enabled = true;
    }

    private void BeginRange(float time)
    {
        _currentAnimAction = AnimAction.PlayAnimation;
        _currentTime = time;
        _currentSounds = Current.AnimSounds;
        SoundUtils.CacheExpired(_currentSounds, ref _expiredSoundsCache, time);
    }

    /// <summary>Raises the new state's weight along its curve, and distributes the rest among the others.</summary>
    private void UpdateBlend()
    {
        var (mixer, duration) = (_mixer!, Current.BlendDuration);
        var target = duration <= 0 ? 1 : Current.BlendCurve.Evaluate(_currentTime / duration);
        var (total, before) = (mixer.MixerWeight, mixer.GetWeight(_currentState));
        for (var i = 0; i < mixer.InputCount; i++)
        {
            if (i == _currentState) continue;
            if (total < FullWeight) mixer.SetWeight(i, mixer.GetWeight(i) - (target - before));
            else if (total - before > 0) mixer.SetWeight(i, mixer.GetWeight(i) * (1 - target) / (total - before));
        }
        mixer.SetWeight(_currentState, target);
        SoundUtils.Play(_currentSounds, _expiredSoundsCache, _currentTime);
        if (_currentTime >= duration) BeginRange(0);
    }

    private void UpdatePlay()
    {
        var state = Current;
        if (state.SkipAnimation && Input.AnyWentDown) _currentTime = state.RangeDuration;
        _mixer!.Advance(_currentState, state.EvaluateFrame(_currentTime));
        SoundUtils.Play(_currentSounds, _expiredSoundsCache, _currentTime);
        if (_currentTime < state.RangeDuration) return;
        if (state.Loop)
        {
            _currentTime = state.RangeDuration > 0 ? _currentTime % state.RangeDuration : 0;
            _mixer.SetTime(_currentState, state.EvaluateFrame(0));
            _mixer.Advance(_currentState, state.EvaluateFrame(_currentTime));
            SoundUtils.CacheExpired(_currentSounds, ref _expiredSoundsCache);
            return;
        }
        Enabled = false;
        _ = Complete(_play);
    }

    /// <summary>Ends the state after its last pose was drawn, also when the object is hidden before that.</summary>
    private async Task Complete(int play)
    {
        await Frame.End();
        if (play != _play || _currentAnimAction != AnimAction.PlayAnimation) return; // a newer play is running
        Rest();
        if (!this.Exists()) return; // destroyed in its last frame, usually together with the code that is waiting
        try { DelegateExtensions.ClearAndCallCopy(ref _callback); }
        catch (Exception e) { Log.Error(e, this); }
    }

    private void Rest()
    {
        _currentAnimAction = AnimAction.Idle;
        _mixer!.Running = Enabled = false;
    }
}
