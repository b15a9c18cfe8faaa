namespace Vantra;

public enum ParameterKind
{
    /// <summary>On until a transition has used it.</summary>
    Trigger,
    Bool,
    Float,
}

/// <summary>A named value on which the transitions of a <see cref="StateMachine"/> depend.</summary>
[Authored]
public sealed class MachineParameter(string name, ParameterKind kind, float value = 0)
{
    public string Name { get; } = name;
    public ParameterKind Kind { get; } = kind;

    /// <summary>0 or 1 for flags.</summary>
    public float Value { get; internal set; } = value;

    public bool IsOn => Value != 0;
}
