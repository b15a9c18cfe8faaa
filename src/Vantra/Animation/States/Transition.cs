namespace Vantra;

/// <summary>
/// A transition from one state to another, taken when all its conditions are met:
/// <code>Transition.To("Race").When("Is_Race").Fading(.3f)</code>
/// </summary>
public sealed record Transition
{
    private enum Test { On, Off, Above }

    private readonly record struct Condition(string Parameter, Test Test, float Value);

    private Condition[] Conditions { get; init; } = [];

    /// <summary>Name of the state that it leads to.</summary>
    public string Target { get; private init; } = "";

    /// <summary>Seconds of the cross-fade.</summary>
    public float Seconds { get; private init; }

    /// <summary>How long the state must have lasted, in lengths of its clip.</summary>
    public float ExitTime { get; private init; }

    public static Transition To(string state) => new() { Target = state };

    /// <summary>Requires a flag to be on. Taking the transition resets a trigger.</summary>
    public Transition When(string parameter) => With(new(parameter, Test.On, 0));
    public Transition Unless(string parameter) => With(new(parameter, Test.Off, 0));
    public Transition WhenAbove(string parameter, float value) => With(new(parameter, Test.Above, value));

    /// <param name="laps">1 is the end of the state's clip.</param>
    public Transition After(float laps) => this with { ExitTime = laps };

    public Transition Fading(float seconds) => this with { Seconds = seconds };

    internal bool IsOpen(StateMachine machine, float normalizedTime)
    {
        if (normalizedTime < ExitTime) return false;
        foreach (var condition in Conditions)
            if (!Holds(condition, machine.Find(condition.Parameter))) return false;
        return true;
    }

    internal void UseTriggers(StateMachine machine)
    {
        foreach (var condition in Conditions)
            if (machine.Find(condition.Parameter) is { Kind: ParameterKind.Trigger } trigger) trigger.Value = 0;
    }

    private static bool Holds(in Condition condition, MachineParameter? parameter) => parameter is not null && condition.Test switch
    {
        Test.On => parameter.IsOn,
        Test.Off => !parameter.IsOn,
        _ => parameter.Value > condition.Value,
    };

    private Transition With(Condition condition) => this with { Conditions = [.. Conditions, condition] };
}
