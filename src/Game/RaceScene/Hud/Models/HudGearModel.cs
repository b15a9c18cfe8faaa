using Game.Debug;
using QVX.Race;
using QVX.Tutorial;
using Vantra;
using Vyro;

namespace QVX.UI;

/// <summary>The gears, and the shift.</summary>
public sealed class HudGearModel : IHudGear
{
    /// <summary>Seconds between two shifts of the auto pilot.</summary>
    private const float AutoGearPause = 1;

    private DragRace _dragRace = null!;
    private IDragRaceMode _dragRaceMode = null!;
    private Car _car = null!;
    private float _autoGearTime;

    public bool IsActive { get; private set; }
    public bool IsEnabled { get; private set; }
    public int Value { get; private set; }
    public int MaxValue { get; private set; }
    public Grade Grade { get; private set; }

    public event Action<Grade>? OnGearUp;

    public void Setup(DragRace dragRace)
    {
        _dragRace = dragRace;
        _dragRaceMode = dragRace.DragRaceProvider;
        _car = _dragRaceMode.PlayerCar!.Vyro!;
        MaxValue = _car.NumGears;
    }

    public void Update(bool isStarted, Grade currentGrade)
    {
        Grade = currentGrade;
        if (!_dragRaceMode.PlayerIsFinished) Value = _car.Gear; // behind the line the car coasts in neutral, while the gears are still visible
        IsActive = _dragRace.GearUpEnabled && _dragRaceMode.RaceIsMovedToStart && Value < MaxValue &&
            !_dragRaceMode.PlayerIsFinished && !_dragRace.WaitsForLaunch;
        IsEnabled = IsActive && _dragRaceMode.RaceIsStarted && !TimeScaler.IsHeld;
        if (IsEnabled && _dragRace.IsGearUpRequested) GearUp();
        _dragRace.IsGearUpRequested = false;
        if (RuntimeRaceSettings.UseAutoPilot && isStarted && Value < MaxValue && _car.Brake <= 0) AutoShift();
    }

    /// <summary>Shifts up. A gearbox that is still shifting ignores this, so the race must not count a shift either.</summary>
    public void GearUp()
    {
        if (_car.IsShifting) return;
        OnGearUp?.Invoke(Grade);
        _dragRaceMode.GearUp();
        RaceDependencies.Current.Sound.PlayGearSound(Grade);
    }

    private void AutoShift()
    {
        if (_autoGearTime > 0)
        {
            _autoGearTime -= GameTime.Delta;
            return;
        }
        if (Grade is not (Grade.OVERREV or Grade.PERFECT)) return;
        _autoGearTime = AutoGearPause;
        GearUp();
    }
}
