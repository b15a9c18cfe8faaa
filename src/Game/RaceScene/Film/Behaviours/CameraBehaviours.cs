using System.Numerics;
using Vantra;
using Vyro;

namespace QVX.Race.AnimatorStateBehaviour;

/// <summary>Runs its parameter up and down between two values, for ever.</summary>
internal sealed class TimerBehaviour : BaseBehaviour
{
    private PingPong _timer;

    /// <summary>How many times a second it moves from one value to the other.</summary>
    [Authored] public float Speed { get; init; } = 1;
    [Authored] public float StartOffset { get; init; }
    [Authored] public float EndOffset { get; init; } = 1;

    protected override void OnEntered(StateMachine machine, StateInfo state, int layer) => _timer = default;

    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        machine.SetFloat(ParameterName, Maths.Lerp(StartOffset, EndOffset, _timer.Share(_timer.Time)));
        _timer.Advance(Speed);
    }
}

/// <summary>Repeats a time from 0 to 1, where every second pass runs backwards.</summary>
internal struct PingPong
{
    private bool _isBack;

    public float Time { get; private set; }

    public void Advance(float speed)
    {
        Time += speed * GameTime.Delta;
        if (Time > 1) (Time, _isBack) = (0, !_isBack);
    }

    /// <param name="progress">Progress of the current pass, 0 to 1.</param>
    public readonly float Share(float progress) => _isBack ? 1 - progress : progress;
}

/// <summary>Moves a camera about what it follows, there and back.</summary>
internal sealed class MoveAroundCameraBehaviour : BaseBehaviour
{
    private CameraFollow? _camera;
    private PingPong _timer;

    [Authored] public required string CameraName { get; init; }
    [Authored] public required Vector3 StartOffset { get; init; }
    [Authored] public required Vector3 EndOffset { get; init; }

    /// <summary>How many times a second it moves from one offset to the other.</summary>
    [Authored] public float Speed { get; init; } = 1;
    [Authored] public required Curve SpeedCurve { get; init; }

    protected override void OnEntered(StateMachine machine, StateInfo state, int layer) => (_camera, _timer) = (machine.FirstOrDefault<CameraFollow>(CameraName), default);

    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        if (_camera is null) return;
        _camera.FollowOffset = Vector3.Lerp(StartOffset, EndOffset, _timer.Share(Math.Clamp(SpeedCurve.Evaluate(_timer.Time), 0, 1)));
        _timer.Advance(Speed);
    }
}

/// <summary>Moves the camera to the side from which the rival can be seen past the player's car.</summary>
internal sealed class CameraSwoopBehaviour : BaseBehaviour
{
    private ChaseCamera? _camera;

    [Authored] public required string CameraName { get; init; }

    // The player's lead, in metres, at which the camera is completely on one side or on the other.
    [Authored] public required float MinDistance { get; init; }
    [Authored] public required float MaxDistance { get; init; }

    protected override void OnEntered(StateMachine machine, StateInfo state, int layer) => _camera = machine.FirstOrDefault<ChaseCamera>(CameraName);

    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        if (_camera is not null && Lead is { } lead) _camera.CameraSide = Math.Clamp(1 - (lead - MinDistance) / (MaxDistance - MinDistance), 0, 1);
    }
}

/// <summary>Shakes the camera, depending on the car's speed, its revs, or its distance.</summary>
internal sealed class CameraNoiseBehaviour : BaseBehaviour
{
    private CameraNoise[] _noise = [];
    private float _speedFactor;

    /// <summary>The first one counts; the others may share its noise.</summary>
    [Authored] public required string[] CameraName { get; init; }
    [Authored] public bool ShareNoiseBetweenCameras { get; init; }

    // Both over the strength of the shaking, 0 to 1.
    [Authored] public required Curve AmplitudeCurve { get; init; }
    [Authored] public required Curve FrequencyCurve { get; init; }
    [Authored] public required float MaxAmplitude { get; init; }
    [Authored] public required float MaxFrequency { get; init; }

    [Authored] public float MaxCarSpeedInKMH { get; init; } = 200;
    [Authored] public bool UseCarRPM { get; init; }

    // For a camera that stands beside the road: metres before and behind the car, and the speed below which the noise stays as it was.
    [Authored] public bool UseDistanceToCamera { get; init; }
    [Authored] public Vector2 MaxEffectDistance { get; init; }
    [Authored] public float MinCarSpeed { get; init; }

    protected override void OnEntered(StateMachine machine, StateInfo state, int layer)
    {
        var cameras = ShareNoiseBetweenCameras ? CameraName : CameraName[..1];
        _noise = [.. cameras.Select(machine.FirstOrDefault<CameraNoise>).OfType<CameraNoise>()];
    }

    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        if (_noise.Length == 0 || CarPlayer is not { } car) return;
        _speedFactor = UseDistanceToCamera ? GetDistanceFactor(car) : UseCarRPM ? (car.Rpm - car.EngineIdleRpm) / (car.EngineRevLimiter - car.EngineIdleRpm) : car.SpeedKmh / MaxCarSpeedInKMH;
        _speedFactor = Math.Clamp(_speedFactor, 0, 1);
        foreach (var noise in _noise)
            (noise.FrequencyGain, noise.AmplitudeGain) = (MaxFrequency * FrequencyCurve.Evaluate(_speedFactor), MaxAmplitude * AmplitudeCurve.Evaluate(_speedFactor));
    }

    private float GetDistanceFactor(Car car)
    {
        if (car.SpeedKmh < MinCarSpeed) return _speedFactor;
        var (camera, place) = (_noise[0].Get<VirtualCamera>()!.State.Position, car.Transform.Position);
        var ahead = camera.X - place.X;
        return ahead < MaxEffectDistance.X && -ahead < MaxEffectDistance.Y ? Vector3.Distance(camera, place) / MaxEffectDistance.Y : 0;
    }
}
