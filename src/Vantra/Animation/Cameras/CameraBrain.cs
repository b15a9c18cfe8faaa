using System.Numerics;

namespace Vantra;

/// <summary>
/// Takes the camera beside it to the virtual camera with the highest priority, gliding from one to the next. It runs
/// after everything that moves.
/// </summary>
[RunOrder(FrameStage.LateUpdate, 100)]
public sealed class CameraBrain : Component
{
    private CameraState _seen, _from;
    private float _blendTime;
    private (VirtualCamera From, VirtualCamera To, float Share)? _shot;
    private bool _isDirected;

    /// <summary>Seconds from one camera to the next.</summary>
    [Authored] public float BlendSeconds { get; set; } = .9f;
    [Authored] public Curve BlendCurve { get; set; } = Curve.EaseInOut(0, 0, 1, 1);

    public VirtualCamera? ActiveCamera { get; private set; }
    public bool IsBlending => ActiveCamera is not null && _blendTime < BlendSeconds;

    /// <summary>Taken before all others.</summary>
    public VirtualCamera? Forced { get; set; }

    /// <summary>For people who look for the camera that they see.</summary>
    public string Description => ActiveCamera is not { } camera ? "no camera" : IsBlending ? $"to {camera.Name}, {_blendTime / BlendSeconds:P0}" : camera.Name;

    /// <summary>Goes to the best camera at once.</summary>
    public void Cut() => _blendTime = float.PositiveInfinity;

    /// <summary>A timeline films: from one camera to another, by its own time. It must say so in every frame.</summary>
    internal void Film(VirtualCamera from, VirtualCamera to, float share) => _shot = (from, to, share);

    protected internal override void LateUpdate()
    {
        if (_shot is { } shot)
        {
            (_shot, _isDirected) = (null, true);
            if (shot.To != ActiveCamera) TakeTo(shot.To, glides: shot.From == shot.To);
            Cut();
            var state = shot.To.Evaluate(GameTime.Delta);
            Apply(shot.From == shot.To ? state : CameraState.Lerp(shot.From.Evaluate(GameTime.Delta), state, shot.Share));
            return;
        }
        var best = Forced is { IsActiveAndEnabled: true } forced ? forced : VirtualCameras.Current.Best();
        if (best is null) return;
        if (best != ActiveCamera)
        {
            // The first one is no change, and what it starts from is what was seen last.
            _blendTime = ActiveCamera is null ? float.PositiveInfinity : 0;
            TakeTo(best);
        }
        else
        {
            _blendTime += GameTime.Delta;
            if (_isDirected) TakeTo(best); // the timeline may have been stopped on its way there
        }
        _isDirected = false;
        var goal = best.Evaluate(GameTime.Delta);
        Apply(IsBlending ? CameraState.Lerp(_from, goal, BlendCurve.Evaluate(_blendTime / BlendSeconds)) : goal);
    }

    /// <param name="glides">Off where a timeline mixes two cameras itself.</param>
    private void TakeTo(VirtualCamera camera, bool glides = true)
    {
        camera.Begin(glides && ActiveCamera is not null ? _seen : null);
        (ActiveCamera, _from) = (camera, _seen);
    }

    private void Apply(in CameraState state)
    {
        _seen = state;
        Transform.SetPose(state.Position, state.Rotation * Rotation.About(Vector3.UnitZ, state.Lens.Dutch));
        if (Get<Camera>() is { } camera) (camera.FieldOfView, camera.Center) = (state.Lens.FieldOfView, state.Lens.Center);
    }
}
