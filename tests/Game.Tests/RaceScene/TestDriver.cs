using QVX.Race;
using QVX.UI;
using Vantra;

namespace QVX.Tests;

/// <summary>Drives by keyboard as well as possible: holds the engine speed in the green range at the line, and shifts in time.</summary>
/// <param name="press">Presses and releases a key, in two frames.</param>
internal sealed class TestDriver(Action<Key> press)
{
    private const double Pause = .6;

    private bool _isHeld;
    private double _shifted;

    /// <summary>Replaces keyboard input, for example by that of a gamepad.</summary>
    public Action<InputEvent> Feed { get; init; } = Input.Feed;

    /// <summary>Must be called once per frame.</summary>
    public void Drive()
    {
        if (DragRace.Current?.DragRaceProvider is not { } mode) return;
        var gear = HUDScreen.GetPresenter().Model.Gear;
        var wants = !mode.RaceIsStarted && gear.Grade is not (Grade.PERFECT or Grade.OVERREV);
        Hold(wants);
        // While the clutch slips the revs say nothing about the gear.
        if (gear is not { IsEnabled: true, Grade: Grade.PERFECT or Grade.OVERREV } || mode.PlayerCar!.Vyro!.Clutch != 0 || GameTime.Now < _shifted + Pause) return;
        _shifted = GameTime.Now;
        press(Key.Return);
    }

    /// <summary>Releases the throttle.</summary>
    public void LetGo() => Hold(false);

    private void Hold(bool isHeld)
    {
        if (isHeld != _isHeld) Feed((_isHeld = isHeld) ? InputEvent.Press(Key.Space) : InputEvent.Release(Key.Space));
    }
}
