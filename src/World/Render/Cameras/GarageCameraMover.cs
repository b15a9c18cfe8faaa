using System.Numerics;
using QVX.Cloud.Shared.Extensions;
using Vantra;
using Vantra.Ui;

namespace QVX.Render;

/// <summary>
/// Orbits a camera around the car. It reaches a new view in one glide, and follows a desired view that moves continuously. The optical
/// centre can lie off the middle, so that the car appears beside a panel while the camera still looks straight at it.
/// </summary>
[RunOrder(FrameStage.LateUpdate, 100)] // after the shown car has moved
public sealed class GarageCameraMover : Component
{
    /// <summary>Longest time step in seconds. A single long frame causes no jump, and if all frames are long, the camera still arrives.</summary>
    private const float LongestStep = .25f;

    private View _desired, _current, _glideFrom;
    private float _glideTime = float.MaxValue; // seconds since the glide began
    private float _gyroPolar, _gyroAzimuth;

    /// <param name="Polar">Degrees above the horizontal.</param>
    /// <param name="Azimuth">Degrees round the car.</param>
    /// <param name="FovCenter">The optical centre as a share of the picture; the middle is (0.5, 0.5).</param>
    private record struct View(Vector3 Poi, float Distance, float Polar, float Azimuth, float Fov, Vector2 FovCenter)
    {
        public static View Between(View from, View to, float share) => new(
            Vector3.Lerp(from.Poi, to.Poi, share), Maths.LerpUnclamped(from.Distance, to.Distance, share),
            Maths.LerpUnclamped(from.Polar, to.Polar, share), Maths.LerpUnclamped(from.Azimuth, to.Azimuth, share),
            Maths.LerpUnclamped(from.Fov, to.Fov, share), Vector2.Lerp(from.FovCenter, to.FovCenter, share));
    }

    [Authored] public required Camera MainCamera { get; init; }

    /// <summary>Seconds for the movement from one view to another.</summary>
    [Authored] public float GlideSeconds { get; set; } = .9f;

    /// <summary>Seconds after which about a third of the distance remains to a desired view that is followed.</summary>
    [Authored] public float FadeTime { get; set; } = .5f;

    [Authored] public float GyroPolarMin { get; set; } = 5;
    [Authored] public float GyroPolarMax { get; set; } = 15;
    [Authored] public float GyroPolarSpeed { get; set; } = 10;
    [Authored] public float GyroAzimuthMin { get; set; } = -10;
    [Authored] public float GyroAzimuthMax { get; set; } = 10;
    [Authored] public float GyroAzimuthSpeed { get; set; } = 10;

    public IOrbitInput Input { get => field ??= DependencyInjector.Resolve<OrbitInputs>().Make(); set; }

    // The view that the camera is moving to.
    public Vector3 DesiredPoi => _desired.Poi;
    public float DesiredDistance => _desired.Distance;
    public float DesiredPolar => _desired.Polar;
    public float DesiredFov => _desired.Fov;
    public Vector2 DesiredFovCenter => _desired.FovCenter;

    /// <summary>May change continuously, and exceed 360 degrees.</summary>
    public float DesiredAzimuth { get => _desired.Azimuth; set => _desired.Azimuth = value; }

    public void Init(Vector3 poi, float distance, float polar, float azimuth, float fov, Vector2 fovCenter)
    {
        SetDesired(poi, distance, polar, azimuth, fov, fovCenter);
        InstantDesired();
    }

    public void SetDesired(Vector2 fovCenter) => GlideTo(_desired with { FovCenter = fovCenter });
    public void SetDesired(float fov, Vector2 fovCenter) => GlideTo(_desired with { Fov = fov, FovCenter = fovCenter });

    public void SetDesired(float distance, float polar, float fov, Vector2 fovCenter) =>
        GlideTo(_desired with { Distance = distance, Polar = polar, Fov = fov, FovCenter = fovCenter });

    public void SetDesired(Vector3 poi, float distance, float polar, float fov, Vector2 fovCenter) =>
        GlideTo(new(poi, distance, polar, _desired.Azimuth, fov, fovCenter));

    /// <summary>Moves to a view, which is adapted to the size of the car.</summary>
    /// <param name="body">World bounds of the car.</param>
    /// <param name="heading">Degrees by which the car is turned from z.</param>
    public void SetDesired(GarageView view, Box body, float heading = 0) => SetDesired(
        view.AimAt(body, heading), view.DistanceFrom(body, heading), view.Up - RestPolar, view.AzimuthFor(heading), view.FieldOfView, view.Center);

    /// <summary>Moves to a view and turns to its azimuth by the shorter way.</summary>
    public void SetDesired(Vector3 poi, float distance, float polar, float azimuth) =>
        SetDesired(poi, distance, polar, azimuth, _desired.Fov, _desired.FovCenter);

