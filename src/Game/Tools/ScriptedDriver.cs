using QVX.Race;
using QVX.UI;
using Vantra;

namespace QVX.Tools;

/// <summary>Holds the revs in the green, shifts in time, and opens the nitro in third gear.</summary>
internal sealed class ScriptedDriver
{
    private const double ShiftPause = .6;

    private double _time, _lastShift;
    private bool _isPressed, _hasNitro;

    /// <param name="delay">Seconds before the first touch.</param>
    public void Drive(DragRace race, double seconds, double delay = 1)
    {
        _time += seconds;
        if (Screens.CurrentScreen is not HUDScreen { Presenter.Model: { } hud }) return;
        var mode = race.DragRaceProvider;
        var wants = !mode.RaceIsStarted && _time > delay && (!mode.RaceIsPrepared || hud.Gear.Grade is not (Grade.PERFECT or Grade.OVERREV));
        if (wants != _isPressed)
        {
            _isPressed = wants;
            if (wants) hud.Accelerator.OnAccelPress(new());
            else hud.Accelerator.OnAccelRelease(new());
        }
        // While the clutch slips the revs say nothing about the gear.
        var holds = mode.PlayerCar!.Vyro!.Clutch == 0;
        if (holds && hud.Gear is { IsEnabled: true, Grade: Grade.PERFECT or Grade.OVERREV } && _time > _lastShift + ShiftPause)
        {
            _lastShift = _time;
            hud.Gear.GearUp();
        }
        if (_hasNitro || !mode.RaceIsStarted || mode.PlayerCar.Vyro.Gear < 3) return;
        _hasNitro = true;
        mode.ActivateNitro();
    }
}
