using Vantra;
using Vyro;

namespace QVX.Race;

/// <summary>
/// Revs for sounds and instruments. The simulated revs drop at once in a gear shift; these follow gradually, and ever faster after the
/// shift.
/// </summary>
public sealed class CarRpmInterpolator : Component
{
    private const float SpeedGain = .2f;

    private Car? _car;
    private float[] _shiftPoints = [];
    private float _currentSpeed;

    /// <summary>Rate at which the revs follow right after a shift.</summary>
    [Authored] public float Speed { get; set; } = 10;

    public float Rpm { get; set; }

    /// <summary>The best revs for shifting up from the current gear.</summary>
    public float RedLineRpm { get; set; }

    /// <summary>Exact from the red line on, where a lagging needle would mislead.</summary>
    public float TachometerRpm => _car is { } car && car.Rpm >= RedLineRpm ? car.Rpm : Rpm;

    protected override void OnStart()
    {
        _car = Get<Car>();
        _currentSpeed = Speed;
        if (_car is null) return;
        Rpm = _car.EngineIdleRpm;
        _shiftPoints = new float[_car.CommonCar.CarDesc.gearBox.gears.Length];
        CarCalculator.OptimalLaunchAndShiftPointsRpm(_car.CommonCar, _car.EngineRevLimiter, _shiftPoints);
    }

    protected override void Update()
    {
        if (_car is not { } car) return;
        if (!car.AutoClutch)
        {
            Rpm = car.Rpm;
            return;
        }
        if (car.IsShifting)
        {
            _currentSpeed = Speed;
            if (car.Gear >= 0 && car.Gear < _shiftPoints.Length) RedLineRpm = _shiftPoints[car.Gear];
        }
        var share = _currentSpeed * GameTime.Delta;
        if (share >= 1)
        {
            Rpm = car.Rpm;
            return;
        }
        Rpm += share * (car.Rpm - Rpm);
        _currentSpeed += SpeedGain;
    }
}
