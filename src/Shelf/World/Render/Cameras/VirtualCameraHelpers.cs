using Vantra;

namespace QVX.Render;

/// <summary>Widens the field of view of the virtual camera on the same object for narrow screens, so that the sides stay visible.</summary>
public sealed class ConsistentFov : Component
{
    /// <summary>Aspect ratio for which the lens was chosen.</summary>
    [Authored] public float TargetRatio { get; set; } = 2;
    [Authored] public required Camera MainCam { get; init; }

    protected override void OnWake()
    {
        if (Get<VirtualCamera>() is not { } camera) return;
        camera.Lens = camera.Lens with { FieldOfView = camera.Lens.FieldOfView * TargetRatio / MainCam.Aspect };
    }
}

/// <summary>Holds one virtual camera, found by its name, at a fixed priority.</summary>
public sealed class VirtualCameraPrioritySetter : Component
{
    private VirtualCamera? _camera;

    [Authored] public required string CameraName { get; init; }
    [Authored] public int Priority { get; set; }

    protected override void OnEnable()
    {
        _camera = Scenes.FindAll<VirtualCamera>().FirstOrDefault(camera => camera.Name == CameraName);
        if (_camera is null) Log.Error($"Cannot find virtual camera for {CameraName}");
    }

    protected override void Update()
    {
        if (_camera.Exists() && _camera.Priority != Priority) _camera.Priority = Priority;
    }
}

/// <summary>Binds the main camera's brain to a track of a timeline.</summary>
public sealed class FindCameraBrain : Component
{
    [Authored] public required TimelinePlayer PlayableDirector { get; init; }
    [Authored] public required string TrackName { get; init; }

    protected override void OnEnable()
    {
        if (Scenes.Find<CameraBrain>() is { } brain && PlayableDirector.Timeline.Tracks.Any(track => track.Name == TrackName))
            PlayableDirector.Bind(TrackName, brain);
    }
}
