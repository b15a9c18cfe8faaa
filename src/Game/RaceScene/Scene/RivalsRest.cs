using QVX.Tutorial;
using QVX.UI;
using Vantra;

namespace QVX.Race;

/// <summary>
/// The player is home and has seen it: what his rival still has to drive goes by fast, and a press ends it. Only a race on this
/// device can do so.
/// </summary>
internal sealed class RivalsRest : Component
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
        if (Input.AnyWentDown) race.DriveToTheEnd();
    }

    protected override void OnDisable() => SetFast(false);

    private void SetFast(bool isFast)
    {
        if (_isFast == isFast) return;
        _isFast = isFast;
        TimeScaler.Set(isFast ? Speed : 1);
    }
}