    /// <inheritdoc cref="SetDesired(Vector3, float, float, float)"/>
    public void SetDesired(Vector3 poi, float distance, float polar, float azimuth, float fov, Vector2 fovCenter)
    {
        UnwindAzimuth();
        GlideTo(new(poi, distance, polar, NearestTurn(azimuth), fov, fovCenter));
    }

    /// <summary>Sets a view that changes continuously; the camera follows it instead of gliding there.</summary>
    public void UpdateDesired(Vector3 poi, float distance, float polar, float azimuth, float fov, Vector2 fovCenter) =>
        _desired = new(poi, distance, polar, azimuth, fov, fovCenter);

    public void InstantDesired() => (_current, _glideTime) = (_desired, float.MaxValue);

    public bool IsPolarDesired(float epsilon) => MathF.Abs(_current.Polar - _desired.Polar) < epsilon;

    public void NormalizeAzimuth()
    {
        UnwindAzimuth();
        _desired.Azimuth = NearestTurn(_desired.Azimuth);
    }

    /// <param name="shape">Aspect ratio that the view is designed for. A narrower window shows the same width, or panels would cover the car.</param>
    public static void SetCameraFieldOfView(Camera camera, float fov, Vector2 fovCenter, float shape = 16 / 9f)
    {
        var height = 2 * camera.Near * MathF.Tan(Maths.ToRadians(fov) / 2) * MathF.Max(1, shape / camera.Aspect);
        var width = height * camera.Aspect;
        camera.Projection = PerspectiveOffCenter(-fovCenter.X * width, (1 - fovCenter.X) * width,
            -fovCenter.Y * height, (1 - fovCenter.Y) * height, camera.Near, camera.Far);
    }

    public static Matrix4x4 PerspectiveOffCenter(float left, float right, float bottom, float top, float near, float far) => new(
        2 * near / (right - left), 0, 0, 0,
        0, 2 * near / (top - bottom), 0, 0,
        (right + left) / (right - left), (top + bottom) / (top - bottom), -(far + near) / (far - near), -1,
        0, 0, -2 * far * near / (far - near), 0);

    protected override void LateUpdate()
    {
        Input.Update();
        _gyroPolar = Math.Clamp(_gyroPolar - GyroPolarSpeed * Input.Gyro.Y, GyroPolarMin, GyroPolarMax);
        _gyroAzimuth = Math.Clamp(_gyroAzimuth - GyroAzimuthSpeed * Input.Gyro.X, GyroAzimuthMin, GyroAzimuthMax);

        Move(GameTime.Delta);

        var turn = Rotation.About(Vector3.UnitZ, -(_current.Polar + _gyroPolar));
        var direction = Vector3.Transform(Vector3.Transform(Vector3.UnitX, turn), Rotation.About(Vector3.UnitY, _current.Azimuth + _gyroAzimuth));
        var transform = MainCamera.Transform;
        transform.Position = _current.Poi - direction * _current.Distance;
        transform.LookAt(_current.Poi);
        SetCameraFieldOfView(MainCamera, _current.Fov, _current.FovCenter);
    }

    /// <summary>Degrees that the tilt sensor adds to the elevation while the player holds still, or without a sensor.</summary>
    private float RestPolar => Math.Clamp(0, GyroPolarMin, GyroPolarMax);

    /// <summary>Removes full turns of the camera from all azimuths.</summary>
    private void UnwindAzimuth()
    {
        var turns = _current.Azimuth - Maths.Repeat(_current.Azimuth, 360);
        _current.Azimuth -= turns;
        _glideFrom.Azimuth -= turns;
        _desired.Azimuth -= turns;
    }

    private float NearestTurn(float azimuth) => _current.Azimuth + MathfUtils.NormalizeAngle180(azimuth - _current.Azimuth);

    private void GlideTo(View view)
    {
        // A screen that is shown again requests the same view; rounding errors must not start a new glide.
        if (MathF.Abs(view.Azimuth - _desired.Azimuth) < .01f) view.Azimuth = _desired.Azimuth;
        if (view == _desired) return;
        (_desired, _glideFrom, _glideTime) = (view, _current, 0);
    }

    private void Move(float seconds)
    {
        seconds = MathF.Min(seconds, LongestStep);
        if (_glideTime < GlideSeconds)
        {
            _glideTime += seconds;
            _current = View.Between(_glideFrom, _desired, Ease.Both.At(_glideTime / GlideSeconds));
            return;
        }
        if (FadeTime > 0) _current = View.Between(_current, _desired, 1 - MathF.Exp(-seconds / FadeTime));
    }
}
