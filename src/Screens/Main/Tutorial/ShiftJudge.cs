using QVX.Race;
using Vyro;

namespace QVX.Tutorial;

/// <summary>Judges when a car should be shifted up.</summary>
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

    /// <summary>Whether the revs are in the green range or already above it, where a shift is all the more urgent.</summary>
    public bool IsTimeToShift(int gear) => Judge(gear) is Grade.PERFECT or Grade.OVERREV;

    public bool IsTooLate(int gear) => Judge(gear) == Grade.OVERREV;

    /// <summary>Returns the grade that a shift out of a gear would get now.</summary>
    private Grade Judge(int gear) =>
        StatisticsUtils.CalculateRpmGrade((int)_car.Rpm, _points[Math.Clamp(gear, 0, _points.Length - 1)], DragRaceLogic.OptimalLaunchWidthInRpm);
}
