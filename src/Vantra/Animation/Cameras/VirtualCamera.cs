namespace Vantra;

/// <summary>
/// A place to film from. It draws nothing: the <see cref="CameraBrain"/> takes the main camera to the one with the
/// highest priority. It stands where its object is, unless a <see cref="CameraFollow"/> or the like beside it moves it.
/// </summary>
public sealed class VirtualCamera : Component
{
    private ICameraExtension[]? _found;

    /// <summary>Of several with the same priority the one that was enabled last is taken.</summary>
    [Authored] public int Priority { get; set; } = 10;
    [Authored] public Lens Lens { get; set; } = new(40);

    /// <summary>What it moves with.</summary>
    [Authored(Optional = true)] public Transform? Follow { get; set; }

    /// <summary>What stays in the middle of its picture.</summary>
    [Authored(Optional = true)] public Transform? LookAt { get; set; }

    /// <summary>As it was worked out last.</summary>
    public CameraState State { get; private set; }

    internal long Since { get; private set; }

    private ICameraExtension[] Extensions => _found ??= [.. Object.GetAll<ICameraExtension>()];

    /// <summary>Follows its targets for a part of a second. 0 jumps to where it belongs.</summary>
    public CameraState Evaluate(float seconds)
    {
        var state = new CameraState(Transform.Position, Transform.Rotation, Lens);
        Tell(CameraStage.Body, ref state, seconds);
        if (LookAt.Exists() && LookAt.Position != state.Position) state.Rotation = Rotation.Look(LookAt.Position - state.Position);
        Tell(CameraStage.Aim, ref state, seconds);
        Tell(CameraStage.Noise, ref state, seconds);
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

    private void Tell(CameraStage stage, ref CameraState state, float seconds)
    {
        foreach (var extension in Extensions)
            if (extension is Component { Enabled: true }) extension.AfterStage(this, stage, ref state, seconds);
    }
}

/// <summary>Those that may be taken, and what they share.</summary>
internal sealed class VirtualCameras
{
    /// <summary>Those of the game on this thread.</summary>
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
