using Q2Z.Animations;
using Vantra;

namespace QVX.UI;

/// <summary>
/// Plays the named movements of an object and what lies below it, one at a time, cross-fading from one to the next:
/// <code>
/// new Planimator { States = { Motion.State("Select", …), Motion.State("Deselect", …) } }
/// planimator.Play("Select", () => …);
/// </code>
/// An action is called once, when its movement has ended and its last pose was drawn. A new play drops the action of
/// the one before; <see cref="Stop"/> calls it.
/// </summary>
public sealed class Planimator : Component
{
    // A state that holds this much of the weight is shown alone.
    private const float FullWeight = .99f;

    public enum AnimAction { Idle = 0, PlayAnimation = 1, Blend = 2 }

    private ClipMixer? _mixer;
    private AnimAction _currentAnimAction;
    private Action? _callback;
    private List<AnimSound>? _currentSounds, _expiredSoundsCache;
    private int _currentState = -1, _animIndex, _play;
    private float _currentTime;

    /// <summary>Plays the first state when the object starts.</summary>
    [Authored] public bool PlayOnStart { get; set; }
    [Authored] public List<PlanimatorState> States { get; } = [];

    /// <summary>From a play to the end of the frame in which its movement ends; always for a looping one.</summary>
    public bool Playing => _currentAnimAction != AnimAction.Idle;

    /// <summary>The state last played or shown; null before the first.</summary>
    public string? CurrentStateName => _currentState < 0 ? null : Current.StateName;

    private PlanimatorState Current => States[_currentState];

    public bool IsCurrentState(string stateName) => _currentState >= 0 && Current.StateName == stateName;
    public bool ContainsState(string stateName) => GetStateIndex(stateName) >= 0;
    public float GetDuration(string stateName) => GetStateIndex(stateName) is >= 0 and var index ? States[index].RangeDuration : 0;
    public int GetStateIndex(string stateName) => States.FindIndex(state => state.StateName == stateName);

    public void Play(string stateName) => Play(stateName, null);

    /// <param name="onFinish">Called at once when there is no such state, and never by a looping one.</param>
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

    /// <summary>Plays on from a moment of the state, without a cross-fade.</summary>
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

    /// <summary>Leaves the state alone when it was the last one played, and calls the action at once.</summary>
    public void PlayNoRepeat(string stateName, Action? onFinish = null)
    {
        if (IsCurrentState(stateName)) onFinish.Fire();
        else Play(stateName, onFinish);
    }

    /// <summary>The first state.</summary>
    public void PlayDefault(Action? onFinish = null)
    {
        if (States.Count > 0) Play(States[0].StateName!, onFinish);
    }

    /// <summary>Leaves the pose as it is.</summary>
    public void Stop()
    {
        if (_mixer is null) return;
        Rest();
        DelegateExtensions.ClearAndCallCopy(ref _callback);
    }

    /// <summary>Shows a moment of a state, 0 to 1, and holds it. The next play of that state begins without a cross-fade.</summary>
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
        _mixer.ShowOnce();
    }

    public void SampleSec(float timeSec)
    {
        if (States.Count > 0) SampleSec(States[0].StateName!, timeSec);
    }

    /// <summary>Chooses what <see cref="PlayByScroll"/> shows.</summary>
    public void SetAnimation(string stateName)
    {
        if (GetStateIndex(stateName) is >= 0 and var index) _animIndex = index;
    }

    /// <summary>Binds a state to a scroll position or slider.</summary>
    public void PlayByScroll(float time01)
    {
        if (_animIndex < States.Count) Sample01(States[_animIndex].StateName!, time01);
        else Log.Error($"{Name} has no animation state");
    }

    protected override void OnWake()
    {
        Enabled = true; // a copy of a resting one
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
                Enabled = false; // hundreds of tiles rest at the same time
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

    /// <summary>The new state rises along its curve; the others share what it leaves.</summary>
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

    /// <summary>When the last pose was drawn. It comes also when the object is hidden until then.</summary>
    private async Task Complete(int play)
    {
        await Frame.End();
        if (play != _play || _currentAnimAction != AnimAction.PlayAnimation) return; // something newer goes on
        Rest();
        if (!this.Exists()) return; // destroyed in its last frame, and mostly with it whoever waits
        try { DelegateExtensions.ClearAndCallCopy(ref _callback); }
        catch (Exception e) { Log.Error(e, this); }
    }

    private void Rest()
    {
        _currentAnimAction = AnimAction.Idle;
        _mixer!.Running = Enabled = false;
    }
}
