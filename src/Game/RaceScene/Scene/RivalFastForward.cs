using QVX.Tutorial;
using QVX.UI;
using Vantra;

namespace QVX.Race;

/// <summary>
/// Speeds up what the rival still has to drive once the player's own finish was shown, and lets a press skip it. Only possible in a race
/// on this device.
/// </summary>
internal sealed class RivalFastForward : Component
{
    private const float Speed = 8;

    private bool _isFast;

    protected override void Update()
    {
        if (DragRace.Current is not { IsSetUp: true, ShowsFinish: false, DragRaceProvider: OfflineDragRaceProvider race } || race.PlayerFinishedTime <= 0) return;
        if (race.RaceIsFinished || Screens.CurrentScreen is not HUDScreen)
        {
            SetFast(false);
            return;
        }
        SetFast(true);
        if (Input.AnyWentDown) race.SimulateToEnd();
    }

    protected override void OnDisable() => SetFast(false);

    private void SetFast(bool isFast)
    {
        if (_isFast == isFast) return;
        _isFast = isFast;
        TimeScaler.Set(isFast ? Speed : 1);
    }
}
