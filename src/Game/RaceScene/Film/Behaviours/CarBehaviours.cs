using Vantra;

namespace QVX.Race.AnimatorStateBehaviour;

/// <summary>Says which car is ahead, or that they are close.</summary>
internal sealed class CarPositionsBehaviour : BaseBehaviour
{
    // Metres by which the rival must lie behind the player, and before him, to be no longer close.
    [Authored] public required float DistanceBeforePlayer { get; init; }
    [Authored] public required float DistanceAfterPlayer { get; init; }

    [Authored] public required string PlayerAheadParameterName { get; init; }
    [Authored] public required string OpponentAheadParameterName { get; init; }
    [Authored] public required string CarsCloseParameterName { get; init; }

    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        var lead = Lead ?? float.MaxValue;
        var name = lead > DistanceBeforePlayer ? PlayerAheadParameterName : lead < -DistanceAfterPlayer ? OpponentAheadParameterName : CarsCloseParameterName;
        // Triggers of earlier frames that no way has used are stale.
        machine.SetTrigger(PlayerAheadParameterName, false);
        machine.SetTrigger(OpponentAheadParameterName, false);
        machine.SetTrigger(CarsCloseParameterName, false);
        machine.ActivateParameter(name);
    }
}

/// <summary>Says whether the cars have lost each other. Short races are over before another view would pay.</summary>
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

/// <summary>Says that a long race has come to its last gear.</summary>
internal sealed class CarLastGearBehaviour : BaseBehaviour
{
    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        if (DragRaceProvider is { Distance: > PlayerCarFarawayBehaviour.LongRace } && CarPlayer is { } car && car.Gear == car.NumGears)
            machine.ActivateParameter(ParameterName);
    }
}
