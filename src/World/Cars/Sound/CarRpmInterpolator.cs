using Vantra;
using Vyro;

namespace QVX.Race;

/// <summary>
/// Revs for ear and eye. In a shift they fall at once; here they glide down, ever faster the longer the last shift is ago.
/// </summary>
public sealed class CarRpmInterpolator : Component
{
    private const float SpeedGain = .2f;

    private Car? _car;
    private float[] _shiftPoints = [];
    private float _currentSpeed;

    /// <summary>Right after a shift.</summary>
    [Authored] public float Speed { get; set; } = 10;

    public float Rpm { get; set; }

    /// <summary>The best revs to leave the present gear at.</summary>
    public float RedLineRpm { get; set; }

    /// <summary>From the red line on as they are: a needle that lags there would mislead.</summary>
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
