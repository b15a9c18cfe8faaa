using System.Numerics;
using Vantra;
using Vyro;

namespace QVX.Race;

/// <summary>What the driver feels and the camera shows: the road's shake, the kick of a shift, the push of launch and nitro.</summary>
internal sealed class RoadFeel
{
    private const float ShakeSpeed = 60, ShakeHertz = 9;
    private const float ShakeMetres = .015f, ShakeDegrees = .15f;
    private const float KickMetres = .04f, KickSeconds = .25f;

    /// <summary>Metres that the car runs ahead of the camera for each m/s² that it gains.</summary>
    private const float LagPerAcceleration = .055f, MostLag = .8f;

    private const float SpeedDegrees = 3, NitroDegrees = 8, MostDegrees = 60 - 52;
    private const float NitroInSeconds = .35f, NitroOutSeconds = .9f;

    private float _speed, _lag, _nitro, _sinceShift = float.MaxValue;
    private double _time;
    private int _gear;

    /// <summary>Backwards, in metres.</summary>
    public float Back { get; private set; }
    public float Up { get; private set; }

    /// <summary>Degrees.</summary>
    public float Roll { get; private set; }

    /// <summary>Degrees by which speed and nitro widen the view.</summary>
    public float Widening { get; private set; }

    public void Update(Car car)
    {
        var seconds = GameTime.Delta;
        if (seconds <= 0) return;
        _time += seconds;
        var speed = car.Velocity.X;
        var gain = Math.Clamp((speed - _speed) / seconds, 0, 15);
        _speed = speed;
        _lag += (MathF.Min(gain * LagPerAcceleration, MostLag) - _lag) * MathF.Min(1, 3 * seconds);

        _sinceShift = car.Gear > _gear && _gear > 0 ? 0 : _sinceShift + seconds;
        _gear = car.Gear;
        var kick = _sinceShift < KickSeconds ? KickMetres * (1 - _sinceShift / KickSeconds) : 0;

        _nitro = Maths.MoveTowards(_nitro, car.IsNitroActive ? 1 : 0, seconds / (car.IsNitroActive ? NitroInSeconds : NitroOutSeconds));
        var strength = MathF.Pow(speed / ShakeSpeed, 2) + .5f * _nitro;
        Back = _lag + kick;
        Up = ShakeMetres * strength * Shake(0);
        Roll = ShakeDegrees * strength * Shake(1);
        Widening = MathF.Min(MostDegrees, SpeedDegrees * MathF.Min(1, speed / ShakeSpeed) + NitroDegrees * Maths.SmoothStep(0, 1, _nitro));
    }

    /// <summary>-1 to 1.</summary>
    private float Shake(int direction) => 2 * Noise.Perlin((float)(_time * ShakeHertz % 256), direction * 7.3f + .5f) - 1;
}
