using Vantra;

namespace QVX.Render;

/// <summary>A view of the car from which the player may move away.</summary>
public interface IGarageView
{
    GarageCameraMover CameraMover { get; }

    /// <param name="immediately">Whether the camera jumps there instead of gliding.</param>
    void SetInitial(bool immediately);
}

/// <summary>
/// Lets the player orbit and zoom, starting from the view that the screen has selected: by a drag and the wheel, the right stick and the
/// triggers, or W and S, X and C. Without input, the camera returns to that view.
/// </summary>
public sealed class GarageFreeViewCameraController : Component
{
    private const float ScreensASecond = .35f; // while a key is held

    private (float Polar, float Azimuth, float Distance) _view, _initial;
    private float _secondsWithoutInput;
    private bool _isFree;

    [Authored] public required IGarageView ViewController { get; init; }

    /// <summary>Whether the car is being customised; the orbit then has no limits.</summary>
    [Authored] public bool Customization { get; set; }

    // If the selected view lies beyond one of these limits, it becomes the limit itself.
    [Authored] public float DistanceMin { get; set; } = 5.2f;
    [Authored] public float DistanceMax { get; set; } = 10;
    [Authored] public float PolarMin { get; set; } = -5;
    [Authored] public float PolarMax { get; set; } = 40;

    /// <summary>Degrees to either side of the view.</summary>
    [Authored] public float AzimuthMin { get; set; } = -12;
    [Authored] public float AzimuthMax { get; set; } = 12;

    /// <summary>Metres by which a pinch may exceed the limits while it is held.</summary>
    [Authored] public float DistanceRubber { get; set; } = 1;

    /// <summary>Metres for a pinch over the whole diagonal.</summary>
    [Authored] public float DistanceSpeed { get; set; } = 6;
    /// <summary>Degrees for a drag over the whole height.</summary>
    [Authored] public float PolarSpeed { get; set; } = 120;
    /// <summary>Degrees for a drag over the whole width.</summary>
    [Authored] public float AzimuthSpeed { get; set; } = 120;

    /// <summary>Seconds without input after which the camera returns.</summary>
    [Authored] public float RestoreDelay { get; set; } = 4;

    public IOrbitInput Orbit { get => field ??= DependencyInjector.Resolve<OrbitInputs>().Make(); set; }

    private (float, float, float) Desired =>
        (ViewController.CameraMover.DesiredPolar, ViewController.CameraMover.DesiredAzimuth, ViewController.CameraMover.DesiredDistance);

    /// <summary>Starts again from the view that the camera is moving to.</summary>
    public void Restart() => (_view, _initial, _isFree) = (Desired, Desired, true);

    protected override void OnDisable()
    {
        if (_isFree && Desired == _view) Leave();
    }

    protected override void Update()
    {
        Orbit.Update();
        var key = ScreensASecond * GameTime.UnscaledDelta;
        var x = Orbit.Dx / Window.Size.X + Orbit.Gyro.X;
        var y = Orbit.Dy / Window.Size.Y + Orbit.Gyro.Y + key * (Held(Key.S) - Held(Key.W));
        var z = Orbit.Dz / Window.Size.Length() + key * (Held(Key.X) - Held(Key.C));
        _isFree &= Desired == _view; // otherwise a screen has selected another one
        if ((x * AzimuthSpeed, y, z) != (0, 0, 0) || Orbit.IsZoomGesture()) Move(x, y, z);
        else if (_isFree) UpdateWithoutInput();
    }

    private static int Held(Key key) => Input.IsHeld(key) ? 1 : 0;

    private void Move(float x, float y, float z)
    {
        if (!_isFree) Restart();
        _secondsWithoutInput = 0;
        _view.Polar = Clamp(_view.Polar - y * PolarSpeed, PolarMin, PolarMax, _initial.Polar);
        _view.Azimuth += x * AzimuthSpeed * (Customization ? 1 : -1);
        if (!Customization) _view.Azimuth = Math.Clamp(_view.Azimuth, _initial.Azimuth + AzimuthMin, _initial.Azimuth + AzimuthMax);
        var rubber = Orbit.IsZoomGesture() ? DistanceRubber : 0;
        _view.Distance = Clamp(_view.Distance - z * DistanceSpeed, DistanceMin - rubber, DistanceMax + rubber, _initial.Distance);
        Show();
    }

    private void UpdateWithoutInput()
    {
        var inside = Clamp(_view.Distance, DistanceMin, DistanceMax, _initial.Distance);
        if (inside != _view.Distance) // the pinch has ended
        {
            _view.Distance = inside;
            Show();
        }
        _secondsWithoutInput += GameTime.UnscaledDelta;
        if (_secondsWithoutInput >= RestoreDelay) Leave();
    }

    private void Leave()
    {
        _isFree = false;
        ViewController.SetInitial(immediately: false);
    }

    private void Show()
    {
        var mover = ViewController.CameraMover;
        mover.UpdateDesired(mover.DesiredPoi, _view.Distance, _view.Polar, _view.Azimuth, mover.DesiredFov, mover.DesiredFovCenter);
    }

    private static float Clamp(float value, float min, float max, float initial) => Math.Clamp(value, MathF.Min(min, initial), MathF.Max(max, initial));
}
