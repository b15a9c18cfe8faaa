using QVX.Tutorial;
using Vantra;

namespace QVX.Race.AnimatorStateBehaviour;

/// <summary>Lets the player drive the burnout, which their first touch of the throttle starts.</summary>
internal sealed class BurnoutActivateBehaviour : BaseBehaviour
{
    protected override void OnEntered(StateMachine machine, StateInfo state, int layer) => DragRaceObject?.ShowInstruments();

    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        if (DragRaceProvider is { RaceIsPrepared: true }) machine.ActivateParameter(ParameterName);
    }
}

/// <summary>Sets its parameter when the race has put the cars on the line, even if the film has not got that far.</summary>
internal sealed class MovedToStartBehaviour : BaseBehaviour
{
    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        if (DragRaceProvider is { RaceIsMovedToStart: true }) machine.ActivateParameter(ParameterName);
    }
}

/// <summary>Waits on the start line, and sets its parameter when the light turns green.</summary>
internal sealed class RaceStartBehaviour : BaseBehaviour
{
    private bool _isActivated;

    protected override void OnEntered(StateMachine machine, StateInfo state, int layer)
    {
        if (DragRaceProvider is { IsBurnout: false }) DragRaceObject!.ShowInstruments();
    }

    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        if (_isActivated || DragRaceProvider is not { RaceIsStarted: true }) return;
        _isActivated = true;
        machine.ActivateParameter(ParameterName);
    }
}

/// <summary>Sets its parameter when a car is about to finish.</summary>
internal sealed class RaceFinishBehaviour : BaseBehaviour
{
    private bool _isDisabled;

    /// <summary>Seconds before the finish line, at the current speed; 0 waits until the car has finished.</summary>
    [Authored] public float TimeToFinishSec { get; init; }
    [Authored] public bool CheckPlayerCar { get; init; } = true;
    [Authored] public bool CheckOpponentCar { get; init; }

    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        // Not during a pause: a close finish closes the instruments, which would then be missing below the question whether to leave.
        if (_isDisabled || TimeScaler.IsHeld || DragRaceProvider is not { } mode) return;
        var isNear = CheckPlayerCar && IsNear(mode, mode.PlayerCar, mode.PlayerFinishedTime) || CheckOpponentCar && IsNear(mode, mode.OpponentCar, mode.OpponentFinishedTime);
        if (isNear) machine.ActivateParameter(ParameterName);
        _isDisabled = isNear || mode.RaceIsFinished;
    }

    /// <summary>
    /// A false start also counts as finished, far from the line. A car that rocks back on the start line has a negative time to the
    /// finish.
    /// </summary>
    private bool IsNear(IDragRaceMode mode, Customizer.CarBuilder.CarData? car, float finishedTime)
    {
        if (car is null || finishedTime > 0) return car is not null;
        var left = mode.Logic.GetTimeToFinishByCar(car.Vyro!.CommonCar);
        return left >= 0 && left < TimeToFinishSec;
    }
}

/// <summary>Sets its parameter when the rival has finished.</summary>
internal sealed class RaceOpponentFinishedBehaviour : BaseBehaviour
{
    [Authored] public required string OpponentWinParameterName { get; init; }

    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        if (DragRaceProvider is { OpponentFinishedTime: > 0 }) machine.ActivateParameter(OpponentWinParameterName);
    }
}

/// <summary>Sets the trigger for a win or a loss. The official outcome counts for more than the times.</summary>
internal sealed class RaceResultBehaviour : BaseBehaviour
{
    [Authored] public required string WinParameterName { get; init; }
    [Authored] public required string LoseParameterName { get; init; }

    protected override void OnEntered(StateMachine machine, StateInfo state, int layer)
    {
        if (DragRaceObject is { } race) machine.ActivateParameter(race.IsWin ?? race.IsAhead ? WinParameterName : LoseParameterName);
    }
}

/// <summary>Lets the player skip the rest of the finish with any button, once both cars have finished.</summary>
internal sealed class SkipFinishBehaviour : BaseBehaviour
{
    /// <summary>A press this soon is ignored, because it may be a late shift.</summary>
    [Authored] public float IgnoredSeconds { get; init; } = .5f;

    private double _startedAt;

    protected override void OnEntered(StateMachine machine, StateInfo state, int layer) => _startedAt = GameTime.UnscaledNow;

    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        if (DragRaceProvider is { RaceIsFinished: true } && GameTime.UnscaledNow > _startedAt + IgnoredSeconds && Input.AnyWentDown)
            machine.ActivateParameter(ParameterName);
    }
}
