using QVX.Race;
using QVX.UI;
using Vantra;
using Vantra.Audio;

namespace QVX.Tools;

/// <summary>Drives a whole race as a player would, and keeps its sound.</summary>
public static class RaceRecording
{
    private const double Frame = 1 / 60.0;

    /// <summary>No race and no result lasts longer.</summary>
    private const double LongestSeconds = 90;

    /// <param name="watch">Called after every frame.</param>
    /// <returns>Whether the player won.</returns>
    public static bool Make(QuickRace race, Recording recording, Action<DragRace>? watch = null)
    {
        Scenes.Load(QuickRace.SceneName);
        recording.Run(.5);
        race.Start();
        var driver = new Driver();
        double? end = null;
        while (recording.Seconds < (end ?? LongestSeconds))
        {
            recording.Step(Frame);
            if (DragRace.Current is not { IsSetUp: true } current) continue;
            driver.Drive(current);
            watch?.Invoke(current);
            if (current.IsWin is not null) end ??= recording.Seconds + 3;
        }
        return DragRace.Current?.IsWin == true;
    }

    /// <summary>Revs up at the lights, shifts in time, and opens the nitro in third gear.</summary>
    private sealed class Driver
    {
        private const double ShiftPause = .6;

        private double _time, _lastShift;
        private bool _isPressed, _hasNitro;

        public void Drive(DragRace race)
        {
            _time += Frame;
            if (Scenes.Find<HUDScreen>()?.Presenter.Model is not { } hud) return;
            var mode = race.DragRaceProvider;
            var wants = !mode.RaceIsStarted && _time > 1 && _time % 1.2 < .8;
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
}
