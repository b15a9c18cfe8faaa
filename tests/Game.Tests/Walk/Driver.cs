using QVX.Race;
using QVX.UI;
using Vantra;

namespace QVX.Tests.Walk;

/// <summary>Somebody who looks at the dial and presses keys: revs at the lights, shifts in the green, opens the nitro in second gear.</summary>
internal sealed class Driver
{
    private const double ShiftPause = .6;

    private double _time, _lastShift;
    private bool _isPressed;

    public void Drive(double seconds)
    {
        _time += seconds;
        if (DragRace.Current is not { IsSetUp: true } race || Screens.CurrentScreen is not HUDScreen hud)
        {
            Throttle(false);
            return;
        }
        var mode = race.DragRaceProvider;
        Throttle(!mode.RaceIsStarted && (mode.IsBurnout && !mode.RaceIsBurnouted || _time % 1.2 < .8));
        if (!mode.RaceIsStarted || mode.PlayerCar?.Vyro is not { } car) return;

        // While the clutch slips the revs say nothing about the gear.
        if (car.Clutch == 0 && hud.Presenter.Model.Gear is { IsEnabled: true, Grade: Grade.PERFECT or Grade.OVERREV } && _time > _lastShift + ShiftPause)
        {
            _lastShift = _time;
            Tap(Key.Return);
        }
        else if (car.Gear == 2 && _time > _lastShift + ShiftPause) Tap(Key.N);
    }

    private void Throttle(bool isPressed)
    {
        if (isPressed == _isPressed) return;
        _isPressed = isPressed;
        Input.Feed(isPressed ? InputEvent.Press(Key.Space) : InputEvent.Release(Key.Space));
    }

    private static void Tap(Key key)
    {
        Input.Feed(InputEvent.Press(key));
        Input.Feed(InputEvent.Release(key));
    }
}
