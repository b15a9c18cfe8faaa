using System.Numerics;
using QVX.Customizer;
using QVX.Render;
using Vantra;
using Vyro;

namespace QVX.Race;

/// <summary>
/// Animates the body of a driving car: it bobs and rocks, and nods when gears are shifted. Also moves the light of the lamps further
/// ahead when the nose lifts, and gives two wheels a <see cref="WheelTrill"/>.
/// </summary>
public sealed class CarShaker : Component
{
    // Degrees, and metres.
    private const float RockX = .05f, RockZ = .05f, Bob = .01f;

    /// <summary>The bob halves with every 50 m/s. Its phase depends on the distance covered.</summary>
    private const float FadePerSpeed = .02f, WavePerMetre = .2f;

    /// <summary>Seconds between random changes of the rocking, whatever the frame rate.</summary>
    private const float RockSeconds = 1 / 60f;

    /// <summary>There is no thrust during a gear shift: the nose dips, and the tail squats when the thrust returns.</summary>
    private const float NodDegrees = 3.2f, NodSeconds = .46f, NodFadeSeconds = .24f;

    private CarGeometry _geometry = null!;
    private Car? _car;
    private Vector3 _bodyOffset;
    private Quaternion _rock = Quaternion.Identity;
    private float _distance, _sinceRock, _sinceShift = float.PositiveInfinity;
    private int _gear;
    private LightShaker _lights = null!;

    /// <summary>Moves the light patches to their targets at once, without easing.</summary>
    public void SetCarLightsPositionImmediately() => _lights.Update(share: 1);

    protected override void OnWake()
    {
        _geometry = Get<CarGeometry>()!;
        _car = Object.GetAbove<Car>();
        _lights = new(_geometry);
        // In the car's local space, so that it stays valid when the car is turned for the race.
        _bodyOffset = _geometry.BodyLocator.LocalPosition;
        foreach (var wheel in (ReadOnlySpan<Wheel>)[_geometry.WheelFrontRight, _geometry.WheelRearRight])
            wheel.Locator.Object.GetOrAdd<WheelTrill>();
    }

    protected override void Update()
    {
        var speed = _car?.Velocity.Length() ?? 0;
        _distance += speed * GameTime.Delta;
        _sinceRock += GameTime.Delta;
        if (_sinceRock >= RockSeconds)
        {
            _sinceRock = 0;
            var (sin, cos) = MathF.SinCos(_distance);
            var strength = MathF.Sin(speed);
            _rock = Rotation.Euler(strength * VisualRandom.Shared.Between(sin, cos) * RockX, 0, strength * VisualRandom.Shared.Between(cos, sin) * RockZ);
        }
        var height = Bob * MathF.Sin(WavePerMetre * _distance) * MathF.Pow(2, -FadePerSpeed * speed);
        var body = _geometry.BodyLocator;
        body.LocalPosition = _bodyOffset + Vector3.UnitY * height;
        body.LocalRotation = _rock * Rotation.Euler(Nod(), 0, 0);
        if (GameTime.Scale >= 1) _lights.Update(Math.Clamp(5 * GameTime.Delta, 0, 1));
    }

    private float Nod()
    {
        if (_car is null) return 0;
        _sinceShift = _car.Gear > _gear && _gear > 0 ? 0 : _sinceShift + GameTime.Delta;
        _gear = _car.Gear;
        return _sinceShift > 6 * NodFadeSeconds ? 0 : NodDegrees * MathF.Sin(MathF.Tau * _sinceShift / NodSeconds) * MathF.Exp(-_sinceShift / NodFadeSeconds);
    }

    /// <summary>Moves the light further ahead when the nose lifts.</summary>
    private sealed class LightShaker(CarGeometry geometry)
    {
        private const float Height = .1f, MetresPerLift = 70;

        /// <summary>A beam that meets the road at 15 metres meets it at 24 when the nose is lifted by one degree.</summary>
        private const float LongerPerMetre = 1.5f;

        private readonly Light[] _front = [new(geometry.FrontLightLeftLocator), new(geometry.FrontLightRightLocator)];
        private readonly Light _rear = new(geometry.RearLightLocator);
        private readonly CarShaderData? _presence = geometry.Object.Get<CarShaderData>();
        private float? _levelPitch;

        public void Update(float share)
        {
            var pitch = geometry.BodyLocator.Rotation.X;
            _levelPitch ??= pitch;
            var reach = MathF.Max(0, _levelPitch.Value - pitch) * MetresPerLift;
            foreach (var light in _front) light.Move(reach, share);
            _rear.Move(MathF.Min(.9f * reach, 1), share);
            if (_presence is not null) _presence.HeadReach += share * (LongerPerMetre * reach - _presence.HeadReach);
        }

        private sealed class Light(Transform? locator)
        {
            private readonly Vector3 _place = locator?.LocalPosition ?? default;

            public void Move(float ahead, float share)
            {
                if (!locator.Exists()) return;
                var target = new Vector3(_place.X, Height, _place.Z + ahead);
                locator.LocalPosition = Vector3.Lerp(locator.LocalPosition, target, share);
            }
        }
    }
}
