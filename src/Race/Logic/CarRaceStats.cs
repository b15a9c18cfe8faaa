using FixMath;
using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Utilities;
using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>
/// A car's statistics in a race: times, speeds and grades, and every input, so that the race
/// can be replayed. The ticks of inputs count from the start of the race.
/// </summary>
public sealed class CarRaceStats
{
    public const float MphToMsCoefficient = 2.237f;

    private const float Speed60 = 60 / MphToMsCoefficient;
    private const float Speed100 = 100 / MphToMsCoefficient;

    // Measurements that are still to be taken. Each is taken once.
    private readonly List<VelocityTimeMeasure> _velocityMeasures = [];
    private readonly List<DistanceTimeMeasure> _distanceMeasures = [];

    private readonly CommonCar? _car;
    private readonly float[] _launchAndShiftsPoints = [];
    private readonly Dictionary<Distance, float> _distanceTimes = [];
    private readonly List<RaceAction> _raceActions = [];
    private readonly List<StartAcceleration> _startAccelValues = [];
    private readonly List<StartAcceleration> _burnoutAccelValues = [];
    private float _raceTime;
    private float _maxSquaredVelocity;
    private long _currentTick;
    private long _startTick;
    private long _startDelayTicks;

    /// <param name="SpeedLimit">Squared, as speeds are compared.</param>
    private readonly record struct VelocityTimeMeasure(float SpeedLimit, Action<float> ValueSetter);

    private readonly record struct DistanceTimeMeasure(float Distance, Action<float> ValueSetter);

    /// <param name="car">Null for statistics that stay empty.</param>
    public CarRaceStats(CommonCar? car)
    {
        _car = car;
        if (car is null) return;
        _velocityMeasures.Add(new(Speed60 * Speed60, time => Time60 = time));
        _velocityMeasures.Add(new(Speed100 * Speed100, time => Time100 = time));
        foreach (var distance in (Distance[])[Distance.Distance18, Distance.Distance14, Distance.Distance12, Distance.Distance1])
            _distanceMeasures.Add(new(distance.ToValue(), time => _distanceTimes[distance] = time));
        _launchAndShiftsPoints = new float[car.CarDesc.gearBox.gears.Length];
        CarCalculator.OptimalLaunchAndShiftPointsRpm(car, car.EngineRevLimiter, _launchAndShiftsPoints);
    }

    public static CarRaceStats Empty => new(null);

    public IReadOnlyList<RaceAction> RaceActions => _raceActions;

    /// <summary>The pedal while the car held its revs on the line.</summary>
    public IReadOnlyList<StartAcceleration> StartAccelValues => _startAccelValues;

    /// <summary>The throttle during the burnout.</summary>
    public IReadOnlyList<StartAcceleration> BurnoutAccelValues => _burnoutAccelValues;

    public Fix64 Burnout { get; private set; }

    public Fix64 StartAccel { get; private set; }

    public Grade StartZoneGrade { get; set; }

    /// <summary>The grade of every gear-up, in order.</summary>
    public List<Grade> Shifts { get; set; } = [];

    /// <summary>Seconds spent above the optimal revs.</summary>
    public float OverrevTime { get; set; }

    /// <summary>Seconds to 60 mph; 0 until then.</summary>
    public float Time60 { get; private set; }

    /// <summary>Seconds to 100 mph; 0 until then.</summary>
    public float Time100 { get; private set; }

    /// <summary>Metres a second.</summary>
    public float MaxVelocity => MathF.Sqrt(_maxSquaredVelocity);

    /// <summary>The reaction time in seconds. The single tick of the automatic start counts as 0.</summary>
    public float StartDelay => _startDelayTicks > 1 ? _startDelayTicks * DragRaceLogic.FixedDeltaTimeSec : 0;

    public void SetStartTick(long tick) => _startTick = tick;

    public void SetBurnout(Fix64 value) => Burnout = value;

    public void SetStartAccel(Fix64 value) => StartAccel = value;

    /// <summary>Returns the time in seconds; −1 if the car has not reached the distance.</summary>
    public float GetDistanceTime(Distance distance) => _distanceTimes.GetValueOrDefault(distance, -1);

    public void StartCar(long tick)
    {
        StartZoneGrade = GradeOfGear(0);
        _raceTime = 0;
        _startDelayTicks = tick - _startTick;
    }

    /// <summary>Records and grades a shift. Must be called before the gear changes.</summary>
    public void GearUp()
    {
        if (_car is null) return;
        _raceActions.Add(new RaceAction(_currentTick - _startTick, (int)CarControl.GearUp));
        Shifts.Add(GradeOfGear(_car.PhysCar.gear));
    }

    public void ActivateNitro() => _raceActions.Add(new RaceAction(_currentTick - _startTick, (int)CarControl.Nitro));

    public void RecordAccel()
    {
        if (_car is null) return;
        _startAccelValues.Add(new StartAcceleration(_currentTick - _startTick, _car.PhysCar.Engine.Accelerator.RawPedalInput));
    }

    public void RecordBurnout()
    {
        if (_car is not null) _burnoutAccelValues.Add(new StartAcceleration(_currentTick - _startTick, _car.PhysCar.Engine.Accelerator.Value.RawValue));
    }

    public void FixedUpdate(long tick)
    {
        _currentTick = tick;
        _raceTime += DragRaceLogic.FixedDeltaTimeSec;
        if (_car is null) return;

        float squaredVelocity = _car.PhysCar.GetRigidBody().velocity.LengthSquared();
        _maxSquaredVelocity = Math.Max(_maxSquaredVelocity, squaredVelocity);
        while (_velocityMeasures is [var speed, ..] && speed.SpeedLimit <= squaredVelocity)
        {
            speed.ValueSetter(_raceTime);
            _velocityMeasures.RemoveAt(0);
        }
        while (_distanceMeasures is [var mark, ..] && mark.Distance <= _car.Position.X)
        {
            mark.ValueSetter(_raceTime);
            _distanceMeasures.RemoveAt(0);
        }

        int gear = _car.PhysCar.gear;
        if (gear < _car.NumGears && GradeOfGear(gear) == Grade.OVERREV) OverrevTime += DragRaceLogic.FixedDeltaTimeSec;
    }

    private Grade GradeOfGear(int gear)
    {
        if (_car is null || _launchAndShiftsPoints.Length == 0) return Grade.EARLY;
        float optimal = _launchAndShiftsPoints[Math.Clamp(gear, 0, _launchAndShiftsPoints.Length - 1)];
        return StatisticsUtils.CalculateRpmGrade(_car.Rpm, optimal, DragRaceLogic.OptimalLaunchWidthInRpm);
    }
}

public static class CarStatsExtensions
{
    public static PlayerRaceResultDetails ToPlayerRaceResultDetails(this CarRaceStats stats, string playerId, float raceTime, string? carId) =>
        new(playerId, raceTime, stats.Burnout.RawValue, stats.StartZoneGrade.ToString(), stats.OverrevTime,
            [.. stats.Shifts.Select(grade => grade.ToString())], carId);

    /// <summary>Returns the inputs from which <see cref="DragRaceLogic.RunRace"/> replays the car's race.</summary>
    public static CarRaceDetails ToCarRaceDetails(this CarRaceStats stats) =>
        new([.. stats.RaceActions], [.. stats.BurnoutAccelValues, .. stats.StartAccelValues], stats.Burnout.RawValue);
}
