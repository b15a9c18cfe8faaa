using FixMath;
using Game.Debug;
using Plugins.Vyro.Common.Models;
using QVX.Race;
using Vyro;

namespace QVX.UI;

/// <summary>
/// The burnout as a small game: revs held in a zone heat the tyres, and the hotter they are, the narrower the zone and the closer to the
/// limiter. The heat becomes grip.
/// </summary>
public sealed class HudBurnoutModel : IHudBurnout
{
    private const int TickMilliseconds = 20;

    /// <summary>Shown until the burnout has begun.</summary>
    private const int FullMilliseconds = 10_000;

    private IDragRaceMode _dragRaceMode = null!;
    private CommonCar _car = null!;
    private CarBurnoutSettings _carSettings = null!;
    private BurnoutSettings _settings = null!;
    private bool _hasBurnout, _isBurnoutFinished;
    private int _burnoutScore;
    private long _lastTicks;

    private BurnoutZone _zone;
    private float _maxFrictionBoost;

    /// <summary>Raised once per burnout, with the heat that the tyres have reached, 0 to 1.</summary>
    public static event Action<float>? OnGripCalculated;

    /// <summary>Raised at the end of the burnout, with the grip that the player has earned.</summary>
    public event Action<float>? OnBurnoutFinished;

    public bool IsActive => _hasBurnout && !_isBurnoutFinished;
    public float NormalizedTiresTemperature { get; private set; }
    public int Countdown { get; private set; } = FullMilliseconds / 1000;
    public bool IsBurnoutZone { get; private set; }
    public Grade? RevsGrade { get; private set; }

    public float OptimalRpmWidth => _zone.GetWidth(NormalizedTiresTemperature);
    public float OptimalRpmPosition => _zone.GetTop(NormalizedTiresTemperature);

    /// <param name="maxRevLimiter">The revs at the end of the tachometer's scale.</param>
    public void Setup(DragRace dragRace, float maxRevLimiter)
    {
        _dragRaceMode = dragRace.DragRaceProvider;
        _hasBurnout = dragRace.RaceSettings!.HasBurnout;
        var isSlider = dragRace.RaceSettings.IsAccelerometerSlider;
        var car = _dragRaceMode.PlayerCar!;
        (_car, _carSettings, _settings) = (car.Vyro!.CommonCar, car.BurnoutSettings!, RuntimeRaceSettings.Burnout);

        _zone = new(_car.StandingStartRpmUp, _car.EngineRevLimiter, maxRevLimiter, _carSettings.GetMinZoneSize(isSlider), _carSettings.GetMaxZoneSize(isSlider));
        _maxFrictionBoost = _carSettings.GetMaxFrictionBoost(isSlider);
    }

    public (float Width, float Optimal) GetOptimalRpm() => (OptimalRpmWidth, OptimalRpmPosition);

    public void Update(Grade currentGrade)
    {
        if (!IsActive) return;
        if (_dragRaceMode.RaceIsBurnouted)
        {
            RevsGrade = null;
            Finish();
            return;
        }
        var (logic, tick) = (_dragRaceMode.Logic, _dragRaceMode.Loop.FixedTick);
        IsBurnoutZone = currentGrade == Grade.PERFECT;
        RevsGrade = _dragRaceMode.RaceIsPrepared ? currentGrade : null;
        if (_dragRaceMode.RaceIsPrepared) Heat(currentGrade, (int)(tick - Math.Max(_lastTicks, logic.PrepareTick)));
        _lastTicks = tick;

        var left = _dragRaceMode.RaceIsPrepared ? (logic.BurnoutTick - tick) * TickMilliseconds : FullMilliseconds;
        Countdown = (int)((left + 999) / 1000);
        _dragRaceMode.ApplyBurnoutAccel(_car.PhysCar.Engine.Accelerator.Value);
    }

    private void Heat(Grade grade, int ticks)
    {
        _burnoutScore += ticks * _settings.GetScore(grade);
        NormalizedTiresTemperature = _settings.MaxScore > 0 ? Math.Min(1, (float)_burnoutScore / _settings.MaxScore) : 0;
    }

    private void Finish()
    {
        _isBurnoutFinished = true;
        var grip = NormalizedTiresTemperature * _maxFrictionBoost;
        OnGripCalculated?.Invoke(NormalizedTiresTemperature);
        OnBurnoutFinished?.Invoke(grip);
        Log.Debug($"Burnout score: {_burnoutScore}, friction: {grip}");
        _dragRaceMode.ApplyBurnout((Fix64)grip);
    }
}
