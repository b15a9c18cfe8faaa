using QVX.Race;
using Vyro;

namespace QVX.Tutorial;

/// <summary>Knows when a car is to be shifted.</summary>
internal sealed class ShiftJudge
{
    private readonly Car _car;
    private readonly float[] _points;

    public ShiftJudge(Car car)
    {
        _car = car;
        _points = new float[car.CommonCar.CarDesc.gearBox.gears.Length];
        CarCalculator.OptimalLaunchAndShiftPointsRpm(car.CommonCar, car.EngineRevLimiter, _points);
    }

    /// <summary>In the green or beyond it: a car that is past it must be shifted all the more.</summary>
    public bool IsTimeToShift(int gear) => Judge(gear) is Grade.PERFECT or Grade.OVERREV;

    public bool IsTooLate(int gear) => Judge(gear) == Grade.OVERREV;

    /// <summary>How leaving a gear would be judged now.</summary>
    private Grade Judge(int gear) =>
        StatisticsUtils.CalculateRpmGrade((int)_car.Rpm, _points[Math.Clamp(gear, 0, _points.Length - 1)], DragRaceLogic.OptimalLaunchWidthInRpm);
}
