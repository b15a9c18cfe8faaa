namespace Vantra;

/// <summary>What a <see cref="StateMachine"/> can be in: a clip that plays, behaviours that act, and the ways out.</summary>
[Authored]
public sealed class MachineState(string name)
{
    public string Name { get; } = name;

    /// <summary>Without one the state lasts a second a lap.</summary>
    public AnimationClip? Clip { get; init; }
    public float Speed { get; init; } = 1;

    /// <summary>Off, the clip stays at its end.</summary>
    public bool Loops { get; init; }
    public List<StateBehaviour> Behaviours { get; } = [];
    public List<Transition> Transitions { get; } = [];

    internal float Length => Clip is { Length: > 0 } clip ? clip.Length : 1;
}

/// <summary>States of which one holds at a time. A layer above others poses over them, as far as its weight goes.</summary>
[Authored]
public sealed class StateLayer(string name)
{
    public string Name { get; } = name;
    public float Weight { get; set; } = 1;

    /// <summary>The first one holds at the start.</summary>
    public List<MachineState> States { get; } = [];

    /// <summary>Open from every state but their own target.</summary>
    public List<Transition> FromAny { get; } = [];
}

/// <summary>A state that holds, as its behaviours see it.</summary>
/// <param name="FullPathHash">Of "layer.state"; see <see cref="StateMachine.Hash"/>.</param>
/// <param name="NormalizedTime">Laps since it was entered: 2.5 is half-way through the third.</param>
public readonly record struct StateInfo(string Name, int FullPathHash, float NormalizedTime, float Length);

/// <summary>
/// Code that belongs to a state. Each machine has its own object for each state; what an author sets is copied with
/// the machine.
/// </summary>
[Authored]
public abstract class StateBehaviour
{
    /// <summary>The machine wakes.</summary>
    protected internal virtual void OnCreated(StateMachine machine) { }
    protected internal virtual void OnEntered(StateMachine machine, StateInfo state, int layer) { }

    /// <summary>Every frame in the state, from the one after it was entered.</summary>
    protected internal virtual void OnUpdated(StateMachine machine, StateInfo state, int layer) { }
    protected internal virtual void OnLeft(StateMachine machine, StateInfo state, int layer) { }
    protected internal virtual void OnDestroyed(StateMachine machine) { }
}
