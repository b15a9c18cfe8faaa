using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>
/// Orbits a camera round the car and eases it towards what is desired. The optical centre can lie off the middle, so
/// that the car stands beside a panel while the camera still looks straight at it.
/// </summary>
[RunOrder(FrameStage.LateUpdate, 100)] // after the shown car has moved
public sealed class GarageCameraMover : Component
{
    private View _desired, _current;
    private float _gyroPolar, _gyroAzimuth;

    /// <param name="Polar">Degrees above the horizontal.</param>
    /// <param name="Azimuth">Degrees round the car.</param>
    /// <param name="FovCenter">The optical centre as a share of the picture; the middle is (0.5, 0.5).</param>
    private record struct View(Vector3 Poi, float Distance, float Polar, float Azimuth, float Fov, Vector2 FovCenter);

    [Authored] public required Camera MainCamera { get; init; }

    /// <summary>Every frame the camera goes this part of the way that is left: frame time by fade time.</summary>
    [Authored] public float FadeTime { get; set; } = .5f;

    [Authored] public float GyroPolarMin { get; set; } = 5;
    [Authored] public float GyroPolarMax { get; set; } = 15;
    [Authored] public float GyroPolarSpeed { get; set; } = 10;
    [Authored] public float GyroAzimuthMin { get; set; } = -10;
    [Authored] public float GyroAzimuthMax { get; set; } = 10;
    [Authored] public float GyroAzimuthSpeed { get; set; } = 10;

    public IOrbitInput Input { get; set; } = new PointerOrbitInput();

    public float DesiredAzimuth => _desired.Azimuth;

    public void Init(Vector3 poi, float distance, float polar, float azimuth, float fov, Vector2 fovCenter)
    {
        SetDesired(poi, distance, polar, azimuth, fov, fovCenter);
        InstantDesired();
    }

    public void SetDesired(Vector2 fovCenter) => _desired.FovCenter = fovCenter;
    public void SetDesired(float fov, Vector2 fovCenter) => _desired = _desired with { Fov = fov, FovCenter = fovCenter };

    public void SetDesired(float distance, float polar, float fov, Vector2 fovCenter) =>
        _desired = _desired with { Distance = distance, Polar = polar, Fov = fov, FovCenter = fovCenter };

    public void SetDesired(Vector3 poi, float distance, float polar, float fov, Vector2 fovCenter) =>
        _desired = new(poi, distance, polar, _desired.Azimuth, fov, fovCenter);

    /// <summary>Turns to the new azimuth the short way round.</summary>
    public void SetDesired(Vector3 poi, float distance, float polar, float azimuth)
    {
        _desired = _desired with { Poi = poi, Distance = distance, Polar = polar, Azimuth = azimuth };
        NormalizeAzimuth();
    }

    /// <inheritdoc cref="SetDesired(Vector3, float, float, float)"/>
    public void SetDesired(Vector3 poi, float distance, float polar, float azimuth, float fov, Vector2 fovCenter)
    {
        _desired = new(poi, distance, polar, azimuth, fov, fovCenter);
        NormalizeAzimuth();
    }

    /// <summary>For callers that follow an azimuth all the time: it may run on beyond 360.</summary>
    public void UpdateDesired(Vector3 poi, float distance, float polar, float azimuth, float fov, Vector2 fovCenter) =>
        _desired = new(poi, distance, polar, azimuth, fov, fovCenter);

    public void InstantDesired() => _current = _desired;

    public bool IsPolarDesired(float epsilon) => MathF.Abs(_current.Polar - _desired.Polar) < epsilon;

    public void NormalizeAzimuth()
    {
        _current.Azimuth = Maths.Repeat(_current.Azimuth, 360);
        var way = (_desired.Azimuth - _current.Azimuth) % 360;
        _desired.Azimuth = _current.Azimuth + (way > 180 ? way - 360 : way < -180 ? way + 360 : way);
    }

    public static void SetCameraFieldOfView(Camera camera, float fov, Vector2 fovCenter)
    {
        var height = 2 * camera.Near * MathF.Tan(Maths.ToRadians(fov) / 2);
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

        var share = FadeTime > 0 ? GameTime.Delta / FadeTime : 0;
        if (share <= .5f) Approach(share); // after a long frame it would jump

        var turn = Rotation.About(Vector3.UnitZ, -(_current.Polar + _gyroPolar));
        var direction = Vector3.Transform(Vector3.Transform(Vector3.UnitX, turn), Rotation.About(Vector3.UnitY, _current.Azimuth + _gyroAzimuth));
        var transform = MainCamera.Transform;
        transform.Position = _current.Poi - direction * _current.Distance;
        transform.LookAt(_current.Poi);
        SetCameraFieldOfView(MainCamera, _current.Fov, _current.FovCenter);
    }

    private void Approach(float share)
    {
        _current.Poi += (_desired.Poi - _current.Poi) * share;
        _current.Distance += (_desired.Distance - _current.Distance) * share;
        _current.Polar += (_desired.Polar - _current.Polar) * share;
        _current.Azimuth += (_desired.Azimuth - _current.Azimuth) * share;
        _current.Fov += (_desired.Fov - _current.Fov) * share;
        _current.FovCenter += (_desired.FovCenter - _current.FovCenter) * share;
    }
}
