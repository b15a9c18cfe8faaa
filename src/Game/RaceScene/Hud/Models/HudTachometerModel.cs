using QVX.Race;
using Vyro;

namespace QVX.UI;

public enum GradeExt
{
    None = 0,
    Early = 1,
    Good = 2,
    Perfect = 3,
    Over = 4,
}

/// <summary>The revs, the speed, and the range of revs that is best at the moment.</summary>
public sealed class HudTachometerModel : IHudTachometer
{
    public const float Thousand = RevScale.Thousand;
    public const int AddRevLimiterRpm = RevScale.Headroom;
    public const int MinRevLimiterRpm = RevScale.MinEnd;
    public const int MaxRevLimiterRpm = RevScale.MaxEnd;

    private IDragRaceMode _dragRaceMode = null!;
    private Car _car = null!;
    private CarRpmInterpolator _rpm = null!;
    private float[] _launchAndShiftPoints = [];
    private float _invMaxRevLimiter;
    private bool _hasBurnout;

    public bool IsActive { get; private set; }
    public int MaxRpm { get; private set; }
    public bool ShowGrade { get; private set; }
    public GradeExt GradeExt { get; private set; }
    public float NormalizedRevLimiter { get; private set; }
    public float NormalizedRpm { get; private set; }
    public float NormalizedMinOptimalRpm { get; private set; }
    public float NormalizedMaxOptimalRpm { get; private set; }
    public bool UseTc { get; private set; }
    public int Speed { get; private set; }
    public bool IsMetric { get; private set; }
    public int Rpm { get; private set; }

    /// <summary>The revs at the end of the scale.</summary>
    public float MaxRevLimiter { get; private set; }
    public float MaxRevLimiterIndication { get; private set; }

    public void Setup(DragRace dragRace)
    {
        _dragRaceMode = dragRace.DragRaceProvider;
        _hasBurnout = dragRace.RaceSettings!.HasBurnout;
        var car = _dragRaceMode.PlayerCar!;
        (_car, _rpm) = (car.Vyro!, car.RPM!);
        IsMetric = Services.Settings.IsMetric;

        var limiter = _car.EngineRevLimiter;
        _launchAndShiftPoints = new float[_car.CommonCar.CarDesc.gearBox.gears.Length];
        CarCalculator.OptimalLaunchAndShiftPointsRpm(_car.CommonCar, limiter, _launchAndShiftPoints);
        MaxRevLimiter = GetMaxRevLimiter(limiter);
        NormalizedRevLimiter = limiter / MaxRevLimiter;
        _invMaxRevLimiter = 1 / MaxRevLimiter;
        MaxRpm = (int)MaxRevLimiter / (int)Thousand;
        MaxRevLimiterIndication = limiter;
    }

    /// <returns>The grade that a shift, a launch or the burnout would get now.</returns>
    public Grade Update(HudBurnoutModel burnout)
    {
        IsActive = !_hasBurnout || !_dragRaceMode.RaceIsBurnouted || _dragRaceMode.RaceIsMovedToStart;
        var (width, optimal) = burnout.IsActive ? burnout.GetOptimalRpm() : GetOptimalRpm();
        NormalizedMinOptimalRpm = (optimal - width) * _invMaxRevLimiter;
        NormalizedMaxOptimalRpm = optimal * _invMaxRevLimiter;
        UseTc = _car.UseTc && !_dragRaceMode.PlayerIsFinished; // behind the line, the wheels slip because they are braked

        var rpm = _rpm.TachometerRpm;
        NormalizedRpm = rpm * _invMaxRevLimiter;
        // Revs that bounce off the limiter would make the warning flicker.
        MaxRevLimiterIndication = _car.EngineRevLimiter - (rpm < MaxRevLimiterIndication ? 0 : AddRevLimiterRpm);
        Speed = (int)(IsMetric ? _car.SpeedKmh : _car.SpeedMph);
        Rpm = (int)rpm;
        // The needle is smoothed, but a shift is judged by the revs that the race will record.
        GradeExt = (GradeExt)StatisticsUtils.CalculateRpmGradeExt(_car.Rpm, optimal, width);
        ShowGrade = _car.Gear < _car.NumGears && !_dragRaceMode.PlayerIsFinished;
        return StatisticsUtils.CalculateRpmGrade(_car.Rpm, optimal, width);
    }

    /// <summary>Returns the end of the scale: whole thousands, with some room above the limiter.</summary>
    public static float GetMaxRevLimiter(float revLimiter) => RevScale.GetEnd(revLimiter);

    /// <summary>Returns the best range for the launch until the car drives, then for leaving the current gear.</summary>
    public (float Width, float Optimal) GetOptimalRpm()
    {
        var drives = _dragRaceMode.RaceIsPrepared && _car.Brake <= 0 && _car.Accelerate != 0;
        var index = drives ? Math.Clamp(_car.Gear, 0, _launchAndShiftPoints.Length - 1) : 0;
        return (DragRaceLogic.OptimalLaunchWidthInRpm, _launchAndShiftPoints[index]);
    }
}
