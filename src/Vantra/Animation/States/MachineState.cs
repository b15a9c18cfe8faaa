namespace Vantra;

/// <summary>A state of a <see cref="StateMachine"/>: a clip that plays, behaviours that run, and transitions to other states.</summary>
[Authored]
public sealed class MachineState(string name)
{
    public string Name { get; } = name;

    /// <summary>Without a clip, the state is one second long.</summary>
    public AnimationClip? Clip { get; init; }
    public float Speed { get; init; } = 1;

    /// <summary>Whether the clip repeats; otherwise it stays at its end.</summary>
    public bool Loops { get; init; }
    public List<StateBehaviour> Behaviours { get; } = [];
    public List<Transition> Transitions { get; } = [];

    internal float Length => Clip is { Length: > 0 } clip ? clip.Length : 1;
}

/// <summary>A set of states of which one is active at a time. Each layer is blended over the previous ones by its weight.</summary>
[Authored]
public sealed class StateLayer(string name)
{
    public string Name { get; } = name;
    public float Weight { get; set; } = 1;

    /// <summary>The first one is active at the start.</summary>
    public List<MachineState> States { get; } = [];

    /// <summary>Transitions that are possible from every state except their own target.</summary>
    public List<Transition> FromAny { get; } = [];
}

/// <summary>The active state, as passed to its behaviours.</summary>
/// <param name="FullPathHash">Of "layer.state"; see <see cref="StateMachine.Hash"/>.</param>
/// <param name="NormalizedTime">Time since the state was entered, in lengths of its clip: 2.5 is half-way through the third loop.</param>
public readonly record struct StateInfo(string Name, int FullPathHash, float NormalizedTime, float Length);

/// <summary>Code that runs with a state. Each machine has its own instance for each state; authored members are copied with the machine.</summary>
[Authored]
public abstract class StateBehaviour
{
    /// <summary>Called when the machine wakes.</summary>
    protected internal virtual void OnCreated(StateMachine machine) { }
    protected internal virtual void OnEntered(StateMachine machine, StateInfo state, int layer) { }

    /// <summary>Called in every frame in the state, from the one after it was entered.</summary>
    protected internal virtual void OnUpdated(StateMachine machine, StateInfo state, int layer) { }
    protected internal virtual void OnLeft(StateMachine machine, StateInfo state, int layer) { }
    protected internal virtual void OnDestroyed(StateMachine machine) { }
}
