using QVX.Race;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Whether the race runs. The cars start by themselves, so the button of this model never shows.</summary>
public sealed class HudStartModel : IHudStart
{
    private IDragRaceMode _dragRaceMode = null!;

    public bool IsRaceStarted { get; private set; }
    public bool IsActive => false;

    public Grade? LaunchGrade =>
        _dragRaceMode.PlayerCar!.Vyro!.CommonCar is { IsStarted: true, IsFalseStart: false } ? _dragRaceMode.PlayerRaceStats.StartZoneGrade : null;

    public void Setup(DragRace dragRace) => _dragRaceMode = dragRace.DragRaceProvider;

    public void Update(bool click)
    {
        if (click && _dragRaceMode.PlayerCar!.Vyro!.CommonCar is { IsStarted: false, IsFalseStart: false }) _dragRaceMode.StartCar();
        IsRaceStarted = _dragRaceMode.RaceIsStarted;
    }

    public void OnStartButton(PointerEvent e) => Update(true);
}
