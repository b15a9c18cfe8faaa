using Vantra;

namespace QVX.Race.AnimatorStateBehaviour;

/// <summary>Hands the burnout over to the driver; his first touch of the throttle begins it.</summary>
internal sealed class BurnoutActivateBehaviour : BaseBehaviour
{
    protected override void OnEntered(StateMachine machine, StateInfo state, int layer) => DragRaceObject?.ShowInstruments();

    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        if (DragRaceProvider is { RaceIsPrepared: true }) machine.ActivateParameter(ParameterName);
    }
}

/// <summary>Says that the cars have come to the line, if the film has not shown it by then.</summary>
internal sealed class MovedToStartBehaviour : BaseBehaviour
{
    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        if (DragRaceProvider is { RaceIsMovedToStart: true }) machine.ActivateParameter(ParameterName);
    }
}

/// <summary>The cars stand on the line. It says when the light is green.</summary>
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

/// <summary>Says that a car is about to cross the line.</summary>
internal sealed class RaceFinishBehaviour : BaseBehaviour
{
    private bool _isDisabled;

    /// <summary>At its present speed. 0 waits until it is home.</summary>
    [Authored] public float TimeToFinishSec { get; init; }
    [Authored] public bool CheckPlayerCar { get; init; } = true;
    [Authored] public bool CheckOpponentCar { get; init; }

    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        if (_isDisabled || DragRaceProvider is not { } mode) return;
        var isNear = CheckPlayerCar && IsNear(mode, mode.PlayerCar, mode.PlayerFinishedTime) || CheckOpponentCar && IsNear(mode, mode.OpponentCar, mode.OpponentFinishedTime);
        if (isNear) machine.ActivateParameter(ParameterName);
        _isDisabled = isNear || mode.RaceIsFinished;
    }

    /// <summary>
    /// A false start is entered as a finish, too, far from the line. A car that rocks back on the start line has a time to the finish
    /// below 0.
    /// </summary>
    private bool IsNear(IDragRaceMode mode, Customizer.CarBuilder.CarData? car, float finishedTime)
    {
        if (car is null || finishedTime > 0) return car is not null;
        var left = mode.Logic.GetTimeToFinishByCar(car.Vyro!.CommonCar);
        return left >= 0 && left < TimeToFinishSec;
    }
}

/// <summary>Says that the rival is home.</summary>
internal sealed class RaceOpponentFinishedBehaviour : BaseBehaviour
{
    [Authored] public required string OpponentWinParameterName { get; init; }

    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        if (DragRaceProvider is { OpponentFinishedTime: > 0 }) machine.ActivateParameter(OpponentWinParameterName);
    }
}

/// <summary>Says who has won. What a judge has said counts for more than the times.</summary>
internal sealed class RaceResultBehaviour : BaseBehaviour
{
    [Authored] public required string WinParameterName { get; init; }
    [Authored] public required string LoseParameterName { get; init; }

    protected override void OnEntered(StateMachine machine, StateInfo state, int layer)
    {
        if (DragRaceObject is { } race) machine.ActivateParameter(race.IsWin ?? race.IsAhead ? WinParameterName : LoseParameterName);
    }
}

/// <summary>Who has seen enough of the finish goes on with a press, once both cars are home.</summary>
internal sealed class SkipFinishBehaviour : BaseBehaviour
{
    /// <summary>A shift that came late is no wish to go on.</summary>
    [Authored] public float IgnoredSeconds { get; init; } = .5f;

    private double _begin;

    protected override void OnEntered(StateMachine machine, StateInfo state, int layer) => _begin = GameTime.UnscaledNow;

    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        if (DragRaceProvider is { RaceIsFinished: true } && GameTime.UnscaledNow > _begin + IgnoredSeconds && Input.AnyWentDown)
            machine.ActivateParameter(ParameterName);
    }
}
