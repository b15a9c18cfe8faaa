using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>What the free view turns round.</summary>
public interface IGarageView
{
    GarageCameraMover CameraMover { get; }
    Transform PointOfInterest { get; }
}

/// <summary>Lets the player orbit and zoom.</summary>
public sealed class GarageFreeViewCameraController : Component
{
    private float _polar, _azimuth, _distance;

    [Authored] public required IGarageView ViewController { get; init; }

    /// <summary>While painting the car the orbit has no end, and it starts where the camera is.</summary>
    [Authored] public bool Customization { get; set; }

    [Authored] public float DistanceInitial { get; set; } = 7.5f;
    [Authored] public float DistanceMin { get; set; } = 5.2f;
    [Authored] public float DistanceMax { get; set; } = 10;

    /// <summary>Metres that a pinch may go beyond the ends while it is held.</summary>
    [Authored] public float DistanceRubber { get; set; } = 1;

    /// <summary>Metres for a pinch over the whole diagonal; degrees for a drag over the whole height or width.</summary>
    [Authored] public float DistanceSpeed { get; set; } = 6;
    [Authored] public float PolarSpeed { get; set; } = 120;
    [Authored] public float AzimuthSpeed { get; set; } = 120;

    [Authored] public float PolarInitial { get; set; } = 14;
    [Authored] public float PolarMin { get; set; } = -5;
    [Authored] public float PolarMax { get; set; } = 40;
    [Authored] public float AzimuthInitial { get; set; }
    [Authored] public float AzimuthMin { get; set; } = -12;
    [Authored] public float AzimuthMax { get; set; } = 12;
    [Authored] public float Fov { get; set; } = 30;
    [Authored] public Vector2 FovCenter { get; set; } = new(.5f, .5f);

    public IOrbitInput Input { get => field ??= GameLoop.Current.Part<OrbitInputs>().Make(); set; }

    public void Restart() => (_polar, _azimuth, _distance) =
        (PolarInitial, Customization ? ViewController.CameraMover.DesiredAzimuth : AzimuthInitial, DistanceInitial);

    protected override void OnEnable() => Restart();

    protected override void Update()
    {
        Input.Update();
        var screen = Window.Size;
        var x = Input.Dx / screen.X + Input.Gyro.X;
        var y = Input.Dy / screen.Y + Input.Gyro.Y;
        _polar = Math.Clamp(_polar - y * PolarSpeed, PolarMin, PolarMax);
        _azimuth += x * AzimuthSpeed * (Customization ? 1 : -1);
        if (!Customization) _azimuth = Math.Clamp(_azimuth, AzimuthMin, AzimuthMax);

        var rubber = Input.IsZoomGesture() ? DistanceRubber : 0;
        _distance = Math.Clamp(_distance - Input.Dz / screen.Length() * DistanceSpeed, DistanceMin - rubber, DistanceMax + rubber);
        ViewController.CameraMover.UpdateDesired(ViewController.PointOfInterest.Position, _distance, _polar, _azimuth, Fov, FovCenter);
    }
}
