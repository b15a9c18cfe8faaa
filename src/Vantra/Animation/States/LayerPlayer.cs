/*
 * Advances the states of one layer and blends their clips through a mixer that has one input per
 * state, so a state's index also selects its weight, time, hash and mixer input. StateMachine
 * creates a player per layer, enters the first state with Begin and calls Step in its Animate. A
 * step moves the times on, runs behaviours, takes at most one transition, then fades and hands
 * weights and times to the mixer, which writes the pose later.
 */
namespace Vantra;

/// <summary>Runs one layer of a state machine.</summary>
internal sealed class LayerPlayer
{
    private readonly StateMachine _machine;
    private readonly StateLayer _layer;
    private readonly int _index;
    private readonly ClipMixer _mixer;
    private readonly float[] _weights, _times;
    private readonly int[] _hashes;
    private int _current = -1;
    private float _fadeSeconds, _fadeTime;

    public LayerPlayer(StateMachine machine, StateLayer layer, int index)
    {
        (_machine, _layer, _index) = (machine, layer, index);
        _weights = new float[layer.States.Count];
        _times = new float[layer.States.Count];
        _hashes = [.. layer.States.Select(state => StateMachine.Hash($"{layer.Name}.{state.Name}"))];
        // A state without a clip gets an empty one, which keeps the mixer's inputs aligned with
        // the states. Layers above the first fill missing weight from the pose already on the
        // object.
        _mixer = new(machine.Object, [.. layer.States.Select(state => state.Clip ?? new AnimationClip(state.Name))]) { IsOverlay = index > 0 };
    }

    public bool IsPosing
    {
        set => _mixer.Running = value;
    }

    public StateInfo Info => _current < 0 ? default : new(
        Current.Name, _hashes[_current], _times[_current] / Current.Length, Current.Length);

    private MachineState Current => _layer.States[_current];

    public void Create() => CallAllBehaviours(static (behaviour, player) => behaviour.OnCreated(player._machine));
    public void Destroy() => CallAllBehaviours(static (behaviour, player) => behaviour.OnDestroyed(player._machine));

    public void Begin()
    {
        // The check on the current state keeps one that Play entered before the start.
        if (_layer.States.Count > 0 && _current < 0) Go(0, 0);
    }

    public void Go(string state, float fadeSeconds)
    {
        var index = _layer.States.FindIndex(known => known.Name == state);
        if (index >= 0) Go(index, fadeSeconds);
        else Log.Error($"{_machine}: the layer {_layer.Name} has no state \"{state}\".");
    }

    public void Step(float seconds)
    {
        if (_current < 0) return;
        // States that are fading out play on. The current one counts even at weight 0, which it
        // has just after Play.
        for (var i = 0; i < _times.Length; i++)
            if (i == _current || _weights[i] > 0) _times[i] += seconds * _layer.States[i].Speed;
        CallBehaviours(static (behaviour, player) => behaviour.OnUpdated(player._machine, player.Info, player._index));
        if (FindOpen() is { } transition)
        {
            // Triggers are reset before the behaviours of Go run, so a trigger set in OnLeft or
            // OnEntered stays on for a later step.
            transition.UseTriggers(_machine);
            Go(transition.Target, transition.Seconds);
        }
        Fade(seconds);
        Pose();
    }

    private void Go(int index, float fadeSeconds)
    {
        // Must come before the switch, because Info describes the current state.
        if (_current >= 0) CallBehaviours(static (behaviour, player) => behaviour.OnLeft(player._machine, player.Info, player._index));
        (_current, _fadeSeconds, _fadeTime) = (index, fadeSeconds, 0);
        _times[index] = 0;
        CallBehaviours(static (behaviour, player) => behaviour.OnEntered(player._machine, player.Info, player._index));
    }

    private Transition? FindOpen()
    {
        var time = _times[_current] / Current.Length;
        // Without the test of the target, a condition that stays true would enter the same state
        // again in every frame.
        foreach (var transition in _layer.FromAny)
            if (transition.Target != Current.Name && transition.IsOpen(_machine, time)) return transition;
        foreach (var transition in Current.Transitions)
            if (transition.IsOpen(_machine, time)) return transition;
        return null;
    }

    /// <summary>Raises the weight of the current state linearly; the other states share the rest.</summary>
    private void Fade(float seconds)
    {
        _fadeTime += seconds;
        var target = _fadeSeconds <= 0 ? 1 : MathF.Min(_fadeTime / _fadeSeconds, 1);
        // Returning to a half-faded state must not drop its weight: from 0.75 with a fade of 1 s,
        // it stays at 0.75 until 0.75 s have passed.
        target = MathF.Max(target, _weights[_current]);
        var others = 0f;
        for (var i = 0; i < _weights.Length; i++)
            if (i != _current) others += _weights[i];
        // Keeps the sum at 1: with others at 0.6 and 0.2 and a target of 0.5, they become 0.375
        // and 0.125.
        for (var i = 0; i < _weights.Length; i++)
            if (i != _current) _weights[i] = others > 0 ? _weights[i] * (1 - target) / others : 0;
        // With nothing to fade from, as on the first entry, the state gets full weight at once.
        _weights[_current] = others > 0 ? target : 1;
    }

    private void Pose()
    {
        var layer = _index == 0 ? 1 : _layer.Weight;
        for (var i = 0; i < _weights.Length; i++)
        {
            _mixer.SetWeight(i, _weights[i] * layer);
            // Comes after SetWeight, so that a state that has faded out is also cleared in the
            // mixer.
            if (_weights[i] == 0) continue;
            var state = _layer.States[i];
            var time = state.Loops ? Maths.Repeat(_times[i], state.Length) : MathF.Min(_times[i], state.Length);
            if (time < _mixer.GetTime(i)) _mixer.SetTime(i, 0); // the clip began again, or the state was entered again
            _mixer.Advance(i, time);
        }
    }

    private void CallBehaviours(Action<StateBehaviour, LayerPlayer> call) => CallBehaviours(Current, call);

    private void CallAllBehaviours(Action<StateBehaviour, LayerPlayer> call)
    {
        foreach (var state in _layer.States) CallBehaviours(state, call);
    }

    private void CallBehaviours(MachineState state, Action<StateBehaviour, LayerPlayer> call)
    {
        foreach (var behaviour in state.Behaviours)
        {
            try { call(behaviour, this); }
            catch (Exception e) { Log.Error(e, _machine); }
        }
    }
}
