using System.Numerics;
using Vantra;
using Vyro;

namespace QVX.Race;

/// <summary>
/// Signals that the cars were simulated; implemented by a component on a root of a race's scene. Online races raise the event from their
/// own thread.
/// </summary>
public interface ISimulationSteps
{
    event Action<long>? OnFixedUpdate;
}

/// <summary>
/// Shows the simulated car, which moves in steps, as one smooth motion. Every step starts a new blend from the visible pose to the
/// position that the car will have reached when the blend ends, so that the visible car does not lag behind.
/// </summary>
public sealed class InterpolationVyro : Component
{
    /// <summary>Number of steps before blending starts.</summary>
    private const int MaxQueue = 5;
    private const float BlendSeconds = .1f;

    private readonly record struct Pose(Vector3 Position, Quaternion Rotation)
    {
        public static Pose Blend(Pose from, Pose to, float share) =>
            new(Vector3.Lerp(from.Position, to.Position, share), Quaternion.Slerp(from.Rotation, to.Rotation, share));
    }

    /// <summary>Guards the poses: steps may come from the thread of an online race.</summary>
    private readonly Lock _poses = new();

    private VYROCar? _car;
    private ISimulationSteps? _race;
    private bool _isInitialized;
    private Pose _from, _to, _last;
    private int _countQueue;
    private float _sinceStep;

    /// <summary>Whether steps run on the game's thread, between frames, and not on the thread of an online race.</summary>
    private bool _stepsWithGame;

    /// <summary>Added to the simulated position; takes effect with the next step.</summary>
    public Vector3 Offset { get; private set; }

    public void AddOffset(Vector3 offset) => Offset += offset;
    public void SetOffset(Vector3 offset) => Offset = offset;

    public void Init() => _car ??= Get<VYROCar>();

    public void ForceUpdateTransform()
    {
        lock (_poses) _last = SimulatedPose;
        Transform.SetPose(_last.Position, _last.Rotation);
    }

    public void OnFixedUpdate(long tick)
    {
        if (!_isInitialized) return;
        lock (_poses)
        {
            // Starts from the pose at the time of the step, not of the last frame; otherwise the motion would stutter whenever frames and steps do
            // not coincide.
            _from = _countQueue < MaxQueue ? _last : Pose.Blend(_from, _to, GameTime.FixedStep / BlendSeconds);
            _to = SimulatedPose with { Position = SimulatedPose.Position + BlendSeconds * _car!.Velocity.X * Vector3.UnitX };
            _countQueue++;
            _sinceStep = 0;
            _stepsWithGame = GameLoop.IsGameThread;
        }
    }

    protected override void OnWake() => Init();

    protected override void OnStart()
    {
        _race = Scenes.Active.Roots.Select(root => root.Get<ISimulationSteps>()).FirstOrDefault(race => race is not null);
        if (_race is not null) _race.OnFixedUpdate += OnFixedUpdate;
        ForceUpdateTransform();
        _from = _to = _last;
        _isInitialized = true;
    }

    protected override void FixedUpdate()
    {
        if (!_isInitialized) ForceUpdateTransform();
        else if (_race is null) OnFixedUpdate(0);
    }

    protected override void LateUpdate()
    {
        lock (_poses)
        {
            if (_countQueue < MaxQueue) return;
            _sinceStep = _stepsWithGame ? GameTime.SinceFixedStep : _sinceStep + GameTime.Delta;
            _last = Pose.Blend(_from, _to, Math.Clamp(_sinceStep / BlendSeconds, 0, 1));
        }
        Transform.SetPose(_last.Position, _last.Rotation);
    }

    protected override void OnDestroy()
    {
        if (_race is not null) _race.OnFixedUpdate -= OnFixedUpdate;
    }

    private Pose SimulatedPose => new(_car!.Position + Offset, _car.Rotation);
}
