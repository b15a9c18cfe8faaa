namespace Vantra;

/// <summary>
/// A viewpoint. It draws nothing: the <see cref="CameraBrain"/> moves the main camera to the one with the highest priority. It
/// has the position of its object, unless a <see cref="CameraFollow"/> or another extension on the object changes that.
/// </summary>
public sealed class VirtualCamera : Component
{
    private ICameraExtension[]? _found;

    /// <summary>The highest priority wins; among equals, the camera that was enabled last.</summary>
    [Authored] public int Priority { get; set; } = 10;
    [Authored] public Lens Lens { get; set; } = new(40);

    /// <summary>The target that the camera moves with.</summary>
    [Authored(Optional = true)] public Transform? Follow { get; set; }

    /// <summary>The target that stays in the middle of the picture.</summary>
    [Authored(Optional = true)] public Transform? LookAt { get; set; }

    /// <summary>The state at the last evaluation.</summary>
    public CameraState State { get; private set; }

    internal long Since { get; private set; }

    private ICameraExtension[] Extensions => _found ??= [.. Object.GetAll<ICameraExtension>()];

    /// <summary>Computes the state after some seconds of following the targets; 0 jumps to the goal.</summary>
    public CameraState Evaluate(float seconds)
    {
        var state = new CameraState(Transform.Position, Transform.Rotation, Lens);
        CallExtensions(CameraStage.Body, ref state, seconds);
        if (LookAt.Exists() && LookAt.Position != state.Position) state.Rotation = Rotation.Look(LookAt.Position - state.Position);
        CallExtensions(CameraStage.Aim, ref state, seconds);
        CallExtensions(CameraStage.Noise, ref state, seconds);
        return State = state;
    }

    internal void Begin(CameraState? seen)
    {
        foreach (var extension in Extensions) extension.Begin(this, seen);
    }

    protected internal override void OnEnable()
    {
        var cameras = VirtualCameras.Current;
        Since = ++cameras.Latest;
        cameras.Enabled.Add(this);
    }

    protected internal override void OnDisable() => VirtualCameras.Current.Enabled.Remove(this);

    private void CallExtensions(CameraStage stage, ref CameraState state, float seconds)
    {
        foreach (var extension in Extensions)
            if (extension is Component { Enabled: true }) extension.AfterStage(this, stage, ref state, seconds);
    }
}

/// <summary>The enabled virtual cameras of one game.</summary>
internal sealed class VirtualCameras
{
    public static VirtualCameras Current => GameLoop.Current.Part<VirtualCameras>();

    public long Latest { get; set; }
    public List<VirtualCamera> Enabled { get; } = [];

    public VirtualCamera? Best()
    {
        VirtualCamera? best = null;
        foreach (var camera in Enabled)
            if (best is null || (camera.Priority, camera.Since).CompareTo((best.Priority, best.Since)) > 0) best = camera;
        return best;
    }
}
