using QVX.Race;
using QVX.UI;
using Vantra;

namespace QVX.Tests;

/// <summary>Drives by keys as well as one can: revs in the green at the line, then each gear in time.</summary>
/// <param name="press">Down and up, in two frames.</param>
internal sealed class TestDriver(Action<Key> press)
{
    private const double Pause = .6;

    private bool _isHeld;
    private double _shifted;

    /// <summary>For who holds something else than a keyboard.</summary>
    public Action<InputEvent> Feed { get; init; } = Input.Feed;

    /// <summary>Once a frame.</summary>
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

    /// <summary>Takes the foot off.</summary>
    public void LetGo() => Hold(false);

    private void Hold(bool isHeld)
    {
        if (isHeld != _isHeld) Feed((_isHeld = isHeld) ? InputEvent.Press(Key.Space) : InputEvent.Release(Key.Space));
    }
}
