using System.Numerics;
using Vantra;
using Vyro;

namespace QVX.Race;

/// <summary>What the driver feels and the camera shows: the road's shake, the kick of a shift, the push of launch and nitro.</summary>
internal sealed class RoadFeel
{
    private const float ShakeSpeed = 60, ShakeHertz = 9;
    private const float ShakeMetres = .015f, ShakeDegrees = .15f;
    private const float KickMetres = .1f, KickSeconds = .28f;

    /// <summary>The camera takes that long to take up a new speed; meanwhile the car runs ahead by a share of the difference.</summary>
    private const float LagSeconds = .45f, LagShare = .2f, LeastLag = -.4f, MostLag = 1.5f;

    private const float SpeedDegrees = 4, NitroDegrees = 6;
    private const float NitroInSeconds = .35f, NitroOutSeconds = .9f;

    private float? _place;
    private float _followedSpeed, _nitro, _sinceShift = float.MaxValue;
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
        // Of the shown car: the simulated one changes its speed in steps.
        var place = car.Transform.Position.X;
        var speed = (place - (_place ?? place)) / seconds;
        _place = place;
        _followedSpeed += (speed - _followedSpeed) * MathF.Min(1, seconds / LagSeconds);
        var lag = Math.Clamp((speed - _followedSpeed) * LagShare, LeastLag, MostLag);

        _sinceShift = car.Gear > _gear && _gear > 0 ? 0 : _sinceShift + seconds;
        _gear = car.Gear;
        var kick = _sinceShift < KickSeconds ? KickMetres * (1 - _sinceShift / KickSeconds) : 0;

        _nitro = Maths.MoveTowards(_nitro, car.IsNitroActive ? 1 : 0, seconds / (car.IsNitroActive ? NitroInSeconds : NitroOutSeconds));
        var strength = MathF.Pow(speed / ShakeSpeed, 2) + .5f * _nitro;
        Back = lag + kick;
        Up = ShakeMetres * strength * Shake(0);
        Roll = ShakeDegrees * strength * Shake(1);
        Widening = SpeedDegrees * Math.Clamp(speed / ShakeSpeed, 0, 1) + NitroDegrees * Maths.SmoothStep(0, 1, _nitro);
    }

    /// <summary>-1 to 1.</summary>
    private float Shake(int direction) => 2 * Noise.Perlin((float)(_time * ShakeHertz % 256), direction * 7.3f + .5f) - 1;
}
