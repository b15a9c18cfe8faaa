using Vantra;

namespace QVX.Race.AnimatorStateBehaviour;

/// <summary>Sets the trigger for the car that is ahead, or the one for cars that are close.</summary>
internal sealed class CarPositionsBehaviour : BaseBehaviour
{
    // Metres that the rival must be behind the player, or ahead, to no longer count as close.
    [Authored] public required float DistanceBeforePlayer { get; init; }
    [Authored] public required float DistanceAfterPlayer { get; init; }

    [Authored] public required string PlayerAheadParameterName { get; init; }
    [Authored] public required string OpponentAheadParameterName { get; init; }
    [Authored] public required string CarsCloseParameterName { get; init; }

    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        var lead = Lead ?? float.MaxValue;
        var name = lead > DistanceBeforePlayer ? PlayerAheadParameterName : lead < -DistanceAfterPlayer ? OpponentAheadParameterName : CarsCloseParameterName;
        // Triggers that no transition has used in an earlier frame are outdated.
        machine.SetTrigger(PlayerAheadParameterName, false);
        machine.SetTrigger(OpponentAheadParameterName, false);
        machine.SetTrigger(CarsCloseParameterName, false);
        machine.ActivateParameter(name);
    }
}

/// <summary>Sets whether the cars are far apart. Short races end before another view would be worth it.</summary>
internal sealed class PlayerCarFarawayBehaviour : BaseBehaviour
{
    public const float LongRace = 800;

    /// <summary>Metres.</summary>
    [Authored] public required float Distance { get; init; }

    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        if (Lead is { } lead) machine.SetBool(ParameterName, MathF.Abs(lead) > Distance && DragRaceProvider!.Distance > LongRace);
    }
}

/// <summary>Sets its parameter when the player reaches the last gear in a long race.</summary>
internal sealed class CarLastGearBehaviour : BaseBehaviour
{
    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        if (DragRaceProvider is { Distance: > PlayerCarFarawayBehaviour.LongRace } && CarPlayer is { } car && car.Gear == car.NumGears)
            machine.ActivateParameter(ParameterName);
    }
}
