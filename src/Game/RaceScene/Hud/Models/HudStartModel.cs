using QVX.Race;
using QVX.Tutorial;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Whether the race is running. Cars start by themselves, except in test drives in which the player practises the start.</summary>
public sealed class HudStartModel : IHudStart
{
    private DragRace _dragRace = null!;
    private IDragRaceMode _dragRaceMode = null!;

    public bool IsRaceStarted { get; private set; }
    public bool IsActive => _dragRace.WaitsForLaunch;

    public Grade? LaunchGrade =>
        _dragRaceMode.PlayerCar!.Vyro!.CommonCar is { IsStarted: true, IsFalseStart: false } ? _dragRaceMode.PlayerRaceStats.StartZoneGrade : null;

    public bool IsFalseStart => _dragRaceMode.PlayerCar!.Vyro!.CommonCar.IsFalseStart;

    public void Setup(DragRace dragRace) => (_dragRace, _dragRaceMode) = (dragRace, dragRace.DragRaceProvider);

    public void Update(bool click)
    {
        if (click && !TimeScaler.IsHeld && _dragRaceMode.PlayerCar!.Vyro!.CommonCar is { IsStarted: false, IsFalseStart: false }) _dragRaceMode.StartCar();
        IsRaceStarted = _dragRaceMode.RaceIsStarted;
    }

    public void OnStartButton(PointerEvent e) => Update(true);
}
