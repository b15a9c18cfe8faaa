using QVX.Render;
using QVX.Tutorial;
using QVX.UI;
using Vantra;

namespace QVX.Race.AnimatorStateBehaviour;

/// <summary>Hides the instruments, and sets its parameter if the cars are so close together that slow motion is worth it.</summary>
internal sealed class SlowMotionTriggerBehaviour : BaseBehaviour
{
    /// <summary>Metres.</summary>
    [Authored] public float DistanceBetweenCars { get; init; } = 10;

    protected override void OnEntered(StateMachine machine, StateInfo state, int layer)
    {
        if (DragRaceObject is not { IsOnline: false }) return; // the time of an online rival cannot be slowed
        HUDScreen.Screen.Object.SetActive(false); // at once, during the cut
        HUDScreen.Close().Forget();
        if (Lead is { } lead && MathF.Abs(lead) < DistanceBetweenCars) machine.ActivateParameter(ParameterName);
    }
}

/// <summary>Slows down time along a curve, and sets its parameter when that is over.</summary>
internal sealed class SinglePlayerSlowMotionBehaviour : BaseBehaviour
{
    private float _timer;

    /// <summary>Speed of time over the share of <see cref="SlowMotionTimeSec"/>.</summary>
    [Authored] public required Curve SlowMotionCurve { get; init; }

    /// <summary>In real time.</summary>
    [Authored] public float SlowMotionTimeSec { get; init; } = 2.5f;

    protected override void OnEntered(StateMachine machine, StateInfo state, int layer)
    {
        _timer = 0;
        SlowMotionCamera.Open().Forget();
    }

    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        if (GameTime.Scale == 0) return; // the game is paused by a question to the player
        _timer += GameTime.UnscaledDelta;
        TimeScaler.Set(_timer < SlowMotionTimeSec ? SlowMotionCurve.Evaluate(_timer / SlowMotionTimeSec) : 1);
        if (_timer >= SlowMotionTimeSec && DragRaceProvider is { PlayerFinishedTime: > 0 }) machine.ActivateParameter(ParameterName);
    }

    protected override void OnLeft(StateMachine machine, StateInfo state, int layer)
    {
        TimeScaler.Set(1);
        SlowMotionCamera.Close().Forget();
    }

    /// <summary>Resets the speed of time for the next scene.</summary>
    protected override void OnDestroyed(StateMachine machine)
    {
        if (_timer > 0 && GameTime.Scale is > 0 and < 1) TimeScaler.Set(1);
    }
}

/// <summary>Blurs the cars instead of the world.</summary>
internal sealed class InvertMotionBlur : StateBehaviour
{
    protected override void OnCreated(StateMachine machine) => PostProcessor.InvertMotionBlur = false;

    protected override void OnEntered(StateMachine machine, StateInfo state, int layer) => PostProcessor.InvertMotionBlur = true;

    protected override void OnLeft(StateMachine machine, StateInfo state, int layer) => PostProcessor.InvertMotionBlur = false;
}
