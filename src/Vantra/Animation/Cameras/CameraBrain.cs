using System.Numerics;

namespace Vantra;

/// <summary>
/// Moves the camera on its object to the virtual camera with the highest priority, and blends from one to the next. It
/// runs after everything that moves.
/// </summary>
[RunOrder(FrameStage.LateUpdate, 100)]
public sealed class CameraBrain : Component
{
    private CameraState _lastState, _from;
    private float _blendTime;
    private (VirtualCamera From, VirtualCamera To, float Share)? _shot;
    private bool _wasDirected;

    /// <summary>Seconds of the blend from one camera to the next.</summary>
    [Authored] public float BlendSeconds { get; set; } = .9f;
    [Authored] public Curve BlendCurve { get; set; } = Curve.EaseInOut(0, 0, 1, 1);

    public VirtualCamera? ActiveCamera { get; private set; }
    public bool IsBlending => ActiveCamera is not null && _blendTime < BlendSeconds;

    /// <summary>Used instead of the camera with the highest priority.</summary>
    public VirtualCamera? Forced { get; set; }

    /// <summary>Names the active camera, for debugging.</summary>
    public string Description => ActiveCamera is not { } camera ? "no camera" : IsBlending ? $"to {camera.Name}, {_blendTime / BlendSeconds:P0}" : camera.Name;

    /// <summary>Sets the view for this frame: a blend between two cameras by a timeline's own time. The timeline calls this in every frame.</summary>
    internal void SetTimelineShot(VirtualCamera from, VirtualCamera to, float share) => _shot = (from, to, share);

    protected internal override void LateUpdate()
    {
        if (_shot is { } shot)
        {
            (_shot, _wasDirected) = (null, true);
            if (shot.To != ActiveCamera) SwitchTo(shot.To, glides: shot.From == shot.To);
            _blendTime = float.PositiveInfinity; // the timeline blends by its own time
            var state = shot.To.Evaluate(GameTime.Delta);
            Apply(shot.From == shot.To ? state : CameraState.Lerp(shot.From.Evaluate(GameTime.Delta), state, shot.Share));
            return;
        }
        var best = Forced is { IsActiveAndEnabled: true } forced ? forced : VirtualCameras.Current.Best();
        if (best is null) return;
        if (best != ActiveCamera)
        {
            // The first camera needs no blend. Later ones blend from the last view.
            _blendTime = ActiveCamera is null ? float.PositiveInfinity : 0;
            SwitchTo(best);
        }
        else
        {
            _blendTime += GameTime.Delta;
            if (_wasDirected) SwitchTo(best); // the timeline may have been stopped in the middle of a blend
        }
        _wasDirected = false;
        var goal = best.Evaluate(GameTime.Delta);
        Apply(IsBlending ? CameraState.Lerp(_from, goal, BlendCurve.Evaluate(_blendTime / BlendSeconds)) : goal);
    }

    /// <param name="glides">Whether the camera may take over from the last view; false where a timeline blends two cameras itself.</param>
    private void SwitchTo(VirtualCamera camera, bool glides = true)
    {
        camera.Begin(glides && ActiveCamera is not null ? _lastState : null);
        (ActiveCamera, _from) = (camera, _lastState);
    }

    private void Apply(in CameraState state)
    {
        _lastState = state;
        Transform.SetPose(state.Position, state.Rotation * Rotation.About(Vector3.UnitZ, state.Lens.Dutch));
        if (Get<Camera>() is { } camera) (camera.FieldOfView, camera.Center) = (state.Lens.FieldOfView, state.Lens.Center);
    }
}
