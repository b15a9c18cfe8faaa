using QVX.Render;
using QVX.Tutorial;
using QVX.UI;
using Vantra;

namespace QVX.Race.AnimatorStateBehaviour;

/// <summary>Takes the instruments away, and says that the cars cross the line so close together that it pays to look.</summary>
internal sealed class SlowMotionTriggerBehaviour : BaseBehaviour
{
    /// <summary>Metres.</summary>
    [Authored] public float DistanceBetweenCars { get; init; } = 10;

    protected override void OnEntered(StateMachine machine, StateInfo state, int layer)
    {
        if (DragRaceObject is not { IsOnline: false }) return; // his rival's time cannot be slowed
        HUDScreen.Screen.Object.SetActive(false); // within the cut
        HUDScreen.Close().Forget();
        if (Lead is { } lead && MathF.Abs(lead) < DistanceBetweenCars) machine.ActivateParameter(ParameterName);
    }
}

/// <summary>Slows the time along a curve, and says when that is over.</summary>
internal sealed class SinglePlayerSlowMotionBehaviour : BaseBehaviour
{
    private float _timer;

    /// <summary>Speeds of the time, over the share of its seconds.</summary>
    [Authored] public required Curve SlowMotionCurve { get; init; }

    /// <summary>By the clock.</summary>
    [Authored] public float SlowMotionTimeSec { get; init; } = 2.5f;

    protected override void OnEntered(StateMachine machine, StateInfo state, int layer)
    {
        _timer = 0;
        SlowMotionCamera.Open().Forget();
    }

    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        if (GameTime.Scale == 0) return; // the player is asked something
        _timer += GameTime.UnscaledDelta;
        TimeScaler.Set(_timer < SlowMotionTimeSec ? SlowMotionCurve.Evaluate(_timer / SlowMotionTimeSec) : 1);
        if (_timer >= SlowMotionTimeSec && DragRaceProvider is { PlayerFinishedTime: > 0 }) machine.ActivateParameter(ParameterName);
    }

    protected override void OnLeft(StateMachine machine, StateInfo state, int layer)
    {
        TimeScaler.Set(1);
        SlowMotionCamera.Close().Forget();
    }

    /// <summary>The next scene runs at its usual speed.</summary>
    protected override void OnDestroyed(StateMachine machine)
    {
        if (_timer > 0 && GameTime.Scale is > 0 and < 1) TimeScaler.Set(1);
    }
}

/// <summary>The cars blur, not the world.</summary>
internal sealed class InvertMotionBlur : StateBehaviour
{
    protected override void OnCreated(StateMachine machine) => PostProcessor.InvertMotionBlur = false;

    protected override void OnEntered(StateMachine machine, StateInfo state, int layer) => PostProcessor.InvertMotionBlur = true;

    protected override void OnLeft(StateMachine machine, StateInfo state, int layer) => PostProcessor.InvertMotionBlur = false;
}
